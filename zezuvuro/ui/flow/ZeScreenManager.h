#pragma once

#include "corvex/core/ScreenManager.h"

#include <map>
#include <optional>

namespace zezuvuro {

using namespace corvex;

/// A screen of the game layer that is built once and then shown again and again. When it is complete, after init() and
/// after rebuild(), it has the cover lifted: Hud::finishScreenTransition().
class GameScreen : public ScreenBase {
public:
    /// Before it is shown again: another farm may be on screen by now.
    virtual void rebuild() = 0;

protected:
    /// Whether it has been free and untouched for a moment. To be called once in each frame.
    bool isAtRest(bool isFree, double millis);

private:
    double _restMillis = 0;
};

/// Opens the game's main screens, the home map and the grow room, and keeps them in between.
///
/// They change under the HUD's cover. Of the screens that are asked for while it closes, the last one comes; one that
/// is asked for later waits until the cover has gone.
class ZeScreenManager : public Object {
public:
    static constexpr Life life = Life::untilAnyRestart;
    static Ref<ZeScreenManager> instance() { return Runtime::current().service<ZeScreenManager>(); }

    // Layouts. Their root items have the same ids, by which the screens are known.
    static constexpr const char* HOME_SCREEN = "homeScreen";
    static constexpr const char* GROW_OP_SCREEN = "shackScreen";
    static constexpr const char* DISPENSARY_SCREEN = "dispensaryScreen";
    static constexpr const char* DERUVA_DAZE_SCREEN = "deruvaDazeScreen";
    static bool isScreen(const Ref<ScreenBase>& screen, std::string_view layout);

    enum class Transition { covered, suppressed };
    /// "CURRENT_FARM_CHANGED" is dispatched when it is there, unless the transition is suppressed.
    void openHomeScreen(Transition transition = Transition::covered);
    /// Both are called under the cover: the second before the screen is shown, the first after it.
    void openGrowOpScreen(Callback<> onTransitionOutComplete = {}, Callback<> onCachedScreenCreated = {})
    {
        openGrowOpScreenAfter({}, std::move(onTransitionOutComplete), std::move(onCachedScreenCreated));
    }
    /// Closes the cover at once, and opens the screen when `preparation` calls its argument.
    using Preparation = Callback<void(Callback<> onReady)>;
    void openGrowOpScreenAfter(
        Preparation preparation, Callback<> onTransitionOutComplete = {}, Callback<> onCachedScreenCreated = {});

    /// On its layer, whatever lies above it.
    static bool isHomeScreenOpen();
    /// Open, with no screen or dialog over it, and not about to change. What a tutorial shows does not count.
    static bool isHomeMapBare();
    /// The same, but a character may be speaking over the map. The back key then still belongs to the map.
    static bool isHomeMapBareButForSpeech();
    /// Whose farm the home map showed last; empty for the own one.
    const std::string& visitingFriendFarmId() const { return _visitingFriendFarmId; }
    /// "dispensary", "growOp", "farm" or "other".
    static std::string_view getAnalyticsSourceForCurrentScreen();

    /// Keeps the pictures and fonts loaded that most layouts share. They have to be there.
    void holdCommonAssets();

protected:
    void onConstruct() override;
    void onDispose() override;

private:
    struct Opening {
        std::string layout;
        Callback<> onCreated = {};
        Callback<> onShown = {};
        Preparation preparation = {};
    };

    void openUnderCover(Opening opening);
    void closeCover();
    void onCovered();
    void open(const Opening& opening);
    Ref<GameScreen> prepareScreen(const std::string& layout);
    void show(const Ref<GameScreen>& screen);
    void fail(std::string_view reason);
    void onHomeScreenShown();

    std::optional<Opening> _waiting;
    std::map<std::string, Ref<GameScreen>> _cachedScreens;
    std::string _visitingFriendFarmId;
    Ref<DisplayObject> _commonAssets;
};

} // namespace zezuvuro
