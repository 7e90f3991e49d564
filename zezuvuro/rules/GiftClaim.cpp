#include "zezuvuro/rules/GiftClaim.h"

#include "corvex/utils/LogFailure.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/HudLink.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/rewards/RewardKind.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/rewards/GachaChestInfo.h"
#include "zezuvuro/data/serialization/rewards/hasRoomFor.h"
#include "zezuvuro/data/serialization/rewards/MysteryBoxInfo.h"
#include "zezuvuro/data/static/AwardableData.h"

namespace zezuvuro {

namespace {

/// Gifts that the player has sent to the map. They stay in the box until they have their place.
struct GiftsOnTheirWay : Object {
    static constexpr Life life = Life::untilAnyRestart;
    static std::set<const GiftItemInfo*>& all() { return Runtime::current().service<GiftsOnTheirWay>()->_gifts; }

private:
    std::set<const GiftItemInfo*> _gifts;
};

} // namespace

GiftClaim::State GiftClaim::state() const
{
    const RewardType type = _gift->type();
    if (!_gift->verifyGift() || !_gift->inGiftBox())
        return State::forged;
    if (!AwardableData::exists(type, _gift->item()))
        return State::withdrawn;
    if (GiftsOnTheirWay::all().contains(&*_gift))
        return State::isOnItsWay;
    if (type == "gachaChest")
        return State::isChest;
    if (type == "mysteryBox")
        return State::isBox;
    if (!hasRoomFor(type, _gift->quantity()))
        return State::storeIsFull;
    if (type == "slacker" && CoreEngine::playerInfo()->slackerCapacityReached())
        return State::noSlackerFits;
    return State::ready;
}

Ref<AwardData> GiftClaim::award() const
{
    return CoreEngine::playerInfo()->withoutDuplicate(make<AwardData>(_gift->type(), _gift->item(), _gift->quantity()));
}

void GiftClaim::grant(stage::Point from) const
{
    const Ref<AwardData> award = this->award();
    // Shown before the grant, so that its counter waits for the landing.
    const Ref<Object> flight =
        award->type()->isPlaced ? nullptr : HudLink::instance()->showReward(*award, {.from = from});
    const SaveManager::Operation operation;
    GiftsOnTheirWay::all().insert(&*_gift);
    const auto onGranted = [claim = *this](bool isGranted) {
        GiftsOnTheirWay::all().erase(&*claim._gift);
        if (isGranted)
            claim.complete();
    };
    CoreEngine::playerInfo()->award(
        award, {.source = _gift->source(), .subSource = "giftBox"}, {.onGranted = unowned(onGranted)});
    if (flight)
        flight->dispose();
}

void GiftClaim::openChest() const
{
    const SaveManager::Operation operation;
    complete();
    CoreEngine::playerInfo()->gachaChest()->addPendingGachaChests(_gift->item(), _gift->quantity());
}

Ref<AwardData> GiftClaim::drawPrize() const
{
    Ref<AwardData> prize;
    logFailure("GiftBox",
        [&] { prize = CoreEngine::playerInfo()->mysteryBox()->openMysteryBox(_gift->item(), _gift->source()); });
    return prize;
}

void GiftClaim::complete() const
{
    CoreEngine::playerInfo()->takeOutGift(_gift, "claimed");
}

} // namespace zezuvuro
