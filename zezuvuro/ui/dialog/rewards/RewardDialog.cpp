#include "zezuvuro/ui/dialog/rewards/RewardDialog.h"

#include "corvex/ui/widget/TextButtonBase.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/rules/RewardDelivery.h"

namespace zezuvuro {

namespace {

constexpr std::size_t maxCreditCards = 7;

RewardDialog::Request requestFor(const PopupDialogs::Gift& gift, const Ref<RewardDelivery>& delivery)
{
    return {.title = gift.title, .message = gift.message, .button = gift.button, .delivery = delivery};
}

} // namespace

void RewardDialog::open(Request request)
{
    const auto fill = [request](RewardDialog& dialog) { dialog.show(request); };
    openScreen<RewardDialog>("rewardDialog", SCREEN_LAYER_CONFIRMATION, fill,
        {.onFailed = unowned([delivery = request.delivery] { delivery->give(); })});
}

void RewardDialog::openGift(const PopupDialogs::Gift& gift)
{
    open(requestFor(gift, RewardDelivery::ofGift(gift)));
}

void RewardDialog::openCredit(const PopupDialogs::Gift& gift)
{
    const Ref<RewardDelivery> delivery = RewardDelivery::ofGift(gift);
    delivery->give();
    SaveManager::instance()->save(true);
    open(requestFor(gift, delivery));
}

void RewardDialog::init()
{
    RewardCardsDialog::init();
    bindConfirmButton("btnYes");
}

void RewardDialog::show(const Request& request)
{
    _delivery = request.delivery;
    requireLayoutItem<TextField>("title")->setTextId(request.title);
    getLayoutItem("noTitle")->setVisible(request.title.empty());
    _contentText->setTextId(request.message);
    as<TextButtonBase>(_confirmButton)->setTextId(request.button);

    std::vector<Ref<RewardListItem>> cards;
    for (const Ref<AwardData>& reward : _delivery->rewards()) {
        if (_delivery->source() == "credit" && cards.size() == maxCreditCards) {
            cards.push_back(RewardListItem::createForMore());
            break;
        }
        cards.push_back(RewardListItem::create(*reward));
    }
    showCards(cards);
    sparkle(cards.size() < 4 ? "DialogSparklesSmall" : "DialogSparklesSmallRectangle", 0.3);
}

void RewardDialog::onConfirmClick()
{
    answer({this, [this] { std::exchange(_delivery, nullptr)->give(cardPlaces()); }});
}

void RewardDialog::onDispose()
{
    _delivery = nullptr;
    RewardCardsDialog::onDispose();
}

} // namespace zezuvuro
