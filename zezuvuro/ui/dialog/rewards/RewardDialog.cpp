#include "zezuvuro/ui/dialog/rewards/RewardDialog.h"

#include "corvex/ui/widget/TextButtonBase.h"
#include "corvex/utils/LogFailure.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/store/PurchasableItemManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/ui/hud/GiveRewards.h"

namespace zezuvuro {

namespace {

constexpr std::size_t maxCreditCards = 7;

/// A reward that cannot be read is logged and left out.
RewardDialog::Request requestOf(const PopupDialogs::Gift& gift)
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

/// The rewards of one dialog, which are given once.
class RewardDialog::Delivery : public Object {
public:
    explicit Delivery(const Request& request)
        : _request(request)
        , _promise(request.isEarned ? CoreEngine::playerInfo()->promise(request.rewards, {.source = request.source})
                                    : nullptr)
    {
    }

    /// Also for a dialog that was taken away.
    ~Delivery() override
    {
        if (_request.isEarned)
            logFailure("RewardDialog", [&] { give(); });
    }

    void give(std::optional<Point> from = {})
    {
        if (!CoreEngine::playerInfo() || CoreEngine::isRestarting())
            return; // The next game finds the promise in the saved player, or offers the rewards again.
        const SaveManager::Operation operation;
        Request request = std::exchange(_request, {});
        _promise = nullptr;
        if (!request.isGranted)
            awardAndCreateFloatingRewards(
                request.rewards, {.source = request.source, .subSource = request.subSource, .from = from});
        if (request.purchasableItem)
            PurchasableItemManager::instance()->trackVerifiedPurchase(request.purchasableItem);
        request.onGranted.callOnce();
        request.onCollected.callOnce();
    }

private:
    Request _request;
    Ref<Hold> _promise;
};

void RewardDialog::open(Request request)
{
    const auto delivery = make<Delivery>(request);
    const auto fill = [request, delivery](RewardDialog& dialog) {
        dialog._delivery = delivery;
        dialog.show(request);
    };
    openScreen<RewardDialog>(
        "rewardDialog", SCREEN_LAYER_CONFIRMATION, fill, {.onFailed = unowned([delivery] { delivery->give(); })});
}

void RewardDialog::openGift(const PopupDialogs::Gift& gift)
{
    open(requestOf(gift));
}

void RewardDialog::openCredit(const PopupDialogs::Gift& gift)
{
    Request request = requestOf(gift);
    awardAndCreateFloatingRewards(request.rewards, {.source = request.source, .subSource = request.subSource});
    SaveManager::instance()->save(true);
    request.isGranted = true;
    open(std::move(request));
}

void RewardDialog::giveAtOnce(const PopupDialogs::Gift& gift)
{
    make<Delivery>(requestOf(gift))->give();
}

void RewardDialog::init()
{
    RewardCardsDialog::init();
    bindConfirmButton("btnYes");
}

void RewardDialog::show(const Request& request)
{
    requireLayoutItem<TextField>("title")->setTextId(request.title);
    getLayoutItem("noTitle")->setVisible(request.title.empty());
    _contentText->setTextId(request.message);
    as<TextButtonBase>(_confirmButton)->setTextId(request.button);

    std::vector<Ref<RewardListItem>> cards;
    for (const Ref<AwardData>& reward : request.rewards) {
        if (request.source == "credit" && cards.size() == maxCreditCards) {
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
    const Rectangle button = _confirmButton->getBounds(stage());
    const Point from{button.x + button.width / 2, button.y};
    answer({this, [this, from] { std::exchange(_delivery, nullptr)->give(from); }});
}

void RewardDialog::onDispose()
{
    _delivery = nullptr;
    RewardCardsDialog::onDispose();
}

} // namespace zezuvuro
