#pragma once

#include "zezuvuro/data/serialization/Places.h"
#include "zezuvuro/ui/screen/growOpScreen/BasePanel.h"

namespace base {
class Hold;
}

namespace zezuvuro {

class GoldenPotButton;
class GrowLight;
class Plant;
class PlantPot;
class PlotInfo;
class PlotLock;
class TapBubble;
struct UpgradeData;
class UpgradeEquipmentIdentifier;
class WaterPump;

/// One plot of the strip with its plant, pot, pump and light, or the lock of a plot that is still to be bought.
///
/// Layout "plotPanel". Items: "plantPot", "plant", "waterPump", "growLight", "plotLock", "upgradePotButton".
/// Key: "helpBubbleSettings". Tutorials know a plot as "plotPanel" and its index, and as "currentPlotPanel".
class PlotPanel : public BasePanel {
public:
    // These bubble up to the screen.
    static constexpr const char* SEED_BUTTON_CLICKED = "SEED_BUTTON_CLICKED"; ///< With the panel.
    /// The player has read that the generator comes first.
    static constexpr const char* UPGRADE_GENERATOR_DIALOG_CLOSED = "UPGRADE_GENERATOR_DIALOG_CLOSED";

    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    void setup(const Ref<PlotInfo>& plotInfo, FloorNumber growOpFloor);
    /// `plotData` is the purchase, for the next plot to buy. When that is complete the panel sets itself up, and
    /// dispatches "PLOT_PANEL_UNLOCKED" globally and on itself.
    void lock(const Ref<UpgradeData>& plotData, FloorNumber growOpFloor, bool upgradeGeneratorToUnlock = false);

    /// Null while it is locked.
    const Ref<PlotInfo>& plotInfo() const { return _plotInfo; }
    bool isForSale() const { return _plotData != nullptr; }
    const Ref<Plant>& pot() const { return _plant; }
    const Ref<PlantPot>& plantPot() const { return _plantPot; }
    const Ref<PlotLock>& plotLock() const { return _lock; }

    /// The tending tool and the golden pot's button make way for the seed shelf.
    void setShelfOpen(bool isOpen);
    /// The tool above the plant pops up anew, and says what to do with it.
    void explainTool();

    bool hasActionReady() const override;
    bool isAnimating() const override;
    void activate() override;
    void deactivate() override;
    void refresh() override;
    void onUpdateBeforeChildren(double millis) override;

private:
    bool hasLivePlot() const;
    int plotIndex() const;
    void showParts(bool hasPlot);
    void setEquipmentActive(bool isActive);
    void onPlayerInfoUpdated(Event& event);
    void onPlantMaxedOut(Event& event);
    void onPotUpgraded(Event& event);
    void onEmptyPotTap();
    void onHelpUnavailable();
    void explain(std::string_view textId);

    Ref<UpgradeEquipmentIdentifier> purchase() const;
    bool isPurchaseRunning() const;
    void onLockClick();
    void onUpgradeStarted();
    void onUpgradeComplete(Event& event);

    Ref<Plant> _plant;
    Ref<PlantPot> _plantPot;
    Ref<WaterPump> _waterPump;
    Ref<GrowLight> _growLight;
    Ref<PlotLock> _lock;
    Ref<GoldenPotButton> _upgradePotButton;
    Ref<TapBubble> _helpBubble;
    Value _helpBubbleSettings;

    Ref<PlotInfo> _plotInfo;
    Ref<UpgradeData> _plotData;
    bool _upgradeGeneratorToUnlock = false;
    bool _isShownGrowing = false;
    bool _isShelfOpen = false;
    Ref<Hold> _currentName;
};

} // namespace zezuvuro
