#include "zezuvuro/ui/screen/homeScreen/UpgradeReveal.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/ui/dialog/rewards/celebration.h"
#include "zezuvuro/ui/screen/homeScreen/FarmLife.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/building/BuildingTile.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/HomeScreenIsometricGrid.h"

namespace zezuvuro {

namespace {

constexpr double secondsBeforeSparkle = 1.5;
constexpr double secondsBeforeChange = 0.2;
constexpr double secondsAfterChange = 1.3;
constexpr double sparkleScale = 1.75;

} // namespace

UpgradeReveal::UpgradeReveal(Ref<HomeScreenIsometricGrid> grid, Ref<BuildingTile> building, WeakCallback<> beforeChange)
    : _grid(std::move(grid)), _building(std::move(building)), _beforeChange(std::move(beforeChange))
{
}

void UpgradeReveal::onConstruct()
{
    SpriteBase::onConstruct();
    for (const std::string& subtype : _building->upgradeSubTypes())
        CoreEngine::playerInfo()->upgradeInfo()->removeRecentUpgrade(UpgradeBuildingIdentifier(subtype));
    flagForSave();
    _building->setUpgradeSequenceRunning(true);
    after(secondsBeforeSparkle, &UpgradeReveal::sparkle);
}

void UpgradeReveal::onDispose()
{
    _building->setUpgradeSequenceRunning(false);
    SpriteBase::onDispose();
}

void UpgradeReveal::after(double seconds, void (UpgradeReveal::*step)())
{
    const auto goOn = [this, step] {
        const bool isStillShown = _building->isOnMap() && _grid->showsCurrentFarm();
        (this->*(isStillShown ? step : &UpgradeReveal::end))();
    };
    delayCall(seconds, {this, goOn});
}

void UpgradeReveal::sparkle()
{
    playEffect(RewardSounds::sparkle);
    playSparkle(*this,
        {.animation = _building->upgradeSparkleAnimation(),
            .place = _building->position() + _building->upgradeSparklePosition(),
            .scale = sparkleScale});
    after(secondsBeforeChange, &UpgradeReveal::showNewLevel);
}

/// Tiles that the grid does not keep can have another layout at the new level.
void UpgradeReveal::showNewLevel()
{
    _beforeChange();
    const auto upgraded =
        _grid->isCached(*_building) ? nullptr : as<BuildingTile>(_grid->buildTile(_building->tileInfo()));
    if (upgraded) {
        upgraded->setUpgradeSequenceRunning(true);
        _grid->swapTiles(std::exchange(_building, upgraded), upgraded);
    } else {
        _building->refresh(true);
    }
    after(secondsAfterChange, &UpgradeReveal::end);
}

} // namespace zezuvuro
