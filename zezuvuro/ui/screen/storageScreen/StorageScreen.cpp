#include "zezuvuro/ui/screen/storageScreen/StorageScreen.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/ScrollingGridContainer.h"
#include "corvex/utils/Debugger.h"
#include "zezuvuro/analytics/FirebaseTraces.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/data/static/DecorationData.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/screen/storageScreen/DecorationsStorageListItem.h"
#include "zezuvuro/ui/screen/storageScreen/WorkersStorageListItem.h"

namespace zezuvuro {

namespace {

/// In the order of StorageScreen::Tab. Their buttons and colours are named after them.
constexpr std::string_view tabNames[] = {"materials", "workers", "decorations"};
constexpr std::string_view stores[] = {"storage", "workerStorage", "decorationStorage"};
constexpr double millisBetweenImages = 150;

std::string buttonOf(int tab)
{
    return concat({"tabBar.", tabNames[tab], "TabButton"});
}

/// By kind, and the better ones first. Entries whose record is gone are left out.
std::vector<Ref<WorkerInfo>> storedWorkers(const PlayerInfo& player)
{
    std::vector<Ref<WorkerInfo>> workers;
    for (const std::string& id : player.workerStorage().ids())
        if (const Ref<WorkerInfo> worker = player.getWorkerInfo(toInt(Value(id))))
            if (player.workerStorage().count(id) > 0 && worker->data())
                workers.push_back(worker);
    std::ranges::stable_sort(workers, {}, [](const Ref<WorkerInfo>& worker) {
        return std::pair(toInt(Value(worker->data()->workerId())), -worker->bonusValue());
    });
    return workers;
}

void endOpeningTrace()
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    const Ref<FirebaseTraces> traces = FirebaseTraces::instance();
    const std::string trace = "storage_open_trace";
    traces->increment(trace, "item_count", player->getNumItemsInStorage());
    traces->increment(trace, "worker_count", player->getNumWorkersInStorage());
    traces->increment(trace, "decoration_count", player->getNumDecorationsInStorage());
    traces->stop(trace);
}

} // namespace

ScreenHandle StorageScreen::open()
{
    FirebaseTraces::instance()->add("storage_open_trace", FirebaseTraces::When::firstTimeOnly);
    return openScreen<StorageScreen>("storageScreen", SCREEN_LAYER_SCREENS);
}

void StorageScreen::dismissCurrent()
{
    if (const auto screen = ScreenManager::instance()->getScreenWithClass<StorageScreen>(SCREEN_LAYER_SCREENS))
        screen->dismiss();
}

void StorageScreen::setupFromLayout(const Value& itemDescriptor)
{
    for (const Tab tab : {TAB_MATERIALS, TAB_WORKERS, TAB_DECORATIONS})
        _bgColors[tab] = LayoutUtil::getColorValue(itemDescriptor, concat({tabNames[tab], "BgColor"}));
    InventoryScreen::setupFromLayout(itemDescriptor);
}

void StorageScreen::init()
{
    InventoryScreen::init();
    for (const Tab tab : {TAB_MATERIALS, TAB_WORKERS, TAB_DECORATIONS})
        onTap(buttonOf(tab), {this, [this, tab] { selectTab(tab); }});
    globalEvents()->listen(Events::UPGRADE_STARTED, method<&StorageScreen::showUpgradeIcons>(this));
    showTab();
    endOpeningTrace();
}

// Tabs

void StorageScreen::selectTab(Tab tab)
{
    if (std::exchange(_currentTab, tab) != tab)
        showTab();
}

void StorageScreen::showTab()
{
    for (const Tab tab : {TAB_MATERIALS, TAB_WORKERS, TAB_DECORATIONS})
        requireLayoutItem<ButtonBase>(buttonOf(tab))->setSelected(tab == _currentTab);
    requireLayoutItem<SpriteBase>("backdrop")->setColor(_bgColors[_currentTab]);
    refresh();
}

