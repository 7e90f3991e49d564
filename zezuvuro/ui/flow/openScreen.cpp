#include "zezuvuro/ui/flow/openScreen.h"

#include "corvex/core/LayoutManager.h"
#include "corvex/ui/screen/ProxyScreen.h"
#include "corvex/ui/screen/ScreenLayer.h"
#include "zezuvuro/ui/flow/ScreenBlock.h"

namespace zezuvuro {

/// One call of openScreen().
struct ScreenHandle::Opening : Object {
    /// Returns false, or throws, if the screen must not be shown.
    bool fillScreen(const Ref<ScreenBase>& built)
    {
        block = nullptr;
        if (isOwnerGone()) {
            fail();
            return false;
        }
        try {
            fill.callOnce(*built);
        } catch (...) {
            fail();
            throw;
        }
        options.onFailed = {};
        return true;
    }

    /// The layout has arrived, and the screen is about to replace its placeholder.
    void onLoaded(const Ref<ScreenBase>& built)
    {
        bool isFilled = false;
        guard([&] { isFilled = fillScreen(built); });
        if (isFilled)
            screen = built;
        else
            dismiss();
    }

    void fail()
    {
        block = nullptr;
        fill = {};
        if (Callback<> onFailed = std::move(options.onFailed); !isOwnerGone())
            onFailed.callOnce();
    }

    void dismiss()
    {
        if (const Ref<ScreenBase> shown = screen.lock())
            ScreenManager::instance()->popScreen(shown->layerName(), shown);
    }

    bool isOwnerGone() const { return options.owner.wasSet() && (!options.owner || options.owner->isDisposed()); }

    Callback<void(ScreenBase&)> fill;
    OpenOptions options;
    WeakRef<ScreenBase> screen; // The placeholder, while the layout loads.
    Ref<Hold> block;
};

namespace {

void place(const Ref<ScreenBase>& screen, std::string_view layer, OpenOptions::Placement placement,
    const ScreenCallbacks& callbacks = {})
{
    const Ref<ScreenManager> screens = ScreenManager::instance();
    switch (placement) {
    case OpenOptions::push: return screens->pushScreen(layer, screen, callbacks);
    case OpenOptions::queue: return screens->queueScreen(layer, screen, callbacks);
    case OpenOptions::swap: return screens->swapScreen(layer, screen, callbacks);
    }
}

bool isBelowHud(std::string_view layer)
{
    return layer == SCREEN_LAYER_SCREENS || layer == SCREEN_LAYER_SCREENS_OVERLAY;
}

} // namespace

ScreenHandle openAnyScreen(
    const std::string& layout, std::string_view layer, Callback<void(ScreenBase&)> fill, OpenOptions options)
{
    using Opening = ScreenHandle::Opening;
    const auto opening = make<Opening>();
    const OpenOptions::Placement placement = options.placement;
    opening->fill = std::move(fill);
    opening->options = std::move(options);

    Ref<ScreenBase> screen;
    bool isWanted = false;
    try {
        screen = LayoutManager::instance()->createScreen(layout);
        if (!screen)
            throw Error("The layout \"", layout, "\" gives no screen.");
        screen->setLayerName(std::string(layer));
        opening->screen = screen;
        isWanted = as<ProxyScreen>(screen) || opening->fillScreen(screen);
    } catch (...) {
        if (screen)
            screen->dispose();
        opening->fail();
        throw;
    }

    if (!isWanted) {
        screen->dispose();
    } else if (as<ProxyScreen>(screen)) {
        // The placeholder's backdrop does not cover the HUD, where a second tap would open a second screen.
        if (isBelowHud(layer))
            opening->block = blockScreen();
        place(screen, layer, placement,
            {.onAvailable = method<&Opening::onLoaded>(opening), .onUnavailable = method<&Opening::fail>(opening)});
    } else {
        place(screen, layer, placement);
    }
    return ScreenHandle(opening);
}

bool ScreenHandle::isOpen() const
{
    const Ref<ScreenBase> shown = _opening ? _opening->screen.lock() : nullptr;
    return shown && isOnItsLayer(*shown);
}

Ref<ScreenBase> ScreenHandle::screen() const
{
    const Ref<ScreenBase> shown = isOpen() ? _opening->screen.lock() : nullptr;
    return as<ProxyScreen>(shown) ? nullptr : shown;
}

void ScreenHandle::dismiss() const
{
    if (_opening)
        _opening->dismiss();
}

bool isOnItsLayer(const ScreenBase& screen)
{
    const Ref<ScreenLayer> layer = ScreenManager::instance()->getLayer(screen.layerName());
    return layer && std::ranges::any_of(layer->screens(), [&](const auto& other) { return other == &screen; });
}

Ref<ScreenBase> topScreen()
{
    const Ref<ScreenManager> screens = ScreenManager::instance();
    const std::string layer = screens->getTopLayerName();
    const bool isAboveBlock =
        layer == ScreenManager::SCREEN_LAYER_BLOCKER || layer == ScreenManager::SCREEN_LAYER_SYSTEM;
    return isAboveBlock || !isScreenBlocked() ? screens->getCurrentScreen(layer) : nullptr;
}

} // namespace zezuvuro
