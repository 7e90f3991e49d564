#include "zezuvuro/ui/screen/giftBox/gifts.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaEvents.h"
#include "corvex/utils/Localization.h"
#include "zezuvuro/analytics/AnalyticEvents.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/data/rewards/RewardKind.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/AwardableData.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/rules/GiftClaim.h"
#include "zezuvuro/ui/dialog/gachaChest/GachaChestClaimInfoDialog.h"
#include "zezuvuro/ui/dialog/mysteryBox/MysteryBoxRewardDialog.h"
#include "zezuvuro/ui/dialog/slacker/PurchaseSlackerCapacityDialog.h"
#include "zezuvuro/ui/flow/offerMoreRoom.h"

namespace zezuvuro {

namespace {

ScreenHandle openBox(const GiftClaim& claim)
{
    const Ref<AwardData> prize = claim.drawPrize();
    if (prize)
        return MysteryBoxRewardDialog::open(
            {.boxId = claim.gift()->item(), .award = prize, .afterAward = unowned([claim] { claim.complete(); })});
    MysteryBoxRewardDialog::showNoPrizeNotice();
    return {};
}

} // namespace

ScreenHandle claimGift(const Ref<GiftItemInfo>& gift, ClaimOptions options)
{
    const GiftClaim claim(gift);
    using enum GiftClaim::State;
    switch (claim.state()) {
    case forged:
        sendAnalytic(make<QuentaFalseEarningsEvent>(
            concat({"giftBox_", gift->type().word(), "_", gift->item()}), gift->quantity()));
        CoreEngine::requestRestart();
        break;
    case withdrawn:
        DialogUtil::instance()->oneButtonConfirmation(
            {.title = "GIFT_WITHDRAWN_TITLE", .message = "GIFT_WITHDRAWN_CONTENT", .options = {.picture = "gift"}});
        break;
    case isOnItsWay:
        DialogUtil::instance()->oneButtonConfirmation({.title = "GIFT_ON_ITS_WAY_TITLE",
            .message = "GIFT_ON_ITS_WAY_CONTENT",
            .inserts = Value::record({{"name", nameOf(*gift)}})});
        break;
    case isChest: return GachaChestClaimInfoDialog::open(gift->item(), unowned([claim] { claim.openChest(); }));
    case isBox: return openBox(claim);
    case storeIsFull: offerMoreRoom(gift->type()); break;
    case noSlackerFits: PurchaseSlackerCapacityDialog::open(); break;
    case ready:
        if (claim.award()->type()->isPlaced)
            options.beforePlacing.callOnce();
        claim.grant(options.from);
        break;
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
