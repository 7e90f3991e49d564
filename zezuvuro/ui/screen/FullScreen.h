#pragma once

#include "base/Hold.h"
#include "zezuvuro/ui/flow/KitScreen.h"
#include "zezuvuro/ui/hud/HudState.h"

namespace zezuvuro {

/// The base of screens that cover the farm: storage, job board, store. It holds its HUD state from the end of its entry
/// to the end of its exit. While it comes and goes, the HUD is hidden.
///
/// There are two ways out. The player asks with the optional item "closeButton" or the back key, which only the top
/// screen answers: requestClose(). Code closes it after a decision, also from the callback of a dialog that still lies
/// over it: dismiss().
class FullScreen : public KitScreen<ScreenBase> {
public:
    /// Without a state, the HUD stays as it is.
    explicit FullScreen(std::optional<HudState> hudState = HudState::hidden) : _hudState(hudState) {}

    void init() override;
    void onPushed() override;
    void onStartIn(const Ref<Container>& newParent) override;
    void onInComplete() override;
    void onStartOut() override;
    void onOutComplete(Then then) override;

    /// Runs onCloseClick() if the screen is on top.
    void requestClose();

protected:
    void onDispose() override;
    /// Dismisses the screen. An override may close a panel of its own instead.
    virtual void onCloseClick() { dismiss(); }
    /// For a button that lies deeper in the layout, such as "header.closeButton". Call it after FullScreen::init().
    void bindCloseButton(std::string_view path);
    /// Hides the HUD until the entry or the exit has ended.
    void hideHud();

    Ref<ButtonBase> _closeButton;

private:
    std::optional<HudState> _hudState;
    Ref<Hold> _hudHold;
    Ref<Hold> _hiddenHud;
    Ref<Hold> _entryLock; // The HUD lies above the entering screen: a second tap there would open another.
};

} // namespace zezuvuro
