#include "zezuvuro/core/dialogs/DialogUtil.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaEvents.h"
#include "corvex/core/LayoutManager.h"
#include "corvex/utils/Localization.h"
#include "corvex/utils/NumberUtils.h"
#include "zezuvuro/core/dialogs/PopupDialogs.h"
#include "zezuvuro/core/dialogs/Turns.h"
#include "zezuvuro/core/store/PurchasableItemManager.h"
#include "zezuvuro/core/ZeZuvuroSounds.h"
#include "zezuvuro/data/serialization/rewards/hasRoomFor.h"

namespace zezuvuro {

namespace {

DialogBase::Setup setupOf(const Notice& notice)
{
    return {.titleStringId = notice.title,
        .contentStringId = notice.message,
        .contentData = notice.inserts,
        .btnYesStringId = notice.button,
        .yesCallback = notice.onDone};
}

std::string layoutOf(const Question& question, const char* otherwise)
{
    switch (question.accepting) {
    case Accepting::goesOn: break;
    case Accepting::spendsCoins: return "coinSpendingDialog";
    case Accepting::spendsZizazuvi: return "spendingDialog";
    case Accepting::destroys: return "destroyingDialog";
    case Accepting::refuses: return "refusingDialog";
    }
    return otherwise;
}

Value amountInsert(double amount)
{
    return Value::record({{"amount", NumberUtils::formatNumber(amount)}});
}

/// A dialog on its layer, or the screen that stands in for it until its layout is loaded.
struct OpenDialog : Object {
    void close()
    {
        if (const Ref<ScreenBase> shown = screen.lock())
            ScreenManager::instance()->popScreen(shown->layerName(), shown);
    }

    WeakRef<ScreenBase> screen;
};

/// Waits for the store's prices. A restart ends the wait, and so does another offer.
class StarterPackOffer : public Object {
public:
    static constexpr Life life = Life::untilAnyRestart;

    void start(Callback<void(bool isBought)> onClosed)
    {
        std::exchange(_onClosed, std::move(onClosed)).callOnce(false);
        const Ref<PurchasableItemManager> store = PurchasableItemManager::instance();
        store->listen(PurchasableItemManager::storeInitComplete, method<&StarterPackOffer::onStoreLoaded>(this));
        store->loadItems();
    }

private:
    void onStoreLoaded(Event& event)
    {
        const Callback<void(bool)> onClosed = std::exchange(_onClosed, {});
        const bool hasPrices = static_cast<StorePurchasableEvent&>(event).error().empty();
        const Ref<PurchasableItemManager> store = PurchasableItemManager::instance();
        const Ref<PurchasableItemData> pack = store->getStarterPack();
        store->unlisten(PurchasableItemManager::storeInitComplete, method<&StarterPackOffer::onStoreLoaded>(this));
        if (hasPrices && pack)
            PopupDialogs::instance()->starterPackPopup(pack, onClosed);
        else if (onClosed)
            onClosed(false);
    }

