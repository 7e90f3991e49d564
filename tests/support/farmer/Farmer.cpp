/*
 * Plays the game by walking a table of skills in order of precedence: the first skill that finds
 * something to do ends the step, and the next step starts again from the top. Screens and lessons
 * that lie over the farm are answered before a skill is tried. When a step finds nothing,
 * playUntil() skips the clock and looks again. An error thrown in a skill counts as an
 * interruption unless that skill keeps failing with nothing in its way. The remaining methods are
 * the ways to the map, the room, a panel or a list item that the skills share.
 */
#include "tests/support/farmer/Farmer.h"

#include "corvex/ui/widget/ScrollingContainer.h"
#include "zezuvuro/core/tutorial/TutorialManager.h"
#include "zezuvuro/ui/dialog/gachaChest/GachaChestBaseInfoDialog.h"
#include "zezuvuro/ui/dialog/story/CharacterOverlay.h"
#include "zezuvuro/ui/dialog/upgrade/UpgradeDialog.h"
#include "zezuvuro/ui/hud/Hud.h"
#include "zezuvuro/ui/screen/growOpScreen/planting/PlantingPanel.h"
#include "zezuvuro/ui/screen/karmaScreen/KarmaScreen.h"
#include "zezuvuro/ui/screen/workers/population/PopulationGrowthScreen.h"

