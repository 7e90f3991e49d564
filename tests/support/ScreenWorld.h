#pragma once

#include "corvex/core/ScreenManager.h"
#include "stage/Stage.h"
#include "tests/support/GameLog.h"
#include "tests/support/HeadlessGame.h"
#include "tests/support/InProcessBackend.h"
#include "tests/support/ScreenCheck.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"

#include <optional>

namespace zezuvuro {

/// Where the play-through keeps a farm: {"savedMillis", "record"}.
std::string playedFarmFile(std::string_view name);

/// The real game on its home map, for tests of screens and for stories: real content, HUD and backend services, and a
/// clock that only the test moves. Loading takes no game time, so every run is the same.
///
///     ScreenWorld world("level 5\ngive stash giggle_mint 3");
///     world.open<StashScreen>();
///     world.tap("giggle_mint/btnTrash");
///     EXPECT_EQ(world.text("amount"), "3");
///     world.picture("stash_trash");
///
/// The test fails on every error line, uncaught failure or fatal dialog that `log.allow()` has not announced, and on
/// all that ScreenCheck finds while time passes. Its faults are error lines too.
class ScreenWorld {
public:
    struct Options {
        std::string farm; ///< A FarmScript, played on a new player's record.
        /// Or a farm that a bot has played: "level5", "level10", "level15" or "level20" of tests/support/farms.
        std::string playedFarm;
        int width = 800; ///< Of the window, in pixels.
        int height = 1280;
        bool hasTutorials = false;  ///< Else the backend lists none.
        bool hasGreetings = false;  ///< Terms, news and daily reward. They also come with the tutorials.
        bool canDraw = false;       ///< For tests of pixels. PICTURES and FILMS switch it on for all.
        Ref<device::Window> window; ///< In place of the usual one, for benchmarks.
        std::string environment = "prod";
        std::string deviceId = "player-1";
        Ref<InProcessBackend> backend; ///< One that other players have used; else a new one.
        /// Runs before each start: for scripted device services, properties and amended replies.
        std::function<void(ScreenWorld&)> beforeStart;
    };

    explicit ScreenWorld(std::string farm = "") : ScreenWorld(Options{.farm = std::move(farm)}) {}
    explicit ScreenWorld(Options options);
    ~ScreenWorld();

    /// The own record. It is another object after a restart.
    Ref<PlayerInfo> player() const;

    // Screens
    /// Calls T::open() and waits until a new T has come in.
    template <class T, class... Args> Ref<T> open(Args&&... args)
    {
        const Ref<T> before = shown<T>();
        T::open(std::forward<Args>(args)...);
        waitUntil([&] { return shown<T>() && shown<T>() != before; });
        return waitFor<T>();
    }
    /// Waits until an object of this class is shown and has had time to come in.
    template <class T> Ref<T> waitFor()
    {
        waitUntil([&] { return shown<T>() != nullptr; });
        pass(settleSeconds);
        return shown<T>();
    }
    /// The topmost visible object of this class, or null. It may be covered by others.
    template <class T> Ref<T> shown() const
    {
        const std::vector<Ref<T>> all = allShown<T>();
        return all.empty() ? nullptr : all.back();
    }
    /// From the bottom of the picture to its top.
    template <class T> std::vector<Ref<T>> allShown() const
    {
        std::vector<Ref<T>> all;
        forEachShown(stage(), [&](const Ref<DisplayObject>& object) {
            if (Ref<T> typed = as<T>(object))
                all.push_back(typed);
        });
        return all;
    }

    // Items. A path is a layout id, or several with slashes; ids in between may be left out: "row2/btnSell".
    /// The topmost visible item. Throws when there is none.
    template <class T = DisplayObject> Ref<T> find(std::string_view path) const
    {
        if (Ref<T> typed = as<T>(requireShown(path)))
            return typed;
        throw Error("\"", path, "\" is of another class.");
    }
    bool isShown(std::string_view path) const { return findShown(path) != nullptr; }
    /// The visible text of an item; several texts in it are joined with blanks.
    std::string text(std::string_view path) const;
    /// Whether any visible text contains this.
    bool showsText(std::string_view part) const;
    /// The topmost visible field with exactly this text, to tap it. Throws when there is none.
    Ref<DisplayObject> withText(std::string_view text) const;
    /// The screens of all layers with their visible texts, for failure messages.
    std::string describe() const;

    // Touches are real ones at the item's place: what is covered or locked does not answer.
    using Spot = Player::Spot;
    /// Afterwards `settleSeconds` pass, in which a dialog leaves and the next one comes in.
    void tap(const Spot& spot);
    void drag(const Spot& from, const Spot& to, double seconds = 0.2);
    void pressBack();
    /// For single steps without a pause after them: hand().tap(world.pointOf("btnYes")), press, pinch, type.
    Player& hand() { return *_hand; }
    Point pointOf(const Spot& spot) const;

    // Time
    static constexpr double settleSeconds = 0.7;
    /// Frame by frame.
    void pass(double seconds);
    /// Moves the game clock at once, as for a growing plant; then a few frames pass.
    void skip(double seconds);
    /// Throws after `maxSeconds` of game time, and says what was on screen.
    void waitUntil(const std::function<bool()>& isSo, double maxSeconds = 20);

    /// Lets the game save, and then starts it again as a new process would.
    void restart(double secondsAway = 0);
    /// The same without the save: the game finds what the backend has.
    void kill(double secondsAway = 0);

    /// Runs ScreenCheck on something that is at rest, without letting time pass.
    void checkScreen(const Ref<DisplayObject>& root);
    /// Writes NAME.png when the tests run with PICTURES=folder.
    void picture(std::string_view name);
    /// The same for strips of pictures, when the tests run with FILMS=folder: see Player::film().
    void film(std::string name, const Film::Options& options = {}) { _hand->film(std::move(name), options); }
    Ref<Stage> stage() const { return _hand->stage; }

    GameLog log;
    device::TestDevice device;
    const Ref<InProcessBackend> backend;

private:
    void start(const Value& farm = {});
    void stop();
    void logFaults(const Ref<DisplayObject>& root);
    void onFrame(double seconds);
    Ref<DisplayObject> findShown(std::string_view path) const;
    Ref<DisplayObject> requireShown(std::string_view path) const;

    const Options _options;
    std::unique_ptr<corvex::Runtime> _runtime;
    std::optional<Player> _hand;
    Ref<Object> _frameListener;
    ScreenCheck _check;
    double _secondsSinceCheck = 0;
};

} // namespace zezuvuro
