#pragma once

#include "corvex/core/ScreenManager.h"

namespace zezuvuro {

using namespace corvex;

/// A screen of the game layer that is built once and then shown again and again.
class GameScreen : public ScreenBase {
public:
    /// Before it is shown again: another farm may be on screen by now.
    virtual void rebuild() = 0;
};

/// Opens the game's main screens, the home map and the grow room, and keeps them in between.
class ZeScreenManager : public Object {
public:
    static constexpr Life life = Life::untilAnyRestart;
    static Ref<ZeScreenManager> instance() { return Runtime::current().service<ZeScreenManager>(); }

    /// Its layout has to be loaded. "CURRENT_FARM_CHANGED" tells that it is there, except at the start, which opens it
    /// quietly.
    void openHomeScreen(bool isQuiet = false);

    /// Keeps the pictures and fonts loaded that most layouts share. They have to be there.
    void holdCommonAssets();

protected:
    void onDispose() override;

private:
    Ref<GameScreen> _homeScreen;
    Ref<DisplayObject> _commonAssets;
};

} // namespace zezuvuro
