#include "zezuvuro/ui/dialog/rewards/RewardDialog.h"

#include "corvex/ui/widget/TextField.h"
#include "corvex/utils/Localization.h"
#include "corvex/utils/LogFailure.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/store/PurchasableItemManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/AwardableData.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/ui/dialog/rewards/celebration.h"
#include "zezuvuro/ui/hud/GiveRewards.h"
#include "zezuvuro/ui/hud/Motion.h"
#include "zezuvuro/ui/widget/AwardIcon.h"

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

void RewardDialog::show(const Request& request)
{
    setup({.titleStringId = request.title, .contentStringId = request.message, .btnYesStringId = request.button});
    if (!request.rewards.empty())
        _content->setTextString(_content->text() + "\n" + listOf(request.rewards, request.source));
    checkResize();
    throwPrizes(request.rewards);
}

/// They fly out of the parcel, which is in the middle, to their places beside it.
void RewardDialog::throwPrizes(const std::vector<Ref<AwardData>>& rewards)
{
    const auto places = requireLayoutItem<SpriteBase>("prizes");
    for (int i = 0; i < places->numChildren(); ++i) {
        const auto icon = as<AwardIcon>(places->getChildAt(i));
        icon->setVisible(i < static_cast<int>(rewards.size()));
        if (!icon->visible())
            continue;
        showAsPrize(*icon, *rewards[static_cast<std::size_t>(i)]);
        const Point place = icon->position();
        icon->setPosition({});
        icon->setScale(0);
        Motion().play(icon, {Motion::wait(0.3 + 0.12 * i), {0.4, "easeOutBack", {.scale = 1, .position = place}}});
    }
}

void RewardDialog::okay()
{
    const Rectangle button = _btnYes->getBounds(stage());
    const Point from{button.x + button.width / 2, button.y};
    answer({this, [this, from] { std::exchange(_delivery, nullptr)->give(from); }});
}

void RewardDialog::onDispose()
{
    _delivery = nullptr;
    GenericDialog::onDispose();
}

} // namespace zezuvuro
