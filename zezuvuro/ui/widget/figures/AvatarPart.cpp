/*
 * Lists the pieces of an avatar and keeps a pool of idle puppets for them. A figure takes a puppet
 * by its puppet name and later offers it back under the same name, so that left and right limbs
 * draw on one queue.
 */
#include "zezuvuro/ui/widget/figures/AvatarPart.h"

#include <algorithm>

namespace zezuvuro {

namespace {

Ref<PuppetView> buildPart(std::string_view puppetName)
{
    return make<PuppetView>(concat({"workers/", puppetName}));
}

} // namespace

// Avatar maps refer to the parts by position, so reordering, inserting or removing an entry would
// attach frames to the wrong parts.
std::vector<AvatarPart> AvatarPart::getPartList()
{
    return {{"hat_ol", "avatarHatOL"}, {"head", "avatarHead"}, {"cape_ol", "avatarCapeOL"}, {"collar", "avatarCollar"},
        {"neck", "avatarNeck"}, {"forearm_l", "avatarForearm"}, {"hand_l", "avatarHand"}, {"bicep_l", "avatarBicep"},
        {"skirt_ol", "avatarSkirtOL"}, {"torso", "avatarTorso"}, {"shin_l", "avatarShin"}, {"foot_l", "avatarFoot"},
        {"thigh_l", "avatarThigh"}, {"hips", "avatarHips"}, {"shin_r", "avatarShin"}, {"thigh_r", "avatarThigh"},
        {"foot_r", "avatarFoot"}, {"skirt_ul", "avatarSkirtUL"}, {"hat_ul", "avatarHatUL"},
        {"forearm_r", "avatarForearm"}, {"hand_r", "avatarHand"}, {"bicep_r", "avatarBicep"},
        {"cape_ul", "avatarCapeUL"}, {"hair_ul", "avatarHairUL"}};
}

// Expects the part's own name, such as "hat_ol", not its puppet name.
bool AvatarPart::isHeadPart(std::string_view partName)
{
    constexpr std::string_view headParts[] = {
        "hat_ol", "head", "cape_ol", "collar", "neck", "hat_ul", "cape_ul", "hair_ul"};
    return std::ranges::count(headParts, partName) > 0;
}

Ref<PuppetView> AvatarPartPool::take(std::string_view puppetName)
{
    const auto idle = _idle.find(puppetName);
    if (idle == _idle.end() || idle->second.empty())
        return buildPart(puppetName);
    const Ref<PuppetView> puppet = idle->second.front();
    idle->second.pop_front();
    return puppet;
}

void AvatarPartPool::offer(std::string_view puppetName, const Ref<PuppetView>& puppet)
{
    puppet->removeFromParent();
    // The last borrower's callback and pause are undone here, so that the next one gets a puppet
    // that plays and calls nobody back.
    puppet->whenReady({});
    puppet->setPaused(false);
    auto& idle = _idle[std::string(puppetName)];
    // With 18 idle the puppet is kept as the 19th; with 19 idle it is disposed.
    if (idle.size() + 1 < MAX_NUMBER_OF_POOLED_PARTS)
        idle.push_back(puppet);
    else
        puppet->dispose();
}

void AvatarPartPool::fill(int times)
{
    // Paired limbs stand in the list twice, so fill(1) offers two "avatarShin" puppets but one
    // "avatarHead".
    for (int i = 0; i < times; ++i)
        for (const AvatarPart& part : AvatarPart::getPartList())
            offer(part.puppetName, buildPart(part.puppetName));
}

void AvatarPartPool::onDispose()
{
    // The pool is emptied before the puppets are disposed, so nothing that happens meanwhile can
    // change the map under the loop.
    for (const auto& [name, puppets] : std::exchange(_idle, {}))
        for (const Ref<PuppetView>& puppet : puppets)
            puppet->dispose();
    Object::onDispose();
}

} // namespace zezuvuro
