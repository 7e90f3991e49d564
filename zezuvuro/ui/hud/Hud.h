#pragma once

#include "base/Hold.h"
#include "corvex/ui/screen/ScreenBase.h"
#include "zezuvuro/ui/hud/HudState.h"
#include "zezuvuro/ui/widget/Motion.h"

#include <vector>

namespace corvex {
class ButtonBase;
class ButtonGroup;
} // namespace corvex

namespace zezuvuro {

using namespace corvex;

class ButtonSlides;
class CollectionButton;
class CornerStoreButton;
class CrossPromoButton;
class CurrencyBar;
class EmeraldPotButton;
class FloatingRewardManager;
class GiftBoxButton;
class HudLink;
class KarmaWidget;
class LevelPotLeaf;
class LevelSpeechBubble;
class ScreenTransitionEffect;
class SliderButton;
class SmartPhoneButton;
class StashButton;
class VisitingPanel;
struct HudLook;

/// The screen that lies over the game from one start to the next: counters, shortcut buttons and the cover under which
/// the game's screens change. Layout "hud". It dispatches the global "HUD_READY" when it can be used.
///
/// The static functions are safe without a HUD (during the start, in a restart, in tests). To fly a reward to it, see
/// FloatingRewards.h. What each state shows is in HudLooks.cpp, what taps do in HudTaps.cpp.
///
/// Layout keys: "minimalHud": {"xOffset"}, how far the counters move aside; "guestOffsetY", how much lower an element
/// is while it comes in only for rewards, so that it leaves a screen's title free, and in "minimalHud" the same for the
/// counters; "noticesOverTitle": {"x", "y"}, where the slider button is on screens with tabs; "hiddenOffsets", see
/// ButtonSlides.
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
    /// The HUD vanishes, and fades in when the last of these holds ends. For what moves below it.
    [[nodiscard]] static Ref<Hold> vanish();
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

    /// Set by the grow room: whether the plot in view has a clay pot, without which no emerald pot is offered.
    static void setClayPotInView(bool isInView);

    /// The HUD is hidden until the first farm is there.
    static void show();

    // The cover under which the game's screens change. Without a HUD they change at once.
    static bool isScreenTransitionInProgress();
    static void startScreenTransition(Callback<> onCovered);
    /// The new screen is complete. Does nothing if no transition runs.
    static void finishScreenTransition();

    // The elements
    const Ref<CurrencyBar>& coinsDisplay() const { return _coinBar; }
    const Ref<CurrencyBar>& zizazuviDisplay() const { return _zizazuviBar; }
    /// Null for a currency without a counter.
    Ref<CurrencyBar> counterOf(std::string_view currency) const;
    const Ref<LevelPotLeaf>& levelPotLeaf() const { return _levelPotLeaf; }
    const Ref<LevelSpeechBubble>& levelSpeechBubble() const { return _levelSpeechBubble; }
    const Ref<StashButton>& stashButton() const { return _stashButton; }
    const Ref<SliderButton>& sliderButton() const { return _sliderButton; }
    const Ref<GiftBoxButton>& giftBoxButton() const { return _giftBoxButton; }
    const Ref<CrossPromoButton>& crossPromoButton() const { return _crossPromoButton; }
    const Ref<EmeraldPotButton>& emeraldPotButton() const { return _emeraldPotButton; }
    const Ref<CollectionButton>& collectionButton() const { return _collectionButton; }
    const Ref<KarmaWidget>& karmaWidget() const { return _karmaWidget; }
    const Ref<CornerStoreButton>& cornerStoreButton() const { return _cornerStoreButton; }
    const Ref<ButtonBase>& homeButton() const { return _homeButton; }
    const Ref<ButtonBase>& returnButton() const { return _returnButton; }
    const Ref<SmartPhoneButton>& smartPhoneButton() const { return _smartPhoneButton; }
    const Ref<ScreenTransitionEffect>& screenTransitionEffect() const { return _screenTransitionEffect; }
    const Ref<FloatingRewardManager>& floatingRewardManager() const { return _floatingRewardManager; }

    // The move bar. The home map listens to these and enables them; a disabled one explains itself with a tooltip.
    const Ref<ButtonBase>& moveModeSellButton() const { return _moveBar.sell; }
    const Ref<ButtonBase>& moveModeCancelButton() const { return _moveBar.cancel; }
    const Ref<ButtonBase>& moveModeConfirmButton() const { return _moveBar.confirm; }
    const Ref<ButtonBase>& moveModePurchaseButton() const { return _moveBar.purchase; }
    const Ref<ButtonBase>& moveModeFlipButton() const { return _moveBar.flip; }
    const Ref<ButtonBase>& moveModeStorageButton() const { return _moveBar.storage; }

    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;
    /// Makes this the current HUD, and the one that HudLink leads to, until the next restart.
    void onPushed() override;
    void onUpdateAfterChildren(double millis) override;
    /// Taps the first button with this layout id, at any depth.
    void simulateTap(std::string_view targetId) override;

protected:
    void onDispose() override;

private:
    struct MoveBar {
        Ref<ButtonBase> sell, cancel, confirm, purchase, flip, storage;
    };
    struct HeldState {
        int id;
        HudState state;
    };

    void bindElements();
    void updateState();
    void applyState();
    void applyLook(const HudLook& look);
    void hideWhatTutorialsForbid();
    void fadeIn();

    void onPlayerInfoUpdated(Event& event);
    void onCurrentFarmChanged();
    void onTutorialComplete();

    HudState _farmState = HudState::homeScreen;
    std::vector<HeldState> _heldStates; // The newest last.
    int _lastHoldId = 0;
    HudState _state = HudState::homeScreen;
    double _counterShift = 0;
    double _guestOffset = 0, _counterGuestOffset = 0;
    Point _noticePlace, _noticePlaceOverTitle;
    HoldCounter _fadeHolds;
    Motion _fade;

    Ref<SpriteBase> _topHud, _rightEdge, _bottomHud, _minimalHud, _moveHud;
    Ref<CurrencyBar> _coinBar, _zizazuviBar;
    Ref<LevelPotLeaf> _levelPotLeaf;
    Ref<LevelSpeechBubble> _levelSpeechBubble;
    Ref<StashButton> _stashButton;
    Ref<SliderButton> _sliderButton;
    Ref<GiftBoxButton> _giftBoxButton;
    Ref<CrossPromoButton> _crossPromoButton;
    Ref<EmeraldPotButton> _emeraldPotButton;
    Ref<CollectionButton> _collectionButton;
    Ref<KarmaWidget> _karmaWidget;
    Ref<CornerStoreButton> _cornerStoreButton;
    Ref<ButtonBase> _homeButton, _returnButton;
    Ref<SmartPhoneButton> _smartPhoneButton;
    Ref<VisitingPanel> _visitingPanel;
    MoveBar _moveBar;

    Ref<HudLink> _link;
    Ref<ButtonSlides> _slides;
    Ref<FloatingRewardManager> _floatingRewardManager;
    Ref<ScreenTransitionEffect> _screenTransitionEffect;
};

} // namespace zezuvuro
