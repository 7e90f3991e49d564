#include "zezuvuro/ui/screen/homeScreen/isometric/building/BuildingTile.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "zezuvuro/core/tutorial/TutorialFlags.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/data/static/MapItemData.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"
#include "zezuvuro/event/UpgradeCompleteEventData.h"

namespace zezuvuro {

void BuildingTile::setupFromLayout(const Value& itemDescriptor)
{
    for (const Value& subtype : LayoutUtil::getArrayValue(itemDescriptor, "upgradeSubtypes").items())
        _upgradeSubtypes.push_back(toText(subtype));
    const Value sparkle = LayoutUtil::getValue(itemDescriptor, "upgradeSparkle");
    _upgradeSparklePosition = LayoutUtil::readPoint(sparkle);
    _upgradeSparkleAnimation = toText(sparkle["id"]);
    int level = 0;
    for (const Value& entry : LayoutUtil::getArrayValue(itemDescriptor, "upgradeLayouts").items()) {
        if (const Ref<DisplayObject> item = getLayoutItem(toText(entry["layout"])))
            _upgradeLayouts[level] = item;
        ++level;
    }
    ZeIsometricTile::setupFromLayout(itemDescriptor);
}

void BuildingTile::init()
{
    _button = requireLayoutItem<ButtonBase>("building");
    _look.bind(*_button);
    _upgradeIcon = _button->findLayoutItem<SpriteBase>("upgradeIcon");
    _bubble = _button->findLayoutItem<SpriteBase>("notification");
    _levelBadge = _button->findLayoutItem<SpriteBase>("levelBadge");
    _upgradeTimerContainer = _button->findLayoutItem<SpriteBase>("upgradeTimerContainer");
    if (_upgradeTimerContainer)
        liftAboveMap(_upgradeTimerContainer);
    globalEvents()->listen(Events::UPGRADE_STARTED, method<&BuildingTile::receiveUpgradeStarted>(this));
    globalEvents()->listen(Events::UPGRADE_COMPLETE, method<&BuildingTile::receiveUpgradeComplete>(this));
    globalEvents()->listen(Events::TUTORIAL_COMPLETE, method<&BuildingTile::refreshIfShown>(this)); // For its flags.
    ZeIsometricTile::init();
}

void BuildingTile::refresh(bool needsDataReset)
{
    ZeIsometricTile::refresh(needsDataReset);
    const bool awaitsReveal = pendingUpgrade() || _upgradeSequenceRunning;
    if (needsDataReset || !awaitsReveal)
        _shownLevel = level();
    const std::optional<int> lock = lockedUntil();
    const bool isBusy = awaitsReveal || _upgradeTimer || isTutorialFlagSet(TUTORIAL_FLAG_BLOCK_ALL_UPGRADES);
    _look.show({.level = _shownLevel,
        .lockedUntil = lock,
        .invitesToBuild = _shownLevel == 0 && !lock && !isBusy && !isVisiting() && !landLocked()});
    updateLayoutForLevel(_shownLevel.value_or(0));
    updateSigns();
}

void BuildingTile::updateLayoutForLevel(int level)
{
    if (_upgradeLayouts.empty())
        return;
    for (const auto& [index, item] : _upgradeLayouts)
        item->setVisible(false);
    const auto above = _upgradeLayouts.upper_bound(level);
    (above == _upgradeLayouts.begin() ? above : std::prev(above))->second->setVisible(true);
}

// Level and lock

std::optional<int> BuildingTile::level() const
{
    return _upgradeSubtypes.empty() ? std::nullopt
                                    : UpgradeBuildingIdentifier::levelOn(*shownFarm(), _upgradeSubtypes.front());
}

std::optional<int> BuildingTile::lockedUntil() const
{
    const auto item = as<MapItemData>(_tileData);
    if (!item || level() > 0 || shownFarm()->level() >= item->unlockLevel)
        return {};
    return item->unlockLevel;
}

bool BuildingTile::explainLock()
{
    const std::optional<int> lock = lockedUntil();
    if (lock)
        showLevelBubble(*lock);
    return lock.has_value();
}

void BuildingTile::onButtonTouch()
{
    explainLock();
}

// Upgrades

template <class Test> bool BuildingTile::anySubtype(Test&& test) const
{
    const Ref<UpgradeInfo> upgrades = player()->upgradeInfo();
    return std::ranges::any_of(_upgradeSubtypes,
        [&](const std::string& subtype) { return std::invoke(test, *upgrades, UpgradeBuildingIdentifier(subtype)); });
}

bool BuildingTile::pendingUpgrade() const
{
    return !isVisiting() && anySubtype(&UpgradeInfo::hasRecentUpgrade);
}

bool BuildingTile::shouldCreateUpgradeTimer() const
{
    return anySubtype(&UpgradeInfo::isCurrentlyUpgrading);
}

/// A building site has its bubble instead.
bool BuildingTile::shouldShowUpgradeIcon() const
{
    return _shownLevel != 0 && !landLocked() && !_upgradeTimer && !pendingUpgrade()
        && anySubtype(&UpgradeInfo::shouldShowUpgradeIcon);
}

bool BuildingTile::hasUrgentSign() const
{
    return _upgradeTimer || (_bubble && _bubble->visible());
}

void BuildingTile::updateSigns()
{
    const bool isFree = showsCurrentFarm() && !hasUrgentSign();
    const bool invites = isFree && !_hideUpgradeIcon && shouldShowUpgradeIcon();
    if (_upgradeIcon)
        _upgradeIcon->setVisible(invites);
    if (_levelBadge)
        _levelBadge->setVisible(isFree && !invites && _shownLevel > 0 && !lockedUntil());
    if (_upgradeTimerContainer)
        _upgradeTimerContainer->setVisible(!_bubble || !_bubble->visible());
}

void BuildingTile::showBubble(bool isShown)
{
    _bubble->setVisible(isShown);
    updateSigns();
}

void BuildingTile::setHideUpgradeIcon(bool isHidden)
{
    _hideUpgradeIcon = isHidden;
    updateSigns();
}

void BuildingTile::onPlayerInfoUpdated(const PlayerInfoUpdateEventData& change)
{
    if (change.levelChanged || change.workshopLevelChanged)
        refresh(false);
    else if (change.coinsChanged || change.zizazuviChanged || change.storageChanged || change.decorationStorageChanged
        || change.workerStorageChanged)
        updateSigns();
}

void BuildingTile::receiveUpgradeStarted()
{
    if (showsCurrentFarm())
        onUpgradeStarted();
}

void BuildingTile::receiveUpgradeComplete(Event& event)
{
    if (const auto upgrade = event.data().as<UpgradeCompleteEventData>(); upgrade && showsCurrentFarm())
        onUpgradeComplete(*upgrade);
}

} // namespace zezuvuro
