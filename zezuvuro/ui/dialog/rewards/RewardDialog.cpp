#include "zezuvuro/ui/dialog/rewards/RewardDialog.h"

#include "corvex/ui/widget/TextField.h"
#include "corvex/utils/Localization.h"
#include "corvex/utils/LogFailure.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/store/PurchasableItemManager.h"
#include "zezuvuro/data/static/AwardableData.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/ui/hud/GiveRewards.h"

namespace zezuvuro {

namespace {

/// One name in each line.
std::string listOf(const std::vector<Ref<AwardData>>& rewards, std::string_view source)
{
    constexpr int maxCreditLines = 7;
    std::string text;
    int lines = 0;
    for (const Ref<AwardData>& reward : rewards) {
        if (source == "credit" && ++lines > maxCreditLines)
            return text + "\n" + Localization::translate("CREDIT_ITEMS_OVER_LIMIT_TEXT");
        text += "\n" + AwardableData::getNameForAward(reward->type(), reward->item, reward->quantity());
    }
    return text;
}

RewardDialog::Request requestFor(const PopupDialogs::Gift& gift)
{
    RewardDialog::Request request{.title = gift.title,
        .message = gift.message,
        .button = gift.button,
        .source = gift.source,
        .subSource = gift.subSource,
        .purchasableItem = PurchasableItemManager::instance()->getItemByProductKey(gift.productKey),
        .onGranted = gift.onGranted,
        .onCollected = gift.onClose};
    for (std::size_t i = 0; gift.rewards.isList() && i < gift.rewards.size(); ++i)
        logFailure("RewardDialog", [&] { request.rewards.push_back(make<AwardData>(gift.rewards[i])); });
    return request;
}

} // namespace

void RewardDialog::open(Request request)
{
    openScreen<RewardDialog>(
        "rewardDialog", SCREEN_LAYER_CONFIRMATION, [request](RewardDialog& dialog) { dialog.show(request); });
}

void RewardDialog::openGift(const PopupDialogs::Gift& gift)
{
    open(requestFor(gift));
}

void RewardDialog::openCredit(const PopupDialogs::Gift& gift)
{
    Request request = requestFor(gift);
    awardAndCreateFloatingRewards(request.rewards, {.source = request.source, .subSource = request.subSource});
    SaveManager::instance()->save(true);
    request.isGranted = true;
    open(std::move(request));
}

void RewardDialog::show(const Request& request)
{
    _request = request;
    setup({.titleStringId = request.title, .contentStringId = request.message, .btnYesStringId = request.button});
    if (!request.rewards.empty())
        _content->setTextString(_content->text() + "\n" + listOf(request.rewards, request.source));
    checkResize();
}

void RewardDialog::giveRewards()
{
    const SaveManager::Operation operation;
    Request request = std::exchange(_request, {});
    const Rectangle button = _btnYes->getBounds(stage());
    if (!request.isGranted)
        awardAndCreateFloatingRewards(request.rewards,
            {.source = request.source,
                .subSource = request.subSource,
                .from = Point{button.x + button.width / 2, button.y}});
    if (request.purchasableItem)
        PurchasableItemManager::instance()->trackVerifiedPurchase(request.purchasableItem);
    request.onGranted.callOnce();
    request.onCollected.callOnce();
}

void RewardDialog::onDispose()
{
    _request = {};
    GenericDialog::onDispose();
}

} // namespace zezuvuro
