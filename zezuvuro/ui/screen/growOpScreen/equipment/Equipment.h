#pragma once

#include "corvex/ui/SpriteBase.h"
#include "corvex/ui/widget/ButtonBase.h"
#include "zezuvuro/ui/screen/growOpScreen/equipment/UpgradeTimer.h"

namespace zezuvuro {

using namespace corvex;

class PlotInfo;
class PuppetView;
class TapBubble;
class UpgradeEquipmentIdentifier;

/// Offers to finish the running upgrade of a light, a pump, the generator or a plot.
void offerUpgradeSpeedUp();

/// The root of a level's layout. Keys: "animationPrefix", "levelBubbleSettings" (see TapBubble; its text takes
/// {level}), "upgradeSparkle" {x, y, id}, and for lights "lightPoolColor".
class EquipmentLook : public SpriteBase {
public:
    void setupFromLayout(const Value& itemDescriptor) override;

    std::string animationPrefix;
    Value levelBubbleSettings;
    Value upgradeSparkle;
    Color lightPoolColor = 0;
};

/// The base of the grow room's machines: light, pump and generator. It is a button that shows the layout of its level,
/// an arrow while it can be upgraded, and the timer of its upgrade. A finished upgrade sparkles when the player next
/// looks at the machine. On a friend's farm it only shows.
///
/// A level's layout has the PuppetView "puppetContainer", "upgradeIcon", "upgradeTimerContainer", and something to
/// touch. Its root is an EquipmentLook.
class Equipment : public ButtonBase {
public:
    void init() override;

    void activate();
    void deactivate();
    void refresh();

    void onUpdateAfterChildren(double millis) override;

protected:
    /// A subclass calls it once it knows its record.
    void buildLayout();

    /// A new one, with the levels of this moment.
    virtual Ref<UpgradeEquipmentIdentifier> makeIdentifier() const = 0;
    virtual std::string getLayoutId() const = 0;
    /// False before the set-up, and when the farm has gone.
    virtual bool hasRecord() const = 0;
    /// Plays the animation for the record's state.
    virtual void showState() = 0;
    virtual bool allowsUpgradeIcon() const { return true; }
    virtual void onEquipmentClicked() { offerUpgrade(nullptr); }

    /// Leads to the speed-up, the upgrade dialog or the bubble with the level that it takes.
    void offerUpgrade(const Ref<PlotInfo>& plot);
    /// From the end of an upgrade until its sparkle.
    bool isRevealPending() const { return _isRevealPending; }

    Ref<EquipmentLook> _look;
    Ref<PuppetView> _puppet;

private:
    void onUpgradeComplete(Event& event);
    void showUpgrade();
    void endReveal();

    Ref<UpgradeEquipmentIdentifier> _upgradeIdentifier; // Null on a friend's farm.
    UpgradeTimer _upgradeTimer;
    Ref<TapBubble> _levelBubble;
    bool _isActive = false;
    bool _isRevealPending = false;
    bool _isRevealing = false;
};

/// What stands at one plot: its light and its pump.
class PlotEquipment : public Equipment {
public:
    void setup(const Ref<PlotInfo>& plotInfo);

protected:
    /// `type` is that of its upgrades.
    explicit PlotEquipment(std::string_view type) : _type(type) {}

    virtual int getUpgradeLevel() const = 0;
    Ref<UpgradeEquipmentIdentifier> makeIdentifier() const override;
    std::string getLayoutId() const override;
    bool hasRecord() const override;
    bool allowsUpgradeIcon() const override;
    void onEquipmentClicked() override;

    Ref<PlotInfo> _plotInfo;

private:
    std::string_view _type;
};

} // namespace zezuvuro
