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
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/data/static/UpgradeData.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"
#include "zezuvuro/ui/dialog/upgrade/UpgradeDialog.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/screen/stashScreen/StashListItem.h"
#include "zezuvuro/ui/widget/ListHint.h"
#include "zezuvuro/ui/widget/MarkedText.h"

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
    const auto showNextLevel = [this] { UpgradeDialog::showDialog(store().building); };
    onTap("footerBar.increaseContainer.increaseButton", {this, showNextLevel})
        ->listen(ButtonBase::triggeredDisabled, {this, showNextLevel});
    globalEvents()->listen(Events::PLAYER_INFO_UPDATED, method<&InventoryScreen::onPlayerInfoUpdated>(this));
    globalEvents()->listen(Events::UPGRADE_STARTED, method<&InventoryScreen::onUpgradeStarted>(this));
    globalEvents()->listen(Events::UPGRADE_COMPLETE, method<&InventoryScreen::onUpgradeComplete>(this));
}

// What it shows

void InventoryScreen::refresh()
{
    _isStale = false;
    const Store shown = store();
    showCapacity(shown);
    showFooter(shown);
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

void InventoryScreen::showFooter(const Store& store)
{
    const auto building = make<UpgradeBuildingIdentifier>(store.building);
    const bool isUpgrading = CoreEngine::playerInfo()->upgradeInfo()->isCurrentlyUpgrading(*building);
    const bool showsOffer = !isUpgrading && !hidesUpgradeOffer();
    const Ref<UpgradeData> next = building->nextLevelData();
    getLayoutItem("footerBar.upgradingContainer")->setVisible(isUpgrading);
    getLayoutItem("footerBar.increaseContainer")->setVisible(showsOffer && next);
    getLayoutItem("footerBar.maxLevelText")->setVisible(showsOffer && !next);
    if (next)
        showOffer(*next);
}

void InventoryScreen::showOffer(const UpgradeData& level)
{
    const auto offer = requireLayoutItem<SpriteBase>("footerBar.increaseContainer");
    const bool isLocked = level.unlockLevel > CoreEngine::playerInfo()->level();
    offer->requireLayoutItem<ButtonBase>("increaseButton")->setEnabled(!isLocked);
    offer->getLayoutItem("increaseText")->setVisible(!isLocked);
    offer->getLayoutItem("lockedText")->setVisible(isLocked);
    offer->requireLayoutItem<MarkedText>("lockedText")
        ->setTextId("UPGRADE_LATER", Value::record({{"level", level.unlockLevel}}));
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

void InventoryScreen::onUpgradeStarted()
{
    const Ref<IUpgradeIdentifier> running = CoreEngine::playerInfo()->upgradeInfo()->currentUpgrade();
    _isStale |= running && levelOf(running->subType());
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
