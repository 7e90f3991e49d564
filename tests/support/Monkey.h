#pragma once

#include "base/Random.h"
#include "tests/support/RoomWorld.h"

#include <deque>
#include <fstream>
#include <random>
#include <set>

namespace zezuvuro {

/// Plays the whole game at random: taps, drags, second fingers, typing, the back key, resizing, minimising, jumps of
/// the clock, lost connections and kills. It prefers what can be touched, and of that what it has seldom touched
/// before. Now and then it goes on an errand, to what chance hardly ever finds.
///
/// The test fails on all that ScreenWorld finds, on a negative balance, on a worker who is in two places, and on a
/// change that is not flagged for saving. Fatal dialogs are allowed only after the monkey has disturbed the connection.
///
///     Monkey monkey({.world = {.farm = "level 5"}, .seed = 7});
///     monkey.play(500);
///     monkey.checkFarm();
///
/// The same seed plays the same steps. Each is a line of text like "0.3 tap 400 300": the seconds that pass after it,
/// and what it does. tools/monkey plays for long, and shortens what has failed. With PICTURES=folder, each step leaves
/// a picture.
class Monkey {
public:
    struct Options {
        ScreenWorld::Options world;
        unsigned seed = 1;
        /// Gets each step before it is done, so that it survives a crash. Optional.
        std::string logFile = {};
    };
    explicit Monkey(const Options& options);
    /// Prints the last steps if the test has failed.
    ~Monkey();

    /// Both stop at the first failure of the running test.
    void play(int steps);
    void replay(const std::vector<std::string>& steps);
    /// Expects what has to work whatever happened before: a Beginner can finish the lessons, the back key leads to the
    /// farm, a plant can be harvested, and the game saves.
    void checkFarm();

    const std::vector<std::string>& steps() const { return _steps; }
    /// Screens that were on top after a step, with the number of such steps.
    const std::map<std::string, int>& seenScreens() const { return _seenScreens; }
    /// All that the game has built so far, whether or not it was still there after the step.
    const std::set<std::string>& builtLayouts() const { return _builtLayouts; }

private:
    // The luck decides the first start, too.
    std::mt19937 _random;
    std::unique_ptr<FixedRandom<PlainRandom>> _luck;

public:
    RoomWorld world;

private:
    struct Thing {
        std::string name;
        Ref<DisplayObject> object;
    };

    /// What touching a thing has led to so far.
    struct Habit {
        double taste = 1; ///< So that each seed plays another game.
        int touches = 0;
        std::string leadsTo; ///< The screen that was on top after the last touch.
    };

    std::string chooseStep();
    std::string chooseRandomStep();
    std::string chooseDisturbance();
    Point chooseTarget();
    Point choosePlaceOnMap();
    double interestIn(const std::string& thing);
    std::vector<Thing> thingsToTouch() const;
    void doStep(const std::string& step);
    void act(std::istream& words);
    void touch(const std::string& thing);
    void pass(double seconds);
    /// Somebody else plays for a moment: buys what is on sale here, offers something, follows and writes.
    void meet(int neighbour);
    void startAnew(double secondsAway);
    void noteLayouts();
    void checkState();
    void checkSaveFlag();
    void goHome();
    void finishLessons();
    void harvestSomething();

    double random() { return std::uniform_real_distribution<>()(_random); }
    int random(int from, int to) { return std::uniform_int_distribution<>(from, to)(_random); }
    template <class T> const T& oneOf(const std::vector<T>& all)
    {
        return all[std::size_t(random(0, int(all.size()) - 1))];
    }

    std::ofstream _log;
    std::vector<std::string> _steps;
    std::map<std::string, Habit> _habits;
    std::string _target;             // Of the step that is being chosen.
    std::deque<std::string> _errand; // The steps that are left of it.
    int _heldFinger = 0;             // A second one. 0 for none.
    std::map<std::string, int> _seenScreens;
    std::set<std::string> _builtLayouts;
    Value _savedRecord; // As the last save has sent it.
    WeakRef<PlayerInfo> _savedPlayer;
    bool _isConnected = true;
    int _stepsSinceTrouble = 1000;
    bool _isClosed = false; // The player has left the game.
    Ref<Object> _listener = make<Object>();
};

} // namespace zezuvuro
