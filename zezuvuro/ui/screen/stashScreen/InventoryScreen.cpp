#include "zezuvuro/ui/screen/stashScreen/InventoryScreen.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/ScrollingGridContainer.h"
#include "corvex/ui/widget/TextField.h"
#include "corvex/ui/widget/ThreeSliceProgressBar.h"
#include "corvex/utils/Debugger.h"
#include "zezuvuro/analytics/AnalyticEvents.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"
#include "zezuvuro/event/UpgradeCompleteEventData.h"
#include "zezuvuro/ui/dialog/upgrade/UpgradeFooter.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/screen/stashScreen/StashListItem.h"
#include "zezuvuro/ui/widget/ListHint.h"

namespace zezuvuro {

void InventoryScreen::setupFromLayout(const Value& itemDescriptor)
{
    _fullColor = LayoutUtil::getColorValue(itemDescriptor, "fullColor");
    FullScreen::setupFromLayout(itemDescriptor);
}

void InventoryScreen::init()
{
    FullScreen::init();
    _scroller = requireLayoutItem<ScrollingGridContainer>("scroller");
    _amountColor = requireLayoutItem<TextField>("progressContainer.amount")->color();
    globalEvents()->listen(Events::PLAYER_INFO_UPDATED, method<&InventoryScreen::onPlayerInfoUpdated>(this));
    globalEvents()->listen(Events::UPGRADE_COMPLETE, method<&InventoryScreen::onUpgradeComplete>(this));
}

// What it shows

void InventoryScreen::refresh()
{
    _isStale = false;
    const Store shown = store();
    showCapacity(shown);
    requireLayoutItem<UpgradeFooter>("footerBar")->show(shown.building);
    showList(shown);
}

void InventoryScreen::showCapacity(const Store& store)
{
    const bool isFull = store.held >= store.capacity;
    const auto amount = requireLayoutItem<TextField>("progressContainer.amount");
    amount->setText(concat({store.held, "/", store.capacity}));
    amount->setColor(isFull ? _fullColor : _amountColor);
    getLayoutItem("progressContainer.fullBar")->setVisible(isFull);
    requireLayoutItem<ThreeSliceProgressBar>("progressContainer.capacityProgressBar")
        ->setProgress(isFull ? 0 : static_cast<double>(store.held) / store.capacity);
}

void InventoryScreen::showList(const Store& store)
{
    const bool isSameStore = std::exchange(_shownStore, store.building) == store.building;
    const double position = isSameStore ? _scroller->panel()->y() : _scroller->paddingTop();
    _scroller->clear(Then::dispose);
    addRows();
    _scroller->invalidate();
    _scroller->scrollTo(ScrollingContainer::unchanged, position, false);
    constexpr double nearlyFull = 0.8;
    const double filled = static_cast<double>(store.held) / store.capacity;
    requireLayoutItem<ListHint>("hint")->setTexts(store.emptyTextId,
        filled >= 1                ? "STORE_FULL"
            : filled >= nearlyFull ? "STORE_NEARLY_FULL"
                                   : store.shortTextId);
    onListBuilt();
}

void InventoryScreen::addItemRows(const ItemCounts& counts, RewardType itemType, std::string_view rowLayout)
{
    for (const std::string& id : counts.ids()) {
        if (counts.count(id) <= 0)
            continue;
        const Ref<ItemData> item = ItemData::getItemData(id);
        if (!item || item->type != itemType) {
            Debugger::logWarning(this, "The ", itemType.word(), " holds \"", id, "\", which is not defined for it.");
            continue;
        }
        const auto row = buildLayout<StashListItem>(rowLayout);
        row->setItemInfo(item, counts.count(id));
        _scroller->addChild(row);
    }
}

// Changes

void InventoryScreen::onUpdateBeforeChildren(double millis)
{
    FullScreen::onUpdateBeforeChildren(millis);
    if (_isStale)
        refresh();
}

void InventoryScreen::onPlayerInfoUpdated(Event& event)
{
    _isStale |= isAffectedBy(*event.data().as<PlayerInfoUpdateEventData>());
}

void InventoryScreen::onUpgradeComplete(Event& event)
{
    const std::string building = event.data().as<UpgradeCompleteEventData>()->subType;
    if (const std::optional<int> level = levelOf(building)) {
        sendAnalytic(make<UpgradeEvent>(building, *level));
        _isStale = true;
    }
}

} // namespace zezuvuro
