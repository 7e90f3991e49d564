#include "zezuvuro/ui/screen/giftBox/gifts.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaEvents.h"
#include "corvex/utils/Localization.h"
#include "corvex/utils/LogFailure.h"
#include "zezuvuro/analytics/AnalyticEvents.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/rewards/GachaChestInfo.h"
#include "zezuvuro/data/serialization/rewards/hasRoomFor.h"
#include "zezuvuro/data/serialization/rewards/MysteryBoxInfo.h"
#include "zezuvuro/data/static/AwardableData.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/ui/dialog/gachaChest/GachaChestClaimInfoDialog.h"
#include "zezuvuro/ui/dialog/mysteryBox/MysteryBoxRewardDialog.h"
#include "zezuvuro/ui/dialog/slacker/PurchaseSlackerCapacityDialog.h"
#include "zezuvuro/ui/flow/offerMoreRoom.h"
#include "zezuvuro/ui/hud/FloatingRewards.h"

namespace zezuvuro {

namespace {

ScreenHandle openChest(const Ref<GiftItemInfo>& gift)
{
    const auto onClaim = [gift] {
        const SaveManager::Operation operation;
        const Ref<PlayerInfo> player = CoreEngine::playerInfo();
        player->takeOutGift(gift, "claimed");
        player->gachaChest()->addPendingGachaChests(gift->item(), gift->quantity());
    };
    return GachaChestClaimInfoDialog::open(gift->item(), unowned(onClaim));
}

ScreenHandle openBox(const Ref<GiftItemInfo>& gift)
{
    Ref<AwardData> prize;
    logFailure("GiftBox",
        [&] { prize = CoreEngine::playerInfo()->mysteryBox()->openMysteryBox(gift->item(), gift->source()); });
    if (!prize) {
        MysteryBoxRewardDialog::showNoPrizeNotice();
        return {};
    }
    return MysteryBoxRewardDialog::open({.boxId = gift->item(), .award = prize, .afterAward = unowned([gift] {
                                             CoreEngine::playerInfo()->takeOutGift(gift, "claimed");
                                         })});
}

void grant(const Ref<GiftItemInfo>& gift, ClaimOptions options)
{
    const SaveManager::Operation operation;
    const Ref<AwardData> award =
        CoreEngine::playerInfo()->withoutDuplicate(make<AwardData>(gift->type(), gift->item(), gift->quantity()));
    Ref<WaitingReward> shown;
    if (award->isAnyOfType({"decoration", "slacker", "gizmo"}))
        options.beforePlacing.callOnce();
    else
        shown = showReward(flightOf(*award, options.from));
    const auto onGranted = [gift](bool isGranted) {
        if (isGranted)
            CoreEngine::playerInfo()->takeOutGift(gift, "claimed");
    };
    CoreEngine::playerInfo()->award(
        award, {.source = gift->source(), .subSource = "giftBox"}, {.onGranted = unowned(onGranted)});
    if (shown)
        shown->fly();
}

} // namespace

ScreenHandle claimGift(const Ref<GiftItemInfo>& gift, ClaimOptions options)
{
    const RewardType type = gift->type();
    if (!gift->verifyGift() || !gift->inGiftBox()) {
        sendAnalytic(
            make<QuentaFalseEarningsEvent>(concat({"giftBox_", type.word(), "_", gift->item()}), gift->quantity()));
        CoreEngine::requestRestart();
    } else if (!AwardableData::exists(type, gift->item())) {
        DialogUtil::instance()->oneButtonConfirmation(
            {.title = "GIFT_WITHDRAWN_TITLE", .message = "GIFT_WITHDRAWN_CONTENT", .options = {.picture = "gift"}});
    } else if (type == "gachaChest") {
        return openChest(gift);
    } else if (type == "mysteryBox") {
        return openBox(gift);
    } else if (!hasRoomFor(type, gift->quantity())) {
        offerMoreRoom(type);
    } else if (type == "slacker" && CoreEngine::playerInfo()->slackerCapacityReached()) {
        PurchaseSlackerCapacityDialog::open();
    } else {
        grant(gift, std::move(options));
    }
    return {};
}

void trashGift(const Ref<GiftItemInfo>& gift)
{
    DialogUtil::instance()->twoButtonConfirmation({.title = "GIFT_TRASH_TITLE",
        .message = "GIFT_TRASH_CONTENT",
        .inserts = Value::record({{"itemName", nameOf(*gift)}}),
        .accept = "YES",
        .cancel = "NO",
        .accepting = Accepting::destroys,
        .onAccept = unowned([gift] { CoreEngine::playerInfo()->takeOutGift(gift, "trashed"); })});
}

std::string nameOf(const GiftItemInfo& gift)
{
    return AwardableData::exists(gift.type(), gift.item())
        ? AwardableData::getNameForAward(gift.type(), gift.item(), gift.quantity())
        : Localization::translate("GIFT_WITHDRAWN_NAME");
}

} // namespace zezuvuro
