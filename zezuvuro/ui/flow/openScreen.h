#pragma once

#include "corvex/ui/screen/ScreenBase.h"
#include "zezuvuro/core/dialogs/ScreenLayers.h"

#include <typeinfo>

namespace zezuvuro {

using namespace corvex;

struct OpenOptions {
    enum Placement {
        push,  ///< Over the layer's current screen, which comes back afterwards.
        queue, ///< Under all screens of the layer: it shows when they are gone.
        swap,  ///< In place of the layer's current screen.
    };

    Placement placement = push;
    /// If the owner is disposed while the layout loads, the screen does not open. Required when `fill` captures `this`.
    WeakRef<Object> owner = {};
    /// Called instead of a completed `fill` when the screen does not open: loading, building or filling failed, or the
    /// screen was dismissed while it loaded. Not called when the owner is gone.
    Callback<> onFailed = {};
};

/// Refers to a screen that openScreen() opened, without keeping it alive. A default-constructed handle is not open.
class ScreenHandle {
public:
    struct Opening;

    ScreenHandle() = default;
    explicit ScreenHandle(Ref<Opening> opening) : _opening(std::move(opening)) {}

    /// True from openScreen() until the screen is dismissed, so also while its layout loads.
    bool isOpen() const;
    /// Null while the layout loads, and after the screen was dismissed.
    template <class T = ScreenBase> Ref<T> get() const { return as<T>(screen()); }
    /// Takes the screen away without an answer, or cancels its opening.
    void dismiss() const;

private:
    Ref<ScreenBase> screen() const;

    Ref<Opening> _opening;
};

/// The untyped part of openScreen().
ScreenHandle openAnyScreen(
    const std::string& layout, std::string_view layer, Callback<void(ScreenBase&)> fill, OpenOptions options);

/// Builds the screen of a layout, lets `fill` set it up, and puts it on a layer.
///
///     openScreen<TrashItemDialog>("trashItemDialog", SCREEN_LAYER_CONFIRMATION,
///         [request](TrashItemDialog& dialog) { dialog.show(request); });
///
/// `fill` runs at once if the layout is loaded, otherwise later, so it captures by value. It may capture holds: they
/// end with it if the screen never opens. It runs before the screen is on its layer. A failure goes to
/// `options.onFailed` and is reported as well.
template <class T, class Fill>
ScreenHandle openScreen(const std::string& layout, std::string_view layer, Fill fill, OpenOptions options = {})
{
    auto fillTyped = [layout, fill = std::move(fill)](ScreenBase& screen) mutable {
        T* typed = dynamic_cast<T*>(&screen);
        if (!typed)
            throw Error("The root of the layout \"", layout, "\" is no ", typeName(typeid(T)), ".");
        fill(*typed);
    };
    return openAnyScreen(layout, layer, unowned(std::move(fillTyped)), std::move(options));
}

/// For a screen that needs no arguments.
template <class T> ScreenHandle openScreen(const std::string& layout, std::string_view layer)
{
    return openScreen<T>(layout, layer, [](T&) {});
}

/// True while the screen is in its layer's stack, covered or not.
bool isOnItsLayer(const ScreenBase& screen);
/// The screen that the player is dealing with. Null during a screen block, and while the top screen leaves.
Ref<ScreenBase> topScreen();

} // namespace zezuvuro
