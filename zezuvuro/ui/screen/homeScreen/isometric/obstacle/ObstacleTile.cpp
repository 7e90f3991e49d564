#include "zezuvuro/ui/screen/homeScreen/isometric/obstacle/ObstacleTile.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/tutorial/TutorialFlags.h"
#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"
#include "zezuvuro/data/serialization/isometric/ObstacleTileInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/upgrade/RemoveObstacleIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/data/static/MapItemData.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/dialog/speedBuy/SpeedUpOffer.h"
#include "zezuvuro/ui/dialog/upgrade/UpgradeDialog.h"
#include "zezuvuro/ui/screen/homeScreen/FarmLife.h"
#include "zezuvuro/ui/widget/ProductReward.h"
#include "zezuvuro/ui/widget/PuppetView.h"

namespace zezuvuro {

void ObstacleTile::init()
{
    _button = requireLayoutItem<ButtonBase>("obstacle");
    _productReward = _button->requireLayoutItem<ProductReward>("productReward");
    _productReward->setVisible(false);
    _upgradeTimerContainer = _button->requireLayoutItem<SpriteBase>("timerContainer");
    liftAboveMap(_productReward);
    liftAboveMap(_upgradeTimerContainer);
    setupHitbox();
    hideWhileTutorialFlag(TUTORIAL_FLAG_HIDE_OBSTACLES);
    globalEvents()->listen(Events::UPGRADE_STARTED, method<&ObstacleTile::refreshIfShown>(this));
    globalEvents()->listen(Events::UPGRADE_COMPLETE, method<&ObstacleTile::refreshIfShown>(this));
    ZeIsometricTile::init();
}

void ObstacleTile::reloadExtraInfo()
{
    _obstacleTileInfo = as<ObstacleTileInfo>(_tileInfo);
    if (!_obstacleTileInfo)
        return;
    _obstacleTileInfo->listen(ObstacleTileInfo::STATE_CHANGED, method<&ObstacleTile::refreshIfShown>(this));
    _productReward->setupCollect(_obstacleTileInfo, method<&ObstacleTile::removeIfSpent>(this));
}

void ObstacleTile::refresh(bool needsDataReset)
{
    ZeIsometricTile::refresh(needsDataReset);
    if (!needsDataReset && _productReward->isCollecting())
        return; // The reward's arrival removes the tile.
    const bool hasReward = isDestroyed() && !isVisiting() && _obstacleTileInfo->rewardQuantity() > 0;
    _productReward->setVisible(hasReward);
    if (hasReward)
        _productReward->setup(make<AwardData>(_obstacleTileInfo->rewardItem(), _obstacleTileInfo->rewardQuantity()));
    else
        removeIfSpent();
}

void ObstacleTile::removeIfSpent()
{
    if (showsCurrentFarm() && !isVisiting() && isDestroyed() && _obstacleTileInfo->rewardQuantity() <= 0)
        player()->homeIsometricGridInfo()->removeMapItemByInfo(_obstacleTileInfo);
}

bool ObstacleTile::isDestroyed() const
{
    return _obstacleTileInfo && _obstacleTileInfo->state() == ObstacleTileInfo::STATE_DESTROYED;
}

Ref<RemoveObstacleIdentifier> ObstacleTile::removal() const
{
    return make<RemoveObstacleIdentifier>(_tileInfo->row(), _tileInfo->column(), key());
}

bool ObstacleTile::shouldCreateUpgradeTimer() const
{
    return _obstacleTileInfo && player()->upgradeInfo()->isCurrentlyUpgrading(*removal());
}

int ObstacleTile::unlockLevel() const
{
    return std::max(as<MapItemData>(_tileData)->unlockLevel, removal()->nextLevelData()->unlockLevel);
}

void ObstacleTile::onButtonTouch()
{
    if (!_obstacleTileInfo)
        return;
    if (isDestroyed() && _obstacleTileInfo->rewardQuantity() > 0) {
        _productReward->collect();
    } else if (isDestroyed()) {
        removeIfSpent();
    } else if (shouldCreateUpgradeTimer()) {
        SpeedUpOffer::open(SpeedUp::ofRunningUpgrade());
    } else if (player()->level() < unlockLevel()) {
        CoreEngine::logFirstActionAfterTutorial("ObstacleLevelLocked", false);
        showLevelBubble(unlockLevel());
    } else {
        offerRemoval();
    }
}

void ObstacleTile::offerRemoval()
{
    CoreEngine::logFirstActionAfterTutorial("Obstacle", false);
    UpgradeDialog::showDialog(
        {.identifier = removal(), .onInstantConfirm = method<&ObstacleTileInfo::announceRemoval>(_obstacleTileInfo)});
}

void PuppetObstacleTile::getRequiredProps(std::vector<std::string>& requiredProps) const
{
    ObstacleTile::getRequiredProps(requiredProps);
    requiredProps.insert(requiredProps.end(), {"initialState", "destroyedState", "puppetData"});
}

void PuppetObstacleTile::setupFromLayout(const Value& itemDescriptor)
{
    _initialState = LayoutUtil::getStringValue(itemDescriptor, "initialState");
    _destroyedState = LayoutUtil::getStringValue(itemDescriptor, "destroyedState");
    _isPlant = LayoutUtil::getBooleanValue(itemDescriptor, "isPlant", false);
    _puppet = make<PuppetView>(
        LayoutUtil::getStringValue(itemDescriptor, "puppetData"), _initialState, PuppetView::Parts::asNeeded);
    requireLayoutItem<ButtonBase>("obstacle")->addChildAt(_puppet, 0);
    ObstacleTile::setupFromLayout(itemDescriptor);
}

void PuppetObstacleTile::refresh(bool needsDataReset)
{
    ObstacleTile::refresh(needsDataReset);
    _puppet->show(isDestroyed() ? _destroyedState : _initialState);
    _puppet->setSkewX(0);
}

void PuppetObstacleTile::onUpdateBeforeChildren(double millis)
{
    ObstacleTile::onUpdateBeforeChildren(millis);
    _button->setDoUpdate(hasVisibleArea() || !_puppet->isReady());
    if (_isPlant && hasVisibleArea() && !isDestroyed())
        _puppet->setSkewX(leanInWind(position()));
}

} // namespace zezuvuro