InventoryScreen::Store StorageScreen::store() const
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    if (_currentTab == TAB_WORKERS)
        return {"workerStorage", player->getNumWorkersInStorage(), player->getWorkerStorageCapacity(),
            "WORKER_STORAGE_EMPTY", "WORKER_STORAGE_SHORT"};
    if (_currentTab == TAB_DECORATIONS)
        return {"decorationStorage", player->getNumDecorationsInStorage(), player->getDecorationStorageCapacity(),
            "DECORATION_STORAGE_EMPTY", "DECORATION_STORAGE_SHORT"};
    return {"storage", player->getNumItemsInStorage(), player->getStorageCapacity(), "STORAGE_EMPTY", "STORAGE_SHORT"};
}

bool StorageScreen::isAffectedBy(const PlayerInfoUpdateEventData& update) const
{
    return update.storageChanged || update.workerStorageChanged || update.decorationStorageChanged;
}

std::optional<int> StorageScreen::levelOf(std::string_view building) const
{
    if (!UpgradeBuildingIdentifier::isInStorageBuilding(building))
        return {};
    return UpgradeBuildingIdentifier::levelOn(*CoreEngine::playerInfo(), building);
}

/// The arrow over the building may stand for any of the three.
void StorageScreen::showUpgradeIcons()
{
    const Ref<UpgradeInfo> upgrades = CoreEngine::playerInfo()->upgradeInfo();
    for (const Tab tab : {TAB_MATERIALS, TAB_WORKERS, TAB_DECORATIONS})
        requireLayoutItem<SpriteBase>(buttonOf(tab) + ".upgradeIcon")
            ->setVisible(upgrades->shouldShowUpgradeIcon(UpgradeBuildingIdentifier(stores[tab])));
}

// Rows

void StorageScreen::addRows()
{
    if (_currentTab == TAB_WORKERS)
        addWorkerRows();
    else if (_currentTab == TAB_DECORATIONS)
        addDecorationRows();
    else
        addItemRows(CoreEngine::playerInfo()->storage(), "storage", "materialsStorageListItem");
}

void StorageScreen::addWorkerRows()
{
    for (const Ref<WorkerInfo>& worker : storedWorkers(*CoreEngine::playerInfo())) {
        const auto row = buildLayout<WorkersStorageListItem>("workersStorageListItem");
        row->setWorker(worker);
        _scroller->addChild(row);
    }
}

void StorageScreen::addDecorationRows()
{
    const ItemCounts& stored = CoreEngine::playerInfo()->decorationStorage();
    for (const std::string& id : stored.ids()) {
        if (stored.count(id) <= 0)
            continue;
        const Ref<DecorationData> decoration = DecorationData::getData(id);
        if (!decoration) {
            Debugger::logWarning(this, "The stored decoration \"", id, "\" is not defined.");
            continue;
        }
        const auto row = buildLayout<DecorationsStorageListItem>("decorationsStorageListItem");
        row->setDecorationInfo(decoration, stored.count(id));
        _scroller->addChild(row);
    }
}

/// The rows in view get their pictures when the list rests, whatever has moved it or made it larger.
void StorageScreen::onUpdateAfterChildren(double millis)
{
    InventoryScreen::onUpdateAfterChildren(millis);
    const View view{_scroller->panel()->y(), _scroller->height()};
    const bool isAtRest = std::exchange(_lastView, view) == view;
    if (isAtRest && std::exchange(_viewWithImages, view) != view)
        loadVisibleImages();
}

void StorageScreen::loadVisibleImages()
{
    const Rectangle view = _scroller->getBounds(this);
    int rowsInView = 0;
    for (int index = 0; index < _scroller->numChildren(); ++index)
        if (const auto row = as<StorageListItem>(_scroller->getChildAt(index));
            row && row->getBounds(this).intersects(view) && !row->isImageDue())
            row->startImageLoad(millisBetweenImages * ++rowsInView);
}

} // namespace zezuvuro
