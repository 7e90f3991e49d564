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

GiftClaim::State GiftClaim::state() const
{
    const RewardType type = _gift->type();
    if (!_gift->verifyGift() || !_gift->inGiftBox())
        return State::forged;
    if (!AwardableData::exists(type, _gift->item()))
        return State::withdrawn;
    if (_gift->isOnItsWay)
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
    _gift->isOnItsWay = true;
    const auto onGranted = [claim = *this](bool isGranted) {
        claim._gift->isOnItsWay = false;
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
