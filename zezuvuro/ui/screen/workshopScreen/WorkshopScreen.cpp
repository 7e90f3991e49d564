#include "zezuvuro/ui/screen/workshopScreen/WorkshopScreen.h"

#include "corvex/ui/widget/ScrollingGridContainer.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeEquipmentIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"
#include "zezuvuro/ui/dialog/upgrade/UpgradeDialog.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/screen/growOpScreen/GrowOpScreen.h"
#include "zezuvuro/ui/screen/workshopScreen/WorkshopUpgradeListItem.h"

#include <algorithm>

namespace zezuvuro {

namespace {

/// Null for all but lights and pumps.
Ref<PlotInfo> plotOf(const Ref<IUpgradeIdentifier>& identifier)
{
    const auto equipment = as<UpgradeEquipmentIdentifier>(identifier);
    if (!equipment || !equipment->isOfPlot())
        return nullptr;
    return CoreEngine::playerInfo()->getPlotInfo(FloorIndex(equipment->floorIndex()), equipment->plotIndex());
}

} // namespace

ScreenHandle WorkshopScreen::open()
{
    return openScreen<WorkshopScreen>("workshopScreen", SCREEN_LAYER_SCREENS);
}

void WorkshopScreen::init()
{
    FullScreen::init();
    _list = requireLayoutItem<ScrollingGridContainer>("list");
    globalEvents()->listen(Events::UPGRADE_STARTED, method<&WorkshopScreen::onUpgradeStarted>(this));
    globalEvents()->listen(Events::UPGRADE_COMPLETE, method<&WorkshopScreen::markStale>(this));
    globalEvents()->listen(Events::PLAYER_INFO_UPDATED, method<&WorkshopScreen::onPlayerInfoUpdated>(this));
    fill();
}

/// It is shown first.
void WorkshopScreen::onUpgradeStarted()
{
    _list->scrollTo(ScrollingContainer::unchanged, _list->paddingTop(), false);
    markStale();
}

void WorkshopScreen::onPlayerInfoUpdated(Event& event)
{
    const auto update = event.data().as<PlayerInfoUpdateEventData>();
    _isStale |= update->levelChanged || update->stashChanged || update->storageChanged || update->coinsChanged
        || update->zizazuviChanged;
}

void WorkshopScreen::onUpdateBeforeChildren(double millis)
{
    FullScreen::onUpdateBeforeChildren(millis);
    if (std::exchange(_isStale, false))
        fill();
}

void WorkshopScreen::fill()
{
    const Ref<UpgradeInfo> upgrades = CoreEngine::playerInfo()->upgradeInfo();
    const double position = _list->panel()->y();
    _list->clear(Then::dispose);
    if (const Ref<IUpgradeIdentifier> running = upgrades->currentUpgrade()) {
        const auto row = buildLayout<WorkshopUpgradeListItem>("workshopRunningListItem");
        row->showRunning(running);
        _list->addChild(row);
    }
    std::vector<Ref<IUpgradeIdentifier>> offers = upgrades->getAllNextUpgrades(UpgradeInfo::Unseen::included);
    std::ranges::stable_partition(offers, [](const auto& offer) { return offer->canUpgrade(false); }); // Locked: last.
    for (const Ref<IUpgradeIdentifier>& identifier : offers) {
        const auto row = buildLayout<WorkshopUpgradeListItem>("workshopUpgradeListItem");
        row->showOffer(identifier, {this, [this, identifier] { onUpgradeChosen(identifier); }});
        _list->addChild(row);
    }
    _list->invalidate();
    _list->scrollTo(ScrollingContainer::unchanged, position, false);
}

void WorkshopScreen::onUpgradeChosen(const Ref<IUpgradeIdentifier>& identifier)
{
    if (!canAnswer())
        return;
    const Ref<PlotInfo> plot = plotOf(identifier);
    if (!plot)
        return UpgradeDialog::showDialog({.identifier = identifier});
    dismiss();
    GrowOpScreen::openAtPlot(plot->plotIndex(),
        unowned([identifier, plot] { UpgradeDialog::showDialog({.identifier = identifier, .plot = plot}); }));
}

} // namespace zezuvuro