namespace zezuvuro {

namespace {

// For waiting without a break: a step that does something sets the count back to zero.
constexpr double maxSecondsOfWaiting = 24 * 60 * 60;
constexpr double longestPauseOfALesson = 3;
// Steps that did something but left level, experience, coins and stash as they were. The 151st in
// a row throws.
constexpr int maxStepsWithoutChange = 150;

/// They look in all the time at first, and less often later.
double secondsToTheNextLook(int level)
{
    // At level 4 this gives 5 seconds, at level 9 it gives 15, and from level 10 on 30. With 30,
    // it takes 2881 empty looks in a row to pass the limit of a day.
    return level < 5 ? 5 : level < 10 ? 15 : 30;
}

} // namespace

// What comes first.
const Farmer::Skill Farmer::skills[] = {
    {"finish a quest", &Farmer::finishQuest},
    {"claim an achievement", &Farmer::claimAchievement},
    {"claim a gift", &Farmer::claimGift},
    {"open a chest", &Farmer::openFreeChest},
    {"improve a card", &Farmer::improveCards},
    {"collect a delivery", &Farmer::collectDelivery},
    {"deliver an order", &Farmer::deliverOrder},
    {"collect goods", &Farmer::collectGoods},
    {"place a worker", &Farmer::placeVisitor}, // While the building rests.
    {"employ a slacker", &Farmer::employSlacker},
    {"resupply", &Farmer::resupply},
    {"produce", &Farmer::startProduction},
    {"send the raccoon", &Farmer::sendRaccoon},
    {"serve a visitor", &Farmer::serveVisitor},
    {"send a visitor away", &Farmer::dismissVisitor},
    {"serve Dezo", &Farmer::serveDezo},
    {"look after slackers and gizmos", &Farmer::attendProducers},
    {"trade", &Farmer::tradeInShop},
    {"make room", &Farmer::makeRoom},
    {"harvest", &Farmer::harvest},
    {"build", &Farmer::build},
    {"hurry the builder", &Farmer::hurryBuilder},
    {"plant a mystery seed", &Farmer::plantMysterySeed},
    {"plant", &Farmer::plant},
    {"tend plants", &Farmer::tendPlants},
    {"feed the raccoon", &Farmer::feedRaccoonBehindDoor},
    {"work for a quest", &Farmer::workForQuests},
    {"trash an order", &Farmer::trashOrder},
    {"unlock land", &Farmer::unlockLand},
    {"clear land", &Farmer::clearLand},
    {"look at a plant", &Farmer::lookAtPlant},
    {"look around", &Farmer::lookAround},
};

Farmer::Farmer(RoomWorld& world) : _world(world), _beginner(world) {}

void Farmer::playUntil(const std::function<bool()>& isDone)
{
    // The first lessons leave nothing else to do.
    _beginner.playUntil([&] { return isDone() || TutorialManager::instance()->isTutorialComplete("startTutorial"); });
    // A step counts as progress if one of these four differs from the step before, whether it rose
    // or fell.
    const auto farm = [this] {
        return std::tuple(player()->level(), player()->experience(), player()->coins(), player()->getNumItemsInStash());
    };
    auto lastFarm = farm();
    double secondsWaited = 0;
    for (int idleSteps = 0; !isDone();) {
        const std::string_view done = doSomething();
        if (done.empty()) {
            const double seconds = secondsToTheNextLook(player()->level());
            _world.skip(seconds);
            secondsWaited += seconds;
        } else {
            secondsWaited = 0;
        }
        // An empty step clears the count too, since waiting is limited by secondsWaited and is no
        // sign of going in circles.
        idleSteps = done.empty() || farm() != lastFarm ? 0 : idleSteps + 1;
        lastFarm = farm();
        if (afterStep)
            afterStep(done);
        // The two limits cannot be passed together, since each kind of step sets the other's count
        // to zero. That is why secondsWaited alone picks the message.
        if (secondsWaited > maxSecondsOfWaiting || idleSteps > maxStepsWithoutChange)
            throw Error(secondsWaited > 0 ? "There is nothing to do on the farm." : "The farmer goes round in circles.",
                "\n", _world.describe(), _world.log.tail());
    }
}

std::string_view Farmer::doSomething()
{
    if (answerScreens() || listenToLesson())
        return "answer";
    for (const auto& [name, use] : skills) {
        try {
            if ((this->*use)()) {
                // Only success of the same skill clears its failure. Other skills that work in
                // between leave it noted, so a second undisturbed failure is still thrown on.
                if (_lastFailure == name)
                    _lastFailure = {};
                return name;
            }
        } catch (const Error& error) {
            if (onInterruption)
                onInterruption(name, error);
            const bool hasRoomMoved = _world.room() && !_world.panel();
            // A lesson, a screen on top, or a room without a panel explains the error, so such a
            // failure is not held against the skill.
            const bool isUndisturbed = !isLessonUnderWay() && isFree() && !hasRoomMoved;
            // The exchange notes this skill and yields the one noted before. The first undisturbed
            // failure is thus forgiven, and the second is thrown on. Since && stops early, a
            // disturbed failure never reaches the note.
            if (isUndisturbed && std::exchange(_lastFailure, name) == name)
                throw;
            _world.pass(ScreenWorld::settleSeconds); // It may be leaving already.
            return "be interrupted"; // A lesson, a message or a new level has come in the middle, or the wait was over.
        }
    }
    return "";
}

bool Farmer::isTimeFor(std::string_view errand, double secondsBetweenTries)
{
    // An errand that was never tried starts at 0. With a pause of 300, one tried at second 1000 is
    // refused at 1299 and allowed at 1300.
    double& lastTry = _lastTries[std::string(errand)];
    const double now = _world.backend->nowMillis / 1000;
    if (now - lastTry < secondsBetweenTries)
        return false;
    // Noted before the errand begins, so one that fails has to wait as well. A refused call does
    // not prolong the pause.
    lastTry = now;
    return true;
}

// Ways through the game

bool Farmer::answerScreens()
{
    // The map stays the top screen in move mode, so isFree() further down would report that there
    // is nothing to answer.
    if (isFree() && HomeScreen::current() && _world.moveMode()->isActive()) { // A reward that needs a place.
        confirmPlace();
        return true;
    }
    if (as<UpgradeDialog>(topScreen()) && !isLessonUnderWay()) { // Somebody offers more room. They build by themselves.
        _world.pressBack();
        return true;
    }
    if (as<GachaChestBaseInfoDialog>(topScreen()) || as<KarmaScreen>(topScreen()))
        for (const char* button : {"claimButton", "FFButton"}) // The second leads on through the results of a contest.
            if (_world.isShown(button)) {
                _world.tap(button);
                return true;
            }
    if (as<PopulationGrowthScreen>(topScreen()) && !_world.isShown("populationGrowthScreen/closeButton")) {
        _world.pass(ScreenWorld::settleSeconds); // There may be more to celebrate.
        return true;
    }
    // Whatever was not handled above is left to the Beginner, lessons included.
    if (_beginner.doNextStep())
        return true;
    if (isFree())
        return false;
    // Returning true keeps doSomething() from starting a skill beneath a screen.
    _world.pass(ScreenWorld::settleSeconds); // One comes or leaves.
    return true;
}

bool Farmer::isFree()
{
    // Without a top screen the farm does not count as free, and answerScreens() waits.
    const Ref<ScreenBase> top = topScreen();
    return top && top->layerName() == ScreenManager::SCREEN_LAYER_GAME;
}

bool Farmer::isLessonUnderWay() const
{
    return as<CharacterOverlay>(topScreen()) || _world.shown<TutorialHint>();
}

/// Lessons pause between their hints. Some wait for something that the farmer does anyway, sooner or later.
bool Farmer::listenToLesson()
{
    if (!TutorialManager::instance()->hasActiveTutorials())
        return false;
    // Looks twelve times, a quarter of a second apart. If no hint comes the skills may go on, so a
    // lesson that waits for one of their actions does not block them.
    for (double seconds = 0; seconds < longestPauseOfALesson; seconds += 0.25) {
        _world.pass(0.25);
        if (answerScreens())
            return true;
    }
    return false;
}

void Farmer::enterRoom()
{
    if (_world.room() && !Hud::isScreenTransitionInProgress())
        return;
    reach<GrowOpScreen>([this] { tapBuilding("growOp"); });
    // The screen can be on top before the transition to it has ended.
    _world.waitUntil([] { return !Hud::isScreenTransitionInProgress(); });
    _world.pass(ScreenWorld::settleSeconds); // The room scrolls to what needs them most.
}

void Farmer::goToMap()
{
    if (_world.room())
        reach<HomeScreen>([this] { _world.pressBack(); });
    _world.waitUntil([this] { return _world.grid()->isComplete() && !Hud::isScreenTransitionInProgress(); });
}

void Farmer::goToPanel(int panel)
{
    enterRoom();
    // Each round does one thing and then looks again at where the room is. A lesson ends the loop
    // and leads to the error below, which doSomething() takes as an interruption.
    for (int swipes = 0; swipes < 30 && !isLessonUnderWay(); ++swipes) {
        if (!as<GrowOpScreen>(topScreen()))
            answerScreens();
        else if (const auto shelf = _world.shown<PlantingPanel>(); shelf && shelf->isOpen())
            _world.tap(Point{400, 300}); // A seed has missed its pot.
        else if (_world.focus() != panel)
            _world.swipeTowards(panel);
        else if (_world.room()->plotContainer()->getPanelAtIndex(panel))
            return;
        else
            _world.pass(ScreenWorld::settleSeconds); // The room is being rebuilt.
    }
    throw Error("There is no way to panel ", panel, ".\n", _world.describe());
}

void Farmer::tapBuilding(std::string_view key)
{
    _world.tapTile(_world.tile(key));
}

void Farmer::tapInList(const std::string& path)
{
    const Ref<DisplayObject> item = _world.find(path);
    Ref<ScrollingContainer> list;
    // Takes the nearest list around the item. An item outside of a list is tapped where it is.
    for (Ref<Container> around = item->parent(); around && !list; around = around->parent())
        list = as<ScrollingContainer>(around);
    for (int drags = 0; list && drags < 20; ++drags) {
        const Rectangle view = list->getBounds(_world.stage());
        const double height = _world.pointOf(item).y;
        // The item has to be 30 inside the edges: in a view from 100 to 500, between 130 and 470.
        // One at 600 lies below, so the finger drags up by 150. After 20 drags it is tapped
        // wherever it is.
        if (height > view.y + 30 && height < view.bottom() - 30)
            break;
        const double way = height < view.y + 30 ? 150 : -150;
        _world.drag(view.center(), view.center() + Point{0, way}, 0.5);
        _world.pass(ScreenWorld::settleSeconds);
    }
    _world.tap(item);
}

void Farmer::confirmPlace()
{
    // Looked up anew at each call. If the purchase button is not shown, the other name is given,
    // so the wait below ends with whichever of the two appears.
    const auto button = [this] {
        return _world.isShown("moveHud/purchaseButton") ? "moveHud/purchaseButton" : "moveHud/confirmButton";
    };
    _world.waitUntil([&] { return _world.isShown(button()); }, 5);
    _world.pass(ScreenWorld::settleSeconds);
    _world.tap(button());
}

} // namespace zezuvuro
