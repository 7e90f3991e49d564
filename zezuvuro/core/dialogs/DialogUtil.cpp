#include "zezuvuro/core/dialogs/DialogUtil.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaEvents.h"
#include "corvex/core/LayoutManager.h"
#include "corvex/utils/NumberUtils.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/PopupDialogs.h"
#include "zezuvuro/core/store/PurchasableItemManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"

namespace zezuvuro {

namespace {

DialogBase::Setup notice(
    std::string_view title, std::string_view message, const Value& inserts, std::string_view button, Callback<> onDone)
{
    return {.titleStringId = std::string(title),
        .contentStringId = std::string(message),
        .contentData = inserts,
        .btnYesStringId = std::string(button),
        .yesCallback = onDone};
}

DialogBase::Setup question(std::string_view title, std::string_view message, const Value& inserts,
    std::string_view accept, std::string_view cancel, Callback<> onAccept, Callback<> onCancel)
{
    DialogBase::Setup setup = notice(title, message, inserts, accept, onAccept);
    setup.btnNoStringId = cancel;
    setup.noCallback = onCancel;
    return setup;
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

/// Waits for the store's prices. After a restart nobody waits any more.
class StarterPackOffer : public Object {
public:
    static constexpr Life life = Life::untilAnyRestart;

    void start(Callback<void(bool isBought)> onClosed)
    {
        _onClosed = std::move(onClosed);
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
        const auto show = [&] { PopupDialogs::instance()->starterPackPopup(pack, onClosed); };
        const bool isShown = hasPrices && pack && unlessNotBuilt(show);
        if (!isShown && onClosed)
            onClosed(false);
    }

    Callback<void(bool isBought)> _onClosed;
};

struct FullStore {
    std::string_view type, title, message, building;
};

constexpr FullStore fullStores[] = {
    {"storage", "DIALOG_STORAGE_FULL_TITLE", "OVERFLOW_STORAGE_MESSAGE", "storage"},
    {"stash", "DIALOG_STASH_FULL_TITLE", "OVERFLOW_STASH_MESSAGE", "stash"},
    {"decoration", "DIALOG_DECORATION_STORAGE_FULL_TITLE", "OVERFLOW_DECORATION_STORAGE_MESSAGE", "decorationStorage"},
    {"slacker", "DIALOG_WORKER_STORAGE_FULL_TITLE", "OVERFLOW_WORKER_STORAGE_MESSAGE", "workerStorage"},
    {"worker", "DIALOG_WORKER_STORAGE_FULL_TITLE", "OVERFLOW_WORKER_STORAGE_MESSAGE", "workerStorage"},
};

} // namespace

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
    const Ref<ScreenBase> screen = LayoutManager::instance()->createScreen(layout);
    opened->screen = screen;
    ScreenManager::instance()->pushScreen(layer, screen, {.onAvailable = {this, fill}});
    return method<&OpenDialog::close>(opened);
}

// Notices and questions

void DialogUtil::oneButtonDialog(std::string_view title, std::string_view message, const Value& inserts,
    std::string_view button, Callback<> onDone, const DialogOptions& options)
{
    open(ScreenManager::SCREEN_LAYER_DIALOG, "oneButtonDialog", notice(title, message, inserts, button, onDone),
        options);
}

void DialogUtil::oneButtonConfirmation(std::string_view title, std::string_view message, const Value& inserts,
    std::string_view button, Callback<> onDone, const DialogOptions& options)
{
    open(SCREEN_LAYER_CONFIRMATION, "oneButtonDialog", notice(title, message, inserts, button, onDone), options);
}

void DialogUtil::twoButtonDialog(std::string_view title, std::string_view message, const Value& inserts,
    std::string_view accept, std::string_view cancel, Callback<> onAccept, Callback<> onCancel,
    const DialogOptions& options)
{
    open(ScreenManager::SCREEN_LAYER_DIALOG, "twoButtonDialog",
        question(title, message, inserts, accept, cancel, onAccept, onCancel), options);
}

void DialogUtil::twoButtonConfirmation(std::string_view title, std::string_view message, const Value& inserts,
    std::string_view accept, std::string_view cancel, Callback<> onAccept, Callback<> onCancel,
    const DialogOptions& options)
{
    open(SCREEN_LAYER_CONFIRMATION, "twoButtonDialog",
        question(title, message, inserts, accept, cancel, onAccept, onCancel), options);
}

void DialogUtil::decisionDialog(std::string_view title, std::string_view message, const Value& inserts,
    std::string_view accept, std::string_view cancel, Callback<> onAccept, Callback<> onCancel,
    const DecisionOptions& options)
{
    open(options.screenLayer,
        options.buttonLayout == DecisionOptions::vertical ? "verticalDecisionDialog" : "decisionDialog",
        question(title, message, inserts, accept, cancel, onAccept, onCancel), options.dialog);
}

Callback<> DialogUtil::loadingConfirmation(std::string_view message, const Value& inserts, Callback<> onCancelled)
{
    return open(SCREEN_LAYER_CONFIRMATION, "oneButtonDialog", notice("", message, inserts, "CANCEL", onCancelled), {});
}

// What the player lacks

void DialogUtil::notEnoughZizazuvi(double requiredAmount, bool showStarterPack)
{
    twoButtonConfirmation("NOT_ENOUGH_ZIZAZUVI_TITLE", "NOT_ENOUGH_ZIZAZUVI", amountInsert(requiredAmount),
        "OPEN_STORE", "", {this, [=, this] { openStore("STORE_ELEMENT_ZIZAZUVI", showStarterPack ? "zizazuvi" : ""); }},
        {}, {.picture = "RewardPremiumBucks"});
}

void DialogUtil::notEnoughGuano(bool showStarterPack)
{
    twoButtonConfirmation("NOT_ENOUGH_GUANO_TITLE", "NOT_ENOUGH_GUANO", {}, "OPEN_STORE", "",
        {this, [=, this] { openStore("STORE_ELEMENT_GUANO", showStarterPack ? "guano" : ""); }}, {},
        {.picture = "RewardGuano"});
}

void DialogUtil::notEnoughCoins(double requiredAmount)
{
    twoButtonConfirmation("NOT_ENOUGH_COINS_TITLE", "NOT_ENOUGH_COINS", amountInsert(requiredAmount), "OPEN_STORE", "",
        {this, [this] { openStore("STORE_ELEMENT_COINS", ""); }}, {}, {.picture = "RewardCoins"});
}

void DialogUtil::openStore(std::string_view element, std::string_view starterPackSource)
{
    const auto enter = [element = std::string(element)](bool /*isPackBought*/) {
        unlessNotBuilt([&] { PopupDialogs::instance()->openStore(element); });
    };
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

bool DialogUtil::needGiftBoxOverflowDialog(bool sendToGiftBox, std::string_view type, int quantity)
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    return !sendToGiftBox
        && ((type == "storage" && !player->hasRoomInStorage(quantity))
            || (type == "stash" && !player->hasRoomInStash(quantity)));
}

void DialogUtil::showGiftBoxOverflowDialog(std::string_view type)
{
    const FullStore* full = std::ranges::find(fullStores, type, &FullStore::type);
    if (full == std::end(fullStores))
        return;
    const auto upgrade = [full] {
        unlessNotBuilt([&] { PopupDialogs::instance()->showUpgradeDialog(full->building); });
    };
    twoButtonConfirmation(full->title, full->message, {}, "OK", "", {this, upgrade}, {}, {.picture = "gift"});
}

} // namespace zezuvuro
