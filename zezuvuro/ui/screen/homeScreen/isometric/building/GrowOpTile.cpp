#include "zezuvuro/ui/screen/homeScreen/isometric/building/GrowOpTile.h"

#include "corvex/core/Runtime.h"
#include "corvex/ui/SpriteBase.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/tutorial/TutorialFlags.h"
#include "zezuvuro/data/serialization/growOp/GrowOpFloorInfo.h"
#include "zezuvuro/data/serialization/growOp/PlotInfo.h"
#include "zezuvuro/data/serialization/growOp/plotsOf.h"
#include "zezuvuro/data/serialization/Places.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeEquipmentIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/data/static/UpgradeData.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"
#include "zezuvuro/rules/friendHelp.h"
#include "zezuvuro/rules/plots.h"
#include "zezuvuro/ui/flow/Visits.h"
#include "zezuvuro/ui/flow/ZeScreenManager.h"
#include "zezuvuro/ui/hud/Hud.h"
#include "zezuvuro/ui/screen/growOpScreen/raccoon/RaccoonQuestCharacter.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/TileBubble.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace zezuvuro {

namespace {

constexpr double FAN_RADIANS_PER_SECOND = 7;
constexpr double VISIT_NEWS_MILLIS = 15'000;

bool canBuyNextPlot(const PlayerInfo& player)
{
    return std::ranges::any_of(player.growOpFloors(), [&](const Ref<GrowOpFloorInfo>& floor) {
        const Ref<UpgradeData> plot = floor->plotForSale();
        return plot && plot->canUpgrade(player)
            && !player.upgradeInfo()->isCurrentlyUpgrading(
                *make<UpgradeEquipmentIdentifier>("plot", FloorNumber(floor->floorIndex()).value));
    });
}

/// The picture for the bubble, or "" if there is nothing to do.
std::string_view visitorsTask(const PlayerInfo& farm)
{
    const bool mayHelp = mayHelpVisitedFarm();
    for (const Ref<PlotInfo>& plot : plotsOf(farm)) {
        if (plot->spiderMiteSpawned)
            return "mark_mite";
        if (mayHelp && plot->canHelp())
            return "mark_help";
    }
    return "";
}

std::string_view ownersTask(const PlayerInfo& player)
{
    if (isTutorialFlagSet(TUTORIAL_FLAG_DISABLE_DEFAULT_ALERTS))
        return "";
    const bool mayShowPlots = !isTutorialFlagSet(TUTORIAL_FLAG_HIDE_GROWOP_ICON);
    for (const Ref<PlotInfo>& plot : plotsOf(player)) {
        if (!mayShowPlots || !plot->hasActionReady())
            continue;
        if (!plot->hasPlant())
            return "seedling";
        return plot->spiderMiteSpawned ? "mark_mite" : plot->canHarvestPlant() ? "mark_harvest" : "mark_water";
    }
    if (RaccoonQuestCharacter::hasActionReady())
        return "WorkerRaccoon";
    return mayShowPlots && canBuyNextPlot(player) ? "mark_pot" : "";
}

} // namespace

void GrowOpTile::init()
{
    _notification = requireLayoutItem<TileBubble>("building.notification");
    _window = requireLayoutItem<SpriteBase>("building.window");
    _fan = requireLayoutItem<SpriteBase>("building.fanContainer.fan");
    for (const std::string_view type : {Events::UPDATE_GROW_OP_TILE_NOTIFICATIONS, Events::QUEST_STEP_COMPLETE,
             Events::QUEST_COMPLETE, Events::QUEST_UPDATED}) // The raccoon's job is one.
        globalEvents()->listen(type, {this, [this] { _isStale = true; }});
    BuildingTile::init();
}

void GrowOpTile::reloadExtraInfo()
{
    BuildingTile::reloadExtraInfo();
    if (_farm.lock() == shownFarm())
        return;
    _farm = shownFarm();
    _farmSeenAtMillis = CoreEngine::currentTime().millis;
}

void GrowOpTile::refresh(bool needsDataReset)
{
    BuildingTile::refresh(needsDataReset);
    updateDisplay();
}

void GrowOpTile::updateDisplay()
{
    const Ref<PlayerInfo> farm = shownFarm();
    _window->setVisible(
        std::ranges::any_of(plotsOf(*farm), [](const Ref<PlotInfo>& plot) { return isGrowing(*plot); }));
    const std::string_view task = isVisiting() ? visitorsTask(*farm) : ownersTask(*farm);
    if (!task.empty())
        _notification->setIcon(std::string(task));
    showBubble(!task.empty());
}

void GrowOpTile::onPlayerInfoUpdated(const PlayerInfoUpdateEventData& change)
{
    BuildingTile::onPlayerInfoUpdated(change);
    if (change.plotListChanged || change.friendActionCountChanged || change.levelChanged || change.coinsChanged)
        _isStale = true;
}

void GrowOpTile::onUpdateAfterChildren(double millis)
{
    if (showsCurrentFarm() && std::exchange(_isStale, false))
        updateDisplay();
    if (_window->visible())
        _fan->setRotation(std::fmod(_fan->rotation() + FAN_RADIANS_PER_SECOND * millis / 1000, 2 * std::numbers::pi));
    BuildingTile::onUpdateAfterChildren(millis);
}

bool GrowOpTile::shouldCreateUpgradeTimer() const
{
    return player()->upgradeInfo()->isCurrentlyUpgrading(*make<UpgradeEquipmentIdentifier>());
}

void GrowOpTile::onButtonTouch()
{
    CoreEngine::logFirstActionAfterTutorial("GrowOp");
    const Callback<> onShown = unowned([lock = Hud::lockButtons()] { lock->dispose(); });
    const bool isOldNews = CoreEngine::currentTime().millis - _farmSeenAtMillis > VISIT_NEWS_MILLIS;
    if (isVisiting() && isOldNews && !shownFarm()->isZodav())
        enterGreenhouseAsItIsNow(onShown);
    else
        ZeScreenManager::instance()->openGrowOpScreen(onShown);
}

} // namespace zezuvuro
