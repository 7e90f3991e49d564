#include "tests/support/Monkey.h"

#include "base/Convert.h"
#include "base/Json.h"
#include "corvex/utils/Localization.h"
#include "stage/text/Keyboard.h"
#include "tests/support/Beginner.h"
#include "tests/support/differences.h"
#include "tests/support/luck.h"
#include "tests/support/OtherPlayer.h"
#include "tests/support/WorkerWorld.h"
#include "zezuvuro/core/backend/Backend.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/save/SavedParts.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/tutorial/TutorialManager.h"
#include "zezuvuro/data/serialization/dispensary/DispensaryInfo.h"
#include "zezuvuro/ui/dialog/story/CharacterOverlay.h"
#include "zezuvuro/ui/flow/openScreen.h"
#include "zezuvuro/ui/flow/ZeScreenManager.h"
#include "zezuvuro/ui/hud/Hud.h"

#include <gtest/gtest.h>
#include <iostream>
#include <sstream>

namespace zezuvuro {

namespace {

/// A failure that was caused earlier may show itself late, as when a request runs into its timeout.
constexpr int stepsUntilCalm = 100;
constexpr int maxBackKeys = 40;
constexpr std::size_t stepsToPrint = 15;
constexpr std::string_view remark = "  # on ";
constexpr const char* linesAboutConnections[] = {"The game shows the error", "No connection to", "The connection broke",
    "Error buying item from friend", "sellItemToNpc::Error", "Check Account Failed"};

/// What is drawn anew each day, or is fetched or begins to wait with the start.
const std::set<std::string_view> changedByStarts{"dailyRewardChain", "dailyRewardPosition", "deruvaDazeInfo",
    "friendActionsReset", "giftAlert", "gizmoCollectionTime", "jobStatusTime", "lastDailyRewardReceivedTime",
    "limitedTimeQuestInfo", "mysteryBox", "profileName", "randomSeed", "saleEndTime"};

/// What a start rolls, fetches or works out anew.
const std::set<std::string_view> renewedByStarts{"followingIds", "gizmoCollectionTime", "inputs", "lastWorkerId",
    "listRetrievalTime", "nextIntervalTime", "output", "profileName", "randomSeed", "saleEndTime"};

/// Without the waits that have ended: the next start ends them, too. And only lessons pause one.
std::string withoutWaits(const std::string& changes)
{
    std::istringstream lines(changes);
    std::string left;
    for (std::string line; std::getline(lines, line);)
        if (!line.ends_with(" became -1") && line.find("pauseTime") == line.npos)
            left += line + "\n";
    return left;
}

/// Ways from the map to screens that chance hardly ever finds. What is not there is left out.
const std::vector<std::vector<std::string>>& errands()
{
    static const std::vector<std::vector<std::string>> all{
        {"touch smartPhoneIcon", "touch redOrovButton", "touch friendCard/portrait", "touch footer/visitButton",
            "wait 4", "touch @growOp", "wait 3", "tend"},
        {"touch @growOp", "wait 3", "panel 0", "touch raccoon"},
        {"touch @growOp", "wait 3", "panel 3", "tend", "wait 2", "tap 400 800"},
        {"touch @growOp", "wait 3", "panel 3", "tend", "wait 2", "panel 4", "tend", "wait 2", "panel 5", "tend"},
        {"touch @nail_printer", "touch @nail_printer", "touch @nail_printer"},
        {"touch @slacker"},
        {"connection lost", "wait 90"},
    };
    return all;
}

/// What a finger at this place would touch.
bool canBeTouchedAt(const Ref<Stage>& stage, const DisplayObject& object, Point point)
{
    const Ref<DisplayObject> hit = stage->hitTest(point);
    if (!hit || hit == &object)
        return hit != nullptr;
    const auto* container = dynamic_cast<const Container*>(&object);
    return container && container->contains(*hit);
}

} // namespace

Monkey::Monkey(const Options& options)
    : _random(options.seed), _luck(fixLuck(_random, std::make_index_sequence<997>())), world(options.world)
{
    if (!options.logFile.empty())
        _log.open(options.logFile);
    world.device.window->closing.listen({_listener, [this] { _isClosed = true; }});
}

Monkey::~Monkey()
{
    if (!testing::Test::HasFailure() && std::uncaught_exceptions() == 0)
        return;
    std::cout << "The monkey's last steps:\n";
    for (std::size_t i = _steps.size() - std::min(_steps.size(), stepsToPrint); i < _steps.size(); ++i)
        std::cout << "    " << _steps[i] << "\n";
}

void Monkey::play(int steps)
{
    for (int i = 0; i < steps && !testing::Test::HasFailure(); ++i)
        doStep(chooseStep());
}

void Monkey::replay(const std::vector<std::string>& steps)
{
    for (const std::string& step : steps) {
        if (testing::Test::HasFailure())
            return;
        doStep(step);
    }
}

// Choosing

std::string Monkey::chooseStep()
{
    constexpr double keenness = 0.03, patience = 0.95;
    if (_errand.empty() && ZeScreenManager::isHomeMapBare() && random() < keenness)
        for (const std::string& step : oneOf(errands()))
            _errand.push_back(step);
    constexpr double restlessness = 0.25;
    if (_heldFinger && (!_errand.empty() || random() < restlessness)) // Buttons want a single finger.
        return concat({"0.02 release ", std::exchange(_heldFinger, 0)});
    if (_errand.empty())
        return chooseRandomStep();
    const std::string step = concat({"0.8 ", _errand.front()});
    _errand.pop_front();
    if (random() > patience)
        _errand.clear();
    return step;
}

std::string Monkey::chooseRandomStep()
{
    const double pause = random() < 0.4 ? 0.02 : random() < 0.6 ? 0.3 : 0.8;
    const auto spot = [this] {
        const Point point = chooseTarget();
        return concat({toInt32(point.x), " ", toInt32(point.y)});
    };
    const auto anywhere = [this] {
        return concat({random(0, world.stage()->stageWidth()), " ", random(0, world.stage()->stageHeight())});
    };
    const auto line = [&](std::initializer_list<TextPart> parts) { return concat({pause, " ", concat(parts)}); };

    if (!_isConnected && random() < 0.15)
        return line({"connection none"});
    if (world.stage()->keyboard() && world.stage()->keyboard()->focus() && random() < 0.5) {
        static const std::vector<std::string> texts = {"Anna", "x", " ", "0", "-5", "99999999999", "<b>", "Zoé", "%s",
            "a very long name that does not fit into any field of this game", "\"'\\", "Lazy Acres"};
        return random() < 0.7 ? line({"type ", oneOf(texts)}) : line({"key ", random() < 0.5 ? "enter" : "backspace"});
    }
    if (random() < 0.1 && TutorialManager::instance()->hasRunningTutorials())
        return line({"learn"});
    if (ZeScreenManager::isHomeMapBare() && random() < 0.1) {
        const Point place = choosePlaceOnMap();
        return line({"look ", toInt32(place.x), " ", toInt32(place.y)});
    }
    const double kind = random();
    if (kind < 0.72)
        return line({"tap ", spot()});
    if (kind < 0.74)
        return line({"hold ", spot()});
    if (kind < 0.76)
        return line({"tap ", anywhere()});
    if (kind < 0.84)
        return line({"drag ", spot(), " ", random() < 0.5 ? spot() : anywhere(), " ", random(20, 600)});
    if (kind < 0.88 && _heldFinger)
        return line({"move ", _heldFinger, " ", anywhere()});
    if (kind < 0.88) {
        _heldFinger = random(2, 3);
        return line({"press ", _heldFinger, " ", random() < 0.8 ? spot() : anywhere()});
    }
    if (kind < 0.89)
        return line({"pinch ", anywhere(), " ", random(20, 500), " ", random(20, 500)});
    if (kind < 0.90)
        return line({"wheel ", anywhere(), " ", random(-5, 5)});
    if (kind < 0.95)
        return ZeScreenManager::isHomeMapBare() && random() < 0.9 ? line({"tap ", spot()}) : line({"back"});
    if (kind < 0.96)
        return line({"type a"});
    return line({chooseDisturbance()});
}

std::string Monkey::chooseDisturbance()
{
    static const std::vector<std::string> sizes = {
        "800 1280", "1080 1920", "480 800", "1600 900", "600 600", "1440 2560"};
    static const std::vector<std::string> gifts = {"slacker 5", "slacker 14", "slacker 20", "slacker 21",
        "mysteryBox raccoon_sack", "mysteryBox letterReward", "gachaChest pirate_chest", "gachaChest shoebox",
        "decoration gnome", "decoration fountain", "gizmo nail_printer", "gizmo brochizmo", "card idea_lamp",
        "vehicle 3", "raccoonContraption 31", "currency coins", "mysterySeed mysterySeed"};
    const double seconds = std::pow(10, 1 + 4 * random()); // 10 seconds to a day.
    const double kind = random();
    if (kind < 0.40)
        return concat({"skip ", toInt32(seconds)});
    if (kind < 0.48)
        return concat({"resize ", oneOf(sizes)});
    if (kind < 0.60)
        return concat({"minimise ", random(0, 5)});
    if (kind < 0.66)
        return concat({"sleep ", toInt32(seconds)});
    if (kind < 0.71)
        return concat({"clock ", toInt32(random() < 0.5 ? seconds : -seconds)});
    if (kind < 0.81)
        return concat({"connection ", oneOf<std::string>({"lost", "replyLost", "silent"})});
    if (kind < 0.88)
        return concat({"meet ", random(1, 4)});
    if (kind < 0.96)
        return concat({"gift ", oneOf(gifts)});
    return concat({"kill ", toInt32(seconds)});
}

std::vector<Monkey::Thing> Monkey::thingsToTouch() const
{
    std::vector<Thing> things;
    const auto look = [&](const auto& self, const Ref<DisplayObject>& object, const std::string& path) -> void {
        if (!object->visible() || !object->touchable())
            return;
        static constexpr std::string_view prefix = "widget_";
        const std::string& name = object->name();
        const std::string ownPath = name.starts_with(prefix) ? concat({path, "/", name.substr(prefix.size())}) : path;
        if (object != world.stage() && object->hasListener(TouchEvent::touched))
            things.push_back({ownPath, object});
        if (const auto container = as<Container>(object))
            for (int i = 0; i < container->numChildren(); ++i)
                self(self, container->getChildAt(i), ownPath);
    };
    look(look, world.stage(), "");
    return things;
}

double Monkey::interestIn(const std::string& thing)
{
    const auto [found, isNew] = _habits.try_emplace(thing);
    Habit& habit = found->second;
    if (isNew)
        habit.taste = std::pow(10, 2 * random() - 1);
    const int seen = habit.touches ? _seenScreens[habit.leadsTo] : 0;
    return habit.taste / (1 + habit.touches) / (1 + seen * 0.2);
}

Point Monkey::chooseTarget()
{
    const Ref<Stage> stage = world.stage();
    const std::vector<Thing> things = thingsToTouch();
    std::map<std::string, int> numbers;
    for (const Thing& thing : things)
        ++numbers[thing.name];
    std::vector<double> weights;
    for (const Thing& thing : things)
        weights.push_back(interestIn(thing.name) / numbers[thing.name]);
    for (int attempt = 0; attempt < 60 && !things.empty(); ++attempt) {
        const std::size_t chosen = std::discrete_distribution<std::size_t>(weights.begin(), weights.end())(_random);
        const Rectangle area = things[chosen].object->getBounds(stage);
        const Point point{area.x + area.width * (0.2 + 0.6 * random()), area.y + area.height * (0.2 + 0.6 * random())};
        if (point.x < 0 || point.y < 0 || point.x >= stage->stageWidth() || point.y >= stage->stageHeight()
            || !canBeTouchedAt(stage, *things[chosen].object, point)) {
            weights[chosen] *= 0.1; // Most of those that are covered are so as a whole.
            continue;
        }
        _target = things[chosen].name;
        return point;
    }
    return {double(random(0, stage->stageWidth())), double(random(0, stage->stageHeight()))};
}

/// In the grid's own points. Half of the map is never on screen with the rest.
Point Monkey::choosePlaceOnMap()
{
    const Ref<HomeScreenIsometricGrid> grid = world.grid();
    std::vector<double> weights;
    std::vector<Point> places;
    for (const Thing& thing : thingsToTouch())
        if (grid->contains(*thing.object)) {
            weights.push_back(interestIn(thing.name));
            places.push_back(thing.object->getBounds(grid).center());
        }
    if (places.empty())
        return {};
    return places[std::discrete_distribution<std::size_t>(weights.begin(), weights.end())(_random)];
}

// Acting

void Monkey::doStep(const std::string& step)
{
    const auto nameOfTop = [] {
        const Ref<ScreenBase> top = topScreen();
        return top ? top->name() : "nothing";
    };
    const std::string screen = nameOfTop();
    _steps.push_back(concat({std::string_view(step).substr(0, step.find(remark)), remark, screen, _target}));
    if (_log)
        _log << _steps.back() << std::endl; // At once, since the next thing may be a crash.
    std::istringstream words(step.substr(0, step.find(remark)));
    double pause = 0;
    words >> pause;
    act(words);
    pass(pause);
    world.picture(concat({"step_", _steps.size()}));
    if (std::exchange(_isClosed, false))
        startAnew(0);

    ++_seenScreens[nameOfTop()];
    if (const std::string target = std::exchange(_target, {}); !target.empty()) {
        ++_habits[target].touches;
        _habits[target].leadsTo = nameOfTop();
    }
    checkSaveFlag();
    noteLayouts();
    _stepsSinceTrouble = _isConnected ? _stepsSinceTrouble + 1 : 0;
    if (_stepsSinceTrouble == stepsUntilCalm)
        world.log.allowNothing();
    checkState();
}

/// Forgets the log afterwards, which would fill the memory.
void Monkey::noteLayouts()
{
    constexpr std::string_view line = "Creating layout [";
    const std::string& log = world.log.text();
    for (std::size_t at = log.find(line); at != log.npos; at = log.find(line, at)) {
        at += line.size();
        _builtLayouts.insert(log.substr(at, log.find(']', at) - at));
    }
    world.log.clear();
    world.backend->forgetRequests();
}

/// On a slow device, which draws 20 pictures a second: that is more than twice as quick to play.
void Monkey::pass(double seconds)
{
    constexpr double frameMillis = 50, shortest = 1;
    for (double left = seconds * 1000; left > 0; left -= frameMillis) {
        world.device.manualClock->advance(std::max(std::min(left, frameMillis) - shortest, 0.0));
        world.device.run(shortest);
    }
}

void Monkey::act(std::istream& words)
{
    using Trouble = InProcessBackend::Trouble;
    std::string verb, text;
    words >> verb;
    const auto number = [&] {
        double value = 0;
        if (!(words >> value))
            throw Error("A number is missing behind \"", verb, "\".");
        return value;
    };
    const auto point = [&] {
        const double x = number();
        return Point{x, number()};
    };
    const auto isInRoom = [] { return as<GrowOpScreen>(topScreen()) != nullptr; };
    Player& hand = world.hand();

    if (verb == "tap") {
        hand.tap(point());
    } else if (verb == "look") {
        const Point place = point();
        if (HomeScreen::current() && world.scroller()->enabled) { // Lessons hold the map still.
            world.scroller()->stopScrolling();
            world.scroller()->centerOnPoint(place, world.grid(), false);
        }
    } else if (verb == "touch") {
        std::getline(words >> std::ws, text);
        touch(text);
    } else if (verb == "panel") {
        const int panel = toInt32(number());
        for (int swipes = 0; swipes < 5 && isInRoom() && world.focus() != panel; ++swipes)
            world.swipeTowards(panel);
    } else if (verb == "tend") {
        if (isInRoom() && world.tool() != TOOL_NONE)
            world.useTool();
    } else if (verb == "wait") {
        pass(number());
    } else if (verb == "hold") {
        constexpr double longPress = 1.4;
        hand.press(point());
        pass(longPress);
        hand.release();
    } else if (verb == "drag") {
        const Point from = point(), to = point();
        hand.drag(from, to, number());
    } else if (verb == "press") {
        const int finger = toInt32(number());
        hand.press(point(), finger);
    } else if (verb == "move") {
        const int finger = toInt32(number());
        hand.moveTo(point(), finger);
    } else if (verb == "release") {
        hand.release(toInt32(number()));
    } else if (verb == "pinch") {
        const Point middle = point();
        const double from = number();
        hand.pinch(middle, from, number());
    } else if (verb == "wheel") {
        const Point where = point();
        world.device.window->wheel.send({where.x, where.y, number()});
    } else if (verb == "type") {
        std::getline(words >> std::ws, text);
        hand.type(text);
    } else if (verb == "key") {
        words >> text;
        hand.pressKey(text == "enter" ? device::Key::enter : device::Key::backspace);
    } else if (verb == "back") {
        hand.pressKey(device::Key::back);
    } else if (verb == "learn") {
        bool hasLooked = false;
        Beginner(world).playUntil([&] { return std::exchange(hasLooked, true); });
    } else if (verb == "resize") {
        const int width = toInt32(number());
        world.device.openWindow(width, toInt32(number()));
    } else if (verb == "minimise") {
        world.device.window->setActive(false);
        world.pass(number());
        world.device.window->setActive(true);
    } else if (verb == "skip") {
        world.skip(number());
    } else if (verb == "sleep") {
        const double millis = number() * 1000;
        world.backend->nowMillis += millis;
        world.device.manualClock->advance(millis);
    } else if (verb == "clock") {
        device::ManualClock& clock = *world.device.manualClock;
        clock.setWallTime(clock.wallTime() + number() * 1000);
    } else if (verb == "connection") {
        words >> text;
        const Trouble trouble = text == "lost" ? Trouble::noConnection
            : text == "replyLost"              ? Trouble::replyLost
            : text == "silent"                 ? Trouble::silence
                                               : Trouble::none;
        _isConnected = trouble == Trouble::none;
        if (!_isConnected)
            for (const char* line : linesAboutConnections)
                world.log.allow(line);
        world.backend->setTrouble("", trouble);
    } else if (verb == "meet") {
        meet(toInt32(number()));
    } else if (verb == "gift") {
        std::string item;
        words >> text >> item;
        if (world.player() && !CoreEngine::startupInProgress())
            world.player()->addGiftItem(text, item, text == "currency" ? 500 : 1, {.source = "credit"});
    } else if (verb == "kill") {
        startAnew(number());
    } else {
        throw Error("There is no step \"", verb, "\".");
    }
}

/// An item by its layout id, or a tile of the map by its key behind an "@".
void Monkey::touch(const std::string& thing)
{
    if (!thing.starts_with('@')) {
        if (world.isShown(thing))
            world.hand().tap(world.pointOf(thing.c_str()));
        return;
    }
    if (!ZeScreenManager::isHomeMapBare() || !world.scroller()->enabled)
        return;
    if (const Ref<ZeIsometricTile> tile = world.grid()->getTileByKey(thing.substr(1)); tile && tile->visible())
        world.hand().tap(world.lookAt(tile));
}

void Monkey::meet(int neighbour)
{
    const Ref<PlayerInfo> player = world.player();
    if (!player || CoreEngine::startupInProgress())
        return;
    if (player->profileName.empty()) // From the next start on, they see each other.
        Backend::instance()->request("service/addProfileName", Value::record({{"profileName", "monkey"}}));
    OtherPlayer other(world.backend, concat({"neighbour", neighbour}), R"({"level": 12, "messagingPermission": 1})");
    other.save(concat({R"({"karmaInfo": {"contest": {"contestId": 0}}, "karma": )", 300 * neighbour, "}"}));
    for (const Ref<DispensarySlotInfo>& slot : player->dispensary()->slots())
        if (!slot->itemId().empty() && !slot->sold()) {
            Value sale = slot->batch();
            sale.set("type", "sale");
            sale.set("slot", int(&slot - player->dispensary()->slots().data()));
            other.buy(player->internalId(), sale);
            break;
        }
    other.sell("bread", neighbour, 10 * neighbour, true);
    other.ask("addFollower", {{"followingId", player->internalId()}});
    other.write(player->internalId(), "Hello! Do you have any planks to spare?", world.backend->nowMillis / 1000);
}

void Monkey::startAnew(double secondsAway)
{
    world.backend->setTrouble("", InProcessBackend::Trouble::none);
    _isConnected = true;
    world.kill(secondsAway);
}

// Checking

void Monkey::checkState()
{
    const Ref<PlayerInfo> player = world.player();
    if (!player || CoreEngine::startupInProgress())
        return;
    for (const double balance :
        {player->coins(), player->zizazuvi(), double(player->guano()), player->karma(), double(player->mysterySeeds())})
        EXPECT_GE(balance, 0);
    for (const auto& [id, places] : placesOfWorkers(*player)) {
        // One who leaves a building keeps the slot until there is a place on the map.
        const Ref<WorkerInfo> worker = player->getWorkerInfo(id);
        EXPECT_TRUE(places.find('+') == places.npos || (worker && worker->isOnTrial))
            << "Worker " << id << " is in " << places;
    }
}

/// A kill would undo what has changed since the last save without asking for the next one.
void Monkey::checkSaveFlag()
{
    for (const Value& save : world.backend->requests("service/saveUserData"))
        _savedRecord = parseJson(toText(save["userData"]));
    // A start leaves out what is over, such as cleared obstacles and old promotions.
    const bool hasStarted = _savedPlayer.lock() != world.player();
    _savedPlayer = world.player();
    if (CoreEngine::startupInProgress() || !_isConnected || hasStarted)
        _savedRecord = {};
    const bool isMoving = HomeScreen::current() && world.moveMode()->isActive(); // Nothing is decided yet.
    const Ref<SaveManager> saves = SaveManager::instance();
    if (_savedRecord.isNothing() || saves->isFlaggedForSave() || saves->isSaving() || isMoving)
        return;
    Value record = world.player()->serialize();
    SavedParts::save(record);
    EXPECT_EQ(withoutWaits(differences(_savedRecord, record, renewedByStarts)), "")
        << "This is not flagged for saving.";
}

void Monkey::checkFarm()
{
    if (testing::Test::HasFailure())
        return;
    for (const int finger : {2, 3})
        world.hand().release(finger);
    world.backend->setTrouble("", InProcessBackend::Trouble::none);
    _isConnected = true;
    goHome();
    if (testing::Test::HasFatalFailure())
        return;
    world.log.allowNothing();
    harvestSomething();
    goHome();

    world.player()->removeExpiredGifts(); // As a start does: the harvest has taken a month.
    const Value before = world.player()->serialize();
    world.restart();
    const Value after = world.player()->serialize();
    EXPECT_EQ(differences(before, after, changedByStarts), "") << "The next start has not brought back what was saved.";
    const std::map<int, std::string> places = placesOfWorkers(*world.player());
    for (const Value& worker : after["workers"].items())
        EXPECT_TRUE(places.contains(toInt(worker["id"])) || worker["state"] == Value(WorkerInfo::WS_PENDING_UPGRADE))
            << "The player cannot find worker " << toJson(worker);
}

void Monkey::goHome()
{
    const auto isHome = [this] {
        return !CoreEngine::startupInProgress() && ZeScreenManager::isHomeMapBare() && !CoreEngine::isVisiting()
            && !world.moveMode()->isActive();
    };
    const auto tapFirst = [this](std::initializer_list<const char*> buttons) {
        const auto* shown = std::ranges::find_if(buttons, [this](const char* button) { return world.isShown(button); });
        if (shown != buttons.end())
            world.tap(*shown);
        return shown != buttons.end();
    };
    world.pass(2);
    finishLessons();
    for (int presses = 0; !isHome(); ++presses) {
        ASSERT_LT(presses, maxBackKeys) << "The back key does not lead to the farm.\n" << world.describe();
        if (world.shown<CharacterOverlay>())
            finishLessons();
        else if (!(DialogUtil::instance()->isFatalDialogShowing() && tapFirst({"btnNo", "btnYes", "reconnectButton"}))
            && !tapFirst({"resultsOverlay/FFButton", "resultsOverlay/claimButton"})) // Karma has to be claimed.
            world.pressBack();
        world.pass(1);
    }
}

void Monkey::finishLessons()
{
    const auto hasLessons = [this] {
        return TutorialManager::instance()->hasRunningTutorials() || world.shown<CharacterOverlay>()
            || world.shown<TutorialHint>();
    };
    if (hasLessons())
        Beginner(world).playUntil([&] { return !hasLessons(); });
}

void Monkey::harvestSomething()
{
    constexpr int days = 30;
    int panel = 2; // Of the first pot.
    const auto enter = [&] {
        constexpr int maxAttempts = 5; // A reward or a message may come in between.
        for (int attempt = 0; attempt < maxAttempts && !as<GrowOpScreen>(topScreen()); ++attempt) {
            goHome();
            world.keepMitesAway();
            world.tapTile(world.tile("growOp"));
            world.pass(3);
            world.waitUntil([] { return !Hud::isScreenTransitionInProgress(); }); // Its files may come late.
            finishLessons();
        }
        world.goTo(panel);
    };
    world.player()->clearStash();
    enter();
    if (world.plot()->isEquipmentUpgrading()) { // Nothing can be planted there until then.
        world.skip(days * 86400.0);
        goHome();
        enter();
    }
    if (!world.plot()->hasPlant()) {
        world.tapPot();
        finishLessons(); // About what lies on the shelf.
        goHome();
        enter();
    }
    constexpr int maxSeeds = 3; // A lesson may take the first one out of the hand.
    for (int seed = 0; seed < maxSeeds && !world.plot()->hasPlant(); ++seed) {
        enter();
        world.sow(Localization::translate("giggle_mint")); // It may have changed the language.
    }
    panel = world.focus(); // The way to the seed may have led to the next pot.
    world.skip(days * 86400.0);
    goHome(); // What has happened meanwhile is told first.
    enter();
    const Ref<PlotInfo> plot = world.plot();
    if (plot->plantData()->isMysterySeed && !plot->mysterySeedRevealed()) {
        world.tapPot();
        world.pass(3);
        enter(); // A late order or a message may have come in between.
    }
    if (world.tool() == TOOL_HARVEST) {
        world.grabTool();
        world.sweep();
        world.hand().release();
        world.pass(4);
    } else {
        world.harvest();
    }
    EXPECT_FALSE(plot->hasPlant()) << "The plant cannot be harvested.\n" << world.describe();
}

} // namespace zezuvuro
