#include "zezuvuro/ui/screen/store/CornerStore.h"

#include "device/Device.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/store/CornerStoreManager.h"
#include "zezuvuro/core/store/PurchasableItemManager.h"
#include "zezuvuro/core/tutorial/TutorialFlags.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/flow/ScreenBlock.h"
#include "zezuvuro/ui/screen/store/shopping.h"
#include "zezuvuro/ui/screen/store/StoreGroup.h"
#include "zezuvuro/ui/widget/buttons/ZeZuvuroButton.h"

namespace zezuvuro {

namespace {

constexpr double maxMillisForPrices = 2000;
constexpr double tabBarWidth = 712;
constexpr double tabGap = 6;
constexpr double rowAbove = 100; // What is left of it above the group that the store opens at.

} // namespace

/// The store on its way to the screen. A second call meanwhile only changes the element.
class CornerStore::Opening : public Object {
public:
    static constexpr Life life = Life::untilAnyRestart;

    void start()
    {
        const Ref<PurchasableItemManager> catalogue = PurchasableItemManager::instance();
        if (catalogue->isLoadComplete())
            return push();
        _block = own(blockScreen());
        _timeOut = own(Runtime::current().device().timers->after(maxMillisForPrices, method<&Opening::giveUp>(this)));
        catalogue->listen(PurchasableItemManager::storeInitComplete, method<&Opening::onPricesLoaded>(this));
        catalogue->loadItems();
    }

    std::string focusElement;

private:
    void onPricesLoaded()
    {
        PurchasableItemManager::instance()->unlisten(
            PurchasableItemManager::storeInitComplete, method<&Opening::onPricesLoaded>(this));
        _block->dispose();
        _timeOut->dispose();
        push();
    }
    void push()
    {
        const auto fill = [this](CornerStore& store) {
            store.start(focusElement);
            dispose();
        };
        openScreen<CornerStore>(
            "cornerStore", SCREEN_LAYER_SCREENS, fill, {.owner = this, .onFailed = method<&Opening::dispose>(this)});
    }
    void giveUp()
    {
        dispose();
        DialogUtil::instance()->errorDialog("STORE_TIMEOUT_ERROR");
    }

    Ref<Object> _block;
    Ref<Object> _timeOut;
};

void CornerStore::openStore(std::string_view focusElement)
{
    if (const Ref<CornerStore> store = current()) {
        const Ref<ScreenManager> screens = ScreenManager::instance();
        for (Ref<ScreenBase> top;
            (top = screens->getCurrentScreen(SCREEN_LAYER_SCREENS)) && top != store && isOnItsLayer(*top);)
            screens->popScreen(SCREEN_LAYER_SCREENS, top);
        return store->focus(focusElement);
    }
    const bool isOnItsWay = Runtime::current().serviceIfMade<Opening>() != nullptr;
    const Ref<Opening> opening = Runtime::current().service<Opening>();
    opening->focusElement = focusElement;
    if (!isOnItsWay)
        opening->start();
}

Ref<CornerStore> CornerStore::current()
{
    const auto store = ScreenManager::instance()->getScreenWithClass<CornerStore>(SCREEN_LAYER_SCREENS);
    return store && store->isOpen() ? store : nullptr;
}

void CornerStore::init()
{
    FullScreen::init();
    _scroller = requireLayoutItem<ScrollingContainer>("scroller");
    _groups = _scroller->requireLayoutItem<FlowGroup>("groups");
}

void CornerStore::start(const std::string& focusElement)
{
    nameForTutorials("cornerStore", this);
    const Ref<CornerStoreManager> contents = CornerStoreManager::instance();
    if (contents->contentData.isRecord())
        for (const Value& tab : contents->contentData["tabs"].items())
            _tabs.push_back(tab);
    buildTabs();
    if (hasNewContents()) // What is all locked or too dear stays new until some of it can be bought.
        contents->markContentsViewed();
    focus(focusElement);
    SaveManager::instance()->save(!isTutorialFlagSet(TUTORIAL_FLAG_SAVE_OVERRIDE));

    globalEvents()->listen(Events::REFRESH_STORE_CONTENT, method<&CornerStore::refreshSoon>(this));
    globalEvents()->listen(Events::PLAYER_INFO_UPDATED, method<&CornerStore::onPlayerInfoUpdated>(this));
    const Ref<PurchasableItemManager> catalogue = PurchasableItemManager::instance();
    catalogue->listen(PurchasableItemManager::storeInitComplete,
        {this, [this](Event& event) { _needsRefresh |= static_cast<StorePurchasableEvent&>(event).error().empty(); }});
    catalogue->loadItems(); // Asks for the prices that are still missing.
}

void CornerStore::buildTabs()
{
    const auto tabBar = requireLayoutItem<SpriteBase>("tabBar");
    const double step = (tabBarWidth + tabGap) / double(std::max<std::size_t>(_tabs.size(), 1));
    for (std::size_t tab = 0; tab < _tabs.size(); ++tab) {
        const Ref<ZeZuvuroButton> button = _tabButtons.emplace_back(buildLayout<ZeZuvuroButton>("storeTab"));
        const std::string id = toText(_tabs[tab]["id"]);
        button->setName(id);
        button->setWidth(step - tabGap);
        button->setX(double(tab) * step);
        button->setTextId(id);
        button->setMark(textOr(_tabs[tab], "mark", "mark_store"));
        tabBar->addChild(button);
        onTap(*button, {this, [this, tab] { showTab(tab); }});
    }
}

void CornerStore::focus(std::string_view elementId)
{
    const auto holdsElement = [&](const Value& tab) {
        for (const Value& element : tab["elements"].items())
            if (element["id"] == Value(elementId))
                return true;
        return false;
    };
    const auto tab = std::ranges::find_if(_tabs, holdsElement);
    showTab(tab == _tabs.end() ? 0 : std::size_t(tab - _tabs.begin()));
    for (int i = 0; i < _groups->numChildren(); ++i)
        if (const Ref<DisplayObject> group = _groups->getChildAt(i); group->name() == elementId)
            _scroller->scrollTo(0, rowAbove - group->y(), false);
    globalEvents()->dispatch(Events::CORNER_STORE_OPENED);
}

void CornerStore::showTab(std::size_t tab)
{
    _tab = tab;
    for (std::size_t i = 0; i < _tabButtons.size(); ++i)
        _tabButtons[i]->setSelected(i == tab);
    fill();
    _scroller->scrollTo(0, rowAbove, false);
}

void CornerStore::fill()
{
    _needsRefresh = false;
    while (_groups->numChildren() > 0)
        _groups->getChildAt(0)->removeFromParent(Then::dispose);
    if (_tab < _tabs.size())
        for (const Value& element : _tabs[_tab]["elements"].items())
            if (const Ref<StoreGroup> group = StoreGroup::create(element)) {
                _groups->addChild(group);
                if (group->name() == "STORE_ELEMENT_GACHA_CHESTS")
                    nameForTutorials("gachaChestGroup", group);
            }
    _groups->arrange();
    _scroller->invalidate();
    requireLayoutItem<DisplayObject>("none")->setVisible(_groups->numChildren() == 0);
}

void CornerStore::onPlayerInfoUpdated(Event& event)
{
    const auto update = event.data().as<PlayerInfoUpdateEventData>();
    _needsRefresh |= update && update->levelChanged;
}

void CornerStore::onUpdateAfterChildren(double millis)
{
    FullScreen::onUpdateAfterChildren(millis);
    if (!_needsRefresh)
        return;
    const double position = _scroller->panel()->y();
    fill();
    _scroller->scrollTo(0, position, false);
}

} // namespace zezuvuro
