#include "zezuvuro/rules/RewardDelivery.h"

#include "corvex/utils/LogFailure.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/store/PurchasableItemManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/rules/giveRewards.h"

namespace zezuvuro {

Ref<RewardDelivery> RewardDelivery::ofGift(const PopupDialogs::Gift& gift)
{
    const auto onGranted = [onGranted = gift.onGranted, onClose = gift.onClose]() mutable {
        onGranted.callOnce();
        onClose.callOnce();
    };
    Parcel parcel{.source = gift.source,
        .subSource = gift.subSource,
        .product = PurchasableItemManager::instance()->getItemByProductKey(gift.productKey),
        .onGranted = unowned(onGranted)};
    if (gift.rewards.isList())
        for (const Value& reward : gift.rewards.items())
            logFailure("RewardDelivery", [&] { parcel.rewards.push_back(make<AwardData>(reward)); });
    return of(std::move(parcel));
}

RewardDelivery::RewardDelivery(Parcel parcel) : _parcel(std::move(parcel))
{
    if (_parcel.isEarned)
        _promise = CoreEngine::playerInfo()->promise(_parcel.rewards, {.source = _parcel.source});
}

RewardDelivery::~RewardDelivery()
{
    if (_parcel.isEarned)
        logFailure("RewardDelivery", [&] { give(); });
}

void RewardDelivery::give(const std::vector<stage::Point>& places)
{
    giveInOneStep(unowned([&] {
        awardAndCreateFloatingRewards(
            _parcel.rewards, {.source = _parcel.source, .subSource = _parcel.subSource}, places);
    }));
}

void RewardDelivery::giveBy(const Callback<void(const Ref<AwardData>&)>& giveOne)
{
    giveInOneStep(unowned([&] {
        for (const Ref<AwardData>& reward : _parcel.rewards)
            logFailure("RewardDelivery", [&] { giveOne(reward); });
    }));
}

void RewardDelivery::giveInOneStep(const Callback<>& grant)
{
    if (!CoreEngine::isPlaying())
        return; // The next game finds the promise in the saved player, or offers the rewards again.
    if (std::exchange(_isGiven, true))
        return;
    const SaveManager::Operation operation;
    _promise = nullptr;
    grant();
    if (_parcel.product)
        PurchasableItemManager::instance()->trackVerifiedPurchase(_parcel.product);
    std::exchange(_parcel.onGranted, {}).callOnce();
}

} // namespace zezuvuro