    Callback<void(bool isBought)> _onClosed;
};

struct FullStore {
    RewardType type;
    const char *title, *message, *building;
};

constexpr FullStore fullStores[] = {
    {"storage", "DIALOG_STORAGE_FULL_TITLE", "OVERFLOW_STORAGE_MESSAGE", "storage"},
    {"stash", "DIALOG_STASH_FULL_TITLE", "OVERFLOW_STASH_MESSAGE", "stash"},
    {"decoration", "DIALOG_DECORATION_STORAGE_FULL_TITLE", "OVERFLOW_DECORATION_STORAGE_MESSAGE", "decorationStorage"},
    {"slacker", "DIALOG_WORKER_STORAGE_FULL_TITLE", "OVERFLOW_WORKER_STORAGE_MESSAGE", "workerStorage"},
    {"worker", "DIALOG_WORKER_STORAGE_FULL_TITLE", "OVERFLOW_WORKER_STORAGE_MESSAGE", "workerStorage"},
};

} // namespace

DialogBase::Setup setupOf(const Question& question)
{
    return {.titleStringId = question.title,
        .contentStringId = question.message,
        .contentData = question.inserts,
        .btnYesStringId = question.accept,
        .yesCallback = question.onAccept,
        .btnNoStringId = question.cancel,
        .noCallback = question.onCancel};
}

Callback<> DialogUtil::open(
    std::string_view layer, const std::string& layout, DialogBase::Setup setup, const DialogOptions& options)
{
    setup.activationDelay = options.activationDelay;
    setup.picture = options.picture;
    const auto opened = make<OpenDialog>();
    const auto fill = [=](const Ref<ScreenBase>& screen) {
        opened->screen = screen;
        if (options.widthOverride > 0)
            screen->setWidth(options.widthOverride);
        if (options.heightOverride > 0)
            screen->setHeight(options.heightOverride);
        as<DialogBase>(screen)->setup(setup);
    };
    const auto push = [=, this, layer = std::string(layer)] {
        const Ref<ScreenBase> screen = LayoutManager::instance()->createScreen(layout);
        opened->screen = screen;
        ScreenManager::instance()->pushScreen(layer, screen, {.onAvailable = {this, fill}});
    };
    if (options.isNews)
        Turns::instance()->add(
            Turns::news, {this, push}, Localization::parse(setup.contentStringId, setup.contentData));
    else
        push();
    return method<&OpenDialog::close>(opened);
}

// Notices and questions

void DialogUtil::oneButtonDialog(const Notice& notice)
{
    open(ScreenManager::SCREEN_LAYER_DIALOG, "oneButtonDialog", setupOf(notice), notice.options);
}

void DialogUtil::oneButtonConfirmation(const Notice& notice)
{
    open(SCREEN_LAYER_CONFIRMATION, "oneButtonDialog", setupOf(notice), notice.options);
}

Callback<> DialogUtil::passingConfirmation(const Notice& notice)
{
    return open(SCREEN_LAYER_CONFIRMATION, "oneButtonDialog", setupOf(notice), notice.options);
}

void DialogUtil::twoButtonDialog(const Question& question)
{
    open(
        ScreenManager::SCREEN_LAYER_DIALOG, layoutOf(question, "twoButtonDialog"), setupOf(question), question.options);
}

void DialogUtil::twoButtonConfirmation(const Question& question)
{
    open(SCREEN_LAYER_CONFIRMATION, layoutOf(question, "twoButtonDialog"), setupOf(question), question.options);
}

void DialogUtil::decisionDialog(const Question& question, const DecisionOptions& options)
{
    const bool isVertical = options.buttonLayout == DecisionOptions::vertical;
    open(options.screenLayer, layoutOf(question, isVertical ? "verticalDecisionDialog" : "decisionDialog"),
        setupOf(question), question.options);
}

Callback<> DialogUtil::loadingConfirmation(std::string_view message, const Value& inserts, Callback<> onCancelled)
{
    return passingConfirmation(
        {.message = std::string(message), .inserts = inserts, .button = "CANCEL", .onDone = onCancelled});
}

// Missing currency

void DialogUtil::notEnoughZizazuvi(double requiredAmount, bool showStarterPack)
{
    ZeZuvuroSounds::refuse();
    twoButtonConfirmation({.title = "NOT_ENOUGH_ZIZAZUVI_TITLE",
        .message = PurchasableItemManager::instance()->sellsForRealMoney() ? "NOT_ENOUGH_ZIZAZUVI"
                                                                           : "NOT_ENOUGH_ZIZAZUVI_TO_EARN",
        .inserts = amountInsert(requiredAmount),
        .accept = "OPEN_STORE",
        .onAccept = {this, [=, this] { openStore("STORE_ELEMENT_ZIZAZUVI", showStarterPack ? "zizazuvi" : ""); }},
        .options = {.picture = "RewardPremiumBucks"}});
}

void DialogUtil::notEnoughGuano(bool showStarterPack)
{
    ZeZuvuroSounds::refuse();
    twoButtonConfirmation({.title = "NOT_ENOUGH_GUANO_TITLE",
        .message = "NOT_ENOUGH_GUANO",
        .accept = "OPEN_STORE",
        .onAccept = {this, [=, this] { openStore("STORE_ELEMENT_GUANO", showStarterPack ? "guano" : ""); }},
        .options = {.picture = "RewardGuano"}});
}

void DialogUtil::notEnoughCoins(double requiredAmount)
{
    ZeZuvuroSounds::refuse();
    twoButtonConfirmation({.title = "NOT_ENOUGH_COINS_TITLE",
        .message = "NOT_ENOUGH_COINS",
        .inserts = amountInsert(requiredAmount),
        .accept = "OPEN_STORE",
        .onAccept = {this, [this] { openStore("STORE_ELEMENT_COINS", ""); }},
        .options = {.picture = "RewardCoins"}});
}

void DialogUtil::openStore(std::string_view element, std::string_view starterPackSource)
{
    const auto enter = [element = std::string(element)](
                           bool /*isPackBought*/) { PopupDialogs::instance()->openStore(element); };
    if (starterPackSource.empty() || PurchasableItemManager::instance()->isStarterPackBought())
        return enter(false);
    sendAnalytic(make<QuentaActionEvent>("starterpackPopup", starterPackSource));
    showStarterPackPopup({this, enter});
}

void DialogUtil::showStarterPackPopup(Callback<void(bool isBought)> onClosed)
{
    Runtime::current().service<StarterPackOffer>()->start(onClosed);
}

// Rewards

bool DialogUtil::needGiftBoxOverflowDialog(bool sendToGiftBox, RewardType type, int quantity)
{
    return !sendToGiftBox && !hasRoomFor(type, quantity);
}

void DialogUtil::showGiftBoxOverflowDialog(RewardType type)
{
    const FullStore* full = std::ranges::find(fullStores, type, &FullStore::type);
    if (full == std::end(fullStores))
        return;
    twoButtonConfirmation({.title = full->title,
        .message = full->message,
        .onAccept = {this, [full] { PopupDialogs::instance()->showUpgradeDialog(full->building); }},
        .options = {.picture = "gift", .isNews = true}});
}

} // namespace zezuvuro
