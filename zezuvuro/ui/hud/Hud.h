#pragma once

#include "base/Hold.h"
#include "corvex/ui/screen/ScreenBase.h"
#include "zezuvuro/ui/hud/HudState.h"

#include <vector>

namespace corvex {
class ButtonBase;
class ButtonGroup;
} // namespace corvex

namespace zezuvuro {

using namespace corvex;

class ScreenTransitionEffect;

/// The screen that lies over the game from one start to the next: counters, shortcut buttons and the cover under which
/// the game's screens change. Layout "hud". It dispatches the global "HUD_READY" when it can be used.
///
/// The static functions are safe without a HUD (during the start, in a restart, in tests). To fly a reward to it, see
/// FloatingRewards.h.
class Hud : public ScreenBase {
public:
    /// Null while there is none.
    static Ref<Hud> current();

    /// The state that shows now: the newest held one, or else that of the farm.
    static HudState state();
    /// Sets the state of the farm: homeScreen, visiting or growOp. It shows whenever no state is held.
    static void setState(HudState state);
    /// Shows a state for as long as the hold lasts; of several holds the newest wins. For screens, dialogs and modes.
    [[nodiscard]] static Ref<Hold> holdState(HudState state);

    /// HUD buttons and the map's buildings are in it, so that only one of them reacts at a time. Never null.
    static Ref<ButtonGroup> mainButtonGroup();
    /// No button of the main group reacts for as long as the hold lasts: while a screen opens or a tool is dragged.
    [[nodiscard]] static Ref<Hold> lockButtons();

    /// The counter of "coins" or "zizazuvi" keeps its number until a reward lands on it or the hold ends. Only needed
    /// if the balance changes before the reward is shown. Does nothing for any other currency.
    [[nodiscard]] static Ref<Hold> holdCounter(std::string_view currency);

    struct Slide {
        bool animate = true;
        /// Called once for each button whose slide ends. Not called without `animate`, or for a replaced slide.
        WeakCallback<> onComplete = {};
    };
    /// Slides buttons out of view or back. This is independent of the state.
    static void setButtonVisibility(bool isVisible, const std::vector<HudButton>& buttons, const Slide& slide);

    /// The HUD is hidden until the first farm is there.
    static void show();

    // The cover under which the game's screens change. Without a HUD they change at once.
    static bool isScreenTransitionInProgress();
    static void startScreenTransition(Callback<> onCovered);
    /// The new screen is complete. Does nothing if no transition runs.
    static void finishScreenTransition();

    // The move bar. The home map listens to these and enables them; a disabled one explains itself with a tooltip.
    const Ref<ButtonBase>& moveModeSellButton() const { return _moveBar.sell; }
    const Ref<ButtonBase>& moveModeCancelButton() const { return _moveBar.cancel; }
    const Ref<ButtonBase>& moveModeConfirmButton() const { return _moveBar.confirm; }
    const Ref<ButtonBase>& moveModePurchaseButton() const { return _moveBar.purchase; }
    const Ref<ButtonBase>& moveModeFlipButton() const { return _moveBar.flip; }
    const Ref<ButtonBase>& moveModeStorageButton() const { return _moveBar.storage; }

    const Ref<ScreenTransitionEffect>& screenTransitionEffect() const { return _screenTransitionEffect; }

    void init() override;
    /// Makes this the current HUD, and the one that HudLink leads to, until the next restart.
    void provideLink();

private:
    struct MoveBar {
        Ref<ButtonBase> sell, cancel, confirm, purchase, flip, storage;
    };

    struct HeldState {
        int id;
        HudState state;
    };

    void updateState();

    HudState _farmState = HudState::homeScreen;
    std::vector<HeldState> _heldStates; // The newest last.
    int _lastHoldId = 0;
    HudState _state = HudState::homeScreen;
    MoveBar _moveBar;
    Ref<ScreenTransitionEffect> _screenTransitionEffect;
};

} // namespace zezuvuro
