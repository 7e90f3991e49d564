#pragma once

#include "zezuvuro/ui/screen/homeScreen/isometric/building/BuildingLook.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/ZeIsometricTile.h"

#include <map>

namespace zezuvuro {

struct UpgradeCompleteEventData;

/// The base of the buildings. It shows whether a building is locked, a building site or built, its level, the arrow
/// that invites to upgrade it, and the timer of its upgrade. A subclass adds its own state in refresh(), and its tap:
///
///     void OfferTile::onButtonTouch()
///     {
///         if (!explainLock())
///             OfferScreen::open();
///     }
///
/// Of its signs only the most urgent one shows, so that they do not hide the building.
///
/// Layouts start from "buildingTile". Items: the button "building", and in it "notification" (a bubble that the
/// subclass shows), "upgradeIcon", "upgradeTimerContainer" and those of BuildingLook, all optional. Keys:
/// - "upgradeSubtypes": what is upgraded here, as for UpgradeBuildingIdentifier. The first gives the level.
/// - "upgradeSparkle": {x, y, id}, the animation of "sharedEffects" that reveals a finished upgrade.
/// - "upgradeLayouts": [{"layout": item id}, …] by level. Of these items, the highest not above the level is shown.
class BuildingTile : public ZeIsometricTile {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;
    void refresh(bool needsDataReset) override;

    const Ref<ButtonBase>& building() const { return _button; }
    const std::vector<std::string>& upgradeSubTypes() const { return _upgradeSubtypes; }
    /// The level that the tile shows. It lags behind the farm's until a finished upgrade has been revealed.
    std::optional<int> shownLevel() const { return _shownLevel; }

    bool hideUpgradeIcon() const { return _hideUpgradeIcon; }
    void setHideUpgradeIcon(bool isHidden);

    // For the reveal of a finished upgrade.
    /// True on the own farm while an upgrade of this building has finished and has not been revealed.
    virtual bool pendingUpgrade() const;
    Point upgradeSparklePosition() const { return _upgradeSparklePosition; }
    const std::string& upgradeSparkleAnimation() const { return _upgradeSparkleAnimation; }
    /// Subclasses ignore taps meanwhile.
    bool upgradeSequenceRunning() const { return _upgradeSequenceRunning; }
    void setUpgradeSequenceRunning(bool isRunning) { _upgradeSequenceRunning = isRunning; }

protected:
    /// On the farm on screen; 0 is not built. None for a building without levels.
    virtual std::optional<int> level() const;
    /// The player level that the building still waits for: its map item's, unless it is built already.
    virtual std::optional<int> lockedUntil() const;
    /// If the building is locked, shows the level bubble and returns true.
    bool explainLock();

    void onButtonTouch() override;
    /// Follows what can be afforded and the levels. An override calls the base's.
    void onPlayerInfoUpdated(const PlayerInfoUpdateEventData& change) override;
    /// Both come for any upgrade anywhere, and refresh the tile.
    virtual void onUpgradeStarted() { refresh(false); }
    virtual void onUpgradeComplete(const UpgradeCompleteEventData& /*upgrade*/) { refresh(false); }

    bool shouldCreateUpgradeTimer() const override;
    virtual bool shouldShowUpgradeIcon() const;
    /// True while a bubble or a timer tells something about the building. Then neither arrow nor level shows: there is
    /// one sign for each building. An override adds its own, and calls the base's.
    virtual bool hasUrgentSign() const;
    /// Chooses the sign: bubble, else timer, else arrow, else level.
    void updateSigns();
    /// Shows or hides the bubble, which other signs make room for.
    void showBubble(bool isShown);
    void updateLayoutForLevel(int level);

    Ref<SpriteBase> _upgradeIcon;
    Ref<SpriteBase> _levelBadge;
    Ref<SpriteBase> _bubble; ///< The item "notification", unless the subclass has another one.

private:
    template <class Test> bool anySubtype(Test&& test) const;
    void receiveUpgradeStarted();
    void receiveUpgradeComplete(Event& event);

    std::vector<std::string> _upgradeSubtypes;
    std::map<int, Ref<DisplayObject>> _upgradeLayouts;
    Point _upgradeSparklePosition;
    std::string _upgradeSparkleAnimation;
    BuildingLook _look;
    std::optional<int> _shownLevel;
    bool _hideUpgradeIcon = false;
    bool _upgradeSequenceRunning = false;
};

} // namespace zezuvuro
