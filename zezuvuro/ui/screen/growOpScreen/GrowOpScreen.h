#pragma once

#include "zezuvuro/data/serialization/Places.h"
#include "zezuvuro/ui/flow/ZeScreenManager.h"

#include <optional>

namespace corvex {
class ButtonBase;
}
namespace stage {
class Touch;
}

namespace zezuvuro {

class ActionBlocker;
class PlantingPanel;
class PlayerInfo;
class PlotContainer;
class PlotPanel;
class StairsPanel;

/// The grow room of the farm on screen: a strip with the stairs, the generator and one panel for each plot, two arrows
/// that point to panels with something to do, and the seed shelf. ZeScreenManager opens it and keeps it. The plots are
/// built behind the HUD's cover, a few in each tick.
///
/// Layout "shackScreen". Items: "plotContainer" with "background", "actionBlocker", "plantingPanel",
/// "leftNotification", "rightNotification". Tutorials know it as "growOpScreen".
class GrowOpScreen : public GameScreen {
public:
    /// Null while another screen is on the game layer.
    static Ref<GrowOpScreen> current();
    /// Opens the room and calls back when it stands at this plot.
    static void openAtPlot(int plotIndex, Callback<> onThere);

    void init() override;
    void rebuild() override;

    const Ref<PlotContainer>& plotContainer() const { return _plotContainer; }
    Ref<StairsPanel> stairsPanel() const;
    const Ref<ButtonBase>& leftNotification() const { return _leftNotification; }
    const Ref<ButtonBase>& rightNotification() const { return _rightNotification; }
    /// The plot in focus, or null.
    Ref<PlotPanel> currentPlot() const;
    /// The last plot without a plant, or null.
    Ref<PlotPanel> emptyPlot() const;
    /// The lock of the panel in focus, if that is the next plot to buy; else null.
    Ref<ButtonBase> plotForSale() const;
    bool canShowEmeraldPotButton() const;
    /// While the player harvests and sows one pot after the other. Lessons wait.
    bool isInRound() const;

    void settleOnPanel(int index, bool animate = true);
    /// Goes to the panel that needs the player most.
    void gotoFirstAvailableNotification(bool animate = false);
    void refreshPanels();
    void hideNotifications();
    void returnHome();

    void onInComplete() override;
    void onOutComplete(Then then) override;
    void onRevealed() override;
    void onObscured() override;
    void onUpdateBeforeChildren(double millis) override;
    void onUpdateAfterChildren(double millis) override;

protected:
    void onDispose() override;
    void onResize() override;

private:
    /// `plots` keeps the panels that are there, and brings them up to date.
    enum class Rebuild { everything, plots };
    /// A strip that is being built.
    struct Build {
        Rebuild scope;
        int nextPosition = 0;
        int positions = 0;
    };
    enum Side { left = -1, right = 1 };

    Ref<PlotPanel> plotPanelAt(int index) const;
    bool showsCurrentFarm() const;
    void listenWhileShown();
    void onFarmChanged();
    void onPlayerInfoUpdated(Event& event);
    void onFocusChanged();
    void onHelpAnswered(Event& event);
    void onPlantHarvested();
    void onStripTouched(Event& event);
    void onStripTapped(const Touch& touch);
    void cancelDrag();

    // GrowOpScreenBuilding.cpp
    void startBuild(Rebuild scope);
    void buildStep();
    void buildPlotPanel(int position);
    void showPosition(PlotPanel& panel, int position);
    void completeBuild();
    void fitToStage();
    void liftCover();
    void onCoverLifted();
    void onPlotUnlocked(Event& event);

    void invalidateArrows() { _areArrowsStale = true; }
    void updateArrows();
    /// What a lesson is about, or else the nearest panel with something to do. Without one, there is no arrow.
    std::optional<int> panelBehindArrow(Side side) const;
    void onArrow(Side side);
    int mostUrgentPanel() const;

    void onSeedButtonClicked(Event& event);
    void openShelf(const Ref<PlotPanel>& panel);
    void slideShelfIn();
    void onShelfOpened();
    void onBlockerTap();
    void closeShelf(bool animate);
    void onShelfClosed(bool animate);

    // GrowOpScreenRound.cpp
    void onSown();
    void goOnWhenDue(double seconds);
    bool mayGoOn() const;
    std::optional<int> nextPanelOfRound() const;
    void goOnTo(int index);

    Ref<PlotContainer> _plotContainer;
    Ref<PlantingPanel> _plantingPanel;
    Ref<ActionBlocker> _actionBlocker;
    Ref<ButtonBase> _leftNotification;
    Ref<ButtonBase> _rightNotification;

    WeakRef<PlayerInfo> _shownFarm;
    FloorNumber _floor{1};
    std::optional<Build> _build;
    Ref<Object> _whileShown;          // Receives what only the screen on its layer listens to.
    std::optional<Point> _touchStart; // On the stage, of the last touch of the strip. None for the one that harvests.
    Ref<Animatable> _shelfDelay;      // Runs while the HUD's buttons make way for the shelf.
    bool _isShelfReady = false;
    double _secondsToNextPot = 0; // After a harvest or a seed, until the room goes on by itself.
    bool _areArrowsStale = false;
};

} // namespace zezuvuro
