#pragma once

#include "base/Hold.h"
#include "corvex/ui/dialog/DialogBase.h"
#include "corvex/ui/widget/ButtonBase.h"
#include "zezuvuro/ui/flow/openScreen.h"

namespace zezuvuro {

using namespace corvex;

/// What all dialogs and screens of the game share. Derive from Dialog, GenericDialog or FullScreen, or from
/// `KitScreen<ScreenBase>` for an overlay that is none of them.
///
/// A screen answers once: as soon as it is dismissed, the handlers given to onTap() and onBackKey() no longer run,
/// although the screen is still seen during its exit.
template <class Base> class KitScreen : public Base {
public:
    /// True from when it is put on its layer until it is dismissed, covered or not.
    bool isOpen() const { return isOnItsLayer(*this); }
    /// True if no other screen, dialog or screen block lies over it. The HUD and the effects do not count.
    bool isOnTop() const { return topScreen() == this; }
    /// Takes this screen off its layer, wherever it is in the stack, and disposes it after its exit. Calls no callback.
    void dismiss();

    /// Taps the button with this layout id or path.
    void simulateTap(std::string_view targetId) override;
    void onRevealed() override;

protected:
    void onDispose() override;

    /// Runs `handler` when the button with this layout id or path is tapped. Throws if the layout has no such button.
    template <class Button = ButtonBase> Ref<Button> onTap(std::string_view id, WeakCallback<> handler)
    {
        const Ref<Button> button = this->template requireLayoutItem<Button>(id);
        onTap(*button, std::move(handler));
        return button;
    }
    void onTap(ButtonBase& button, WeakCallback<> handler);

    /// Called if this was the top screen when the back key was pressed. Replaces the screen's earlier handler.
    void onBackKey(WeakCallback<> handler);
    void ignoreBackKey() { _backKeyHandler = {}; }

    /// Calls `callback`, which may be empty, and then dismisses the screen, also if the callback throws. Does nothing
    /// if the screen has answered already. A dialog that the callback opens on the same layer stays.
    void answer(Callback<> callback);
    /// False once the screen is dismissed, and during the callback of answer().
    bool canAnswer() const { return !_isAnswering && isOpen(); }

    /// Lets tutorials point at an item by this name. Dialogs share names such as "closeButton", so the screen takes its
    /// names back whenever it comes to the top.
    void nameForTutorials(std::string_view name, const Ref<Object>& item);

private:
    struct TutorialName {
        std::string name;
        WeakRef<Object> item;
        Ref<Hold> hold;
    };

    void onBackPressed();

    WeakCallback<> _backKeyHandler;
    bool _isAnswering = false;
    std::vector<TutorialName> _tutorialNames;
};

extern template class KitScreen<ScreenBase>;
extern template class KitScreen<DialogBase>;

/// onTap() for panels, rows and other parts of a screen: `onTap(*this, "buyButton", method<&Row::buy>(this))`.
template <class Button = ButtonBase> Ref<Button> onTap(SpriteBase& parent, std::string_view id, EventListener handler)
{
    const Ref<Button> button = parent.requireLayoutItem<Button>(id);
    button->listen(ButtonBase::triggered, std::move(handler));
    return button;
}

} // namespace zezuvuro
