#include "zezuvuro/ui/action/HintAction.h"

#include "corvex/core/GameLoop.h"
#include "corvex/ui/puppeteer/Puppet.h"
#include "corvex/ui/transition/TransitionBase.h"
#include "corvex/ui/widget/ButtonBase.h"
#include "corvex/utils/Localization.h"
#include "stage/DragDrop.h"
#include "stage/Stage.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/ScreenLayers.h"
#include "zezuvuro/ui/action/TapFilterOverlay.h"
#include "zezuvuro/ui/flow/openScreen.h"
#include "zezuvuro/ui/hud/element/SmartPhoneButton.h"
#include "zezuvuro/ui/hud/Hud.h"
#include "zezuvuro/ui/screen/growOpScreen/GrowOpScreen.h"
#include "zezuvuro/ui/screen/growOpScreen/planting/SeedItem.h"
#include "zezuvuro/ui/screen/growOpScreen/PlotContainer.h"
#include "zezuvuro/ui/screen/growOpScreen/tending/TendingTool.h"
#include "zezuvuro/ui/screen/homeScreen/HomeScreen.h"
#include "zezuvuro/ui/screen/homeScreen/moveMode/MoveMode.h"

#include <algorithm>

namespace zezuvuro {

namespace {

/// How long a gesture keeps its turn after its object has gone. Tools and shelves vanish for a moment as they move.
constexpr double PATIENCE_SECONDS = 0.6;
/// How long the player leaves the farm alone before it is scrolled to the hint's object again.
constexpr double REST_SECONDS = 3;
constexpr double MIN_TARGET_SIZE = 24;
constexpr double GLOW = 0.15;

bool isDragging()
{
    return gameStage()->dragDrop()->isDragging();
}

/// True while no screen or dialog lies over the map or the grow room.
bool isFarmOnTop()
{
    return ScreenManager::instance()->getTopLayerName() == ScreenManager::SCREEN_LAYER_GAME;
}

bool isPhoneMenuOpen()
{
    const Ref<Hud> hud = Hud::current();
    return hud && hud->smartPhoneButton()->smartPhonePopOut()->isOpen();
}

/// True while the top screen is still moving to its place.
bool isScreenComing()
{
    const Ref<ScreenBase> top = topScreen();
    return top && top->inTransition() && top->inTransition()->isRunning();
}

/// True while the player holds an item over the map and has to choose its place.
bool isPlacing()
{
    const Ref<HomeScreen> home = HomeScreen::current();
    return home && home->moveMode()->isActive();
}

/// The scope name of what is touched. Empty for a tile, and for a mere text.
std::string nameOfTarget(const Value& gesture)
{
    return textOr(gesture, "tap", textOr(gesture, "drag", ""));
}

bool isOnlyText(const Value& gesture)
{
    return nameOfTarget(gesture).empty() && !gesture.has("tapTile");
}

/// Goes by the name, since the panels of the grow room are not there while it shows another farm.
bool isInGrowRoom(const Value& gesture)
{
    constexpr std::string_view beginnings[] = {"growOpScreen.", "plotPanel", "ripe_", "seedButton_"};
    const std::string name = nameOfTarget(gesture);
    return std::ranges::any_of(beginnings, [&](std::string_view beginning) { return name.starts_with(beginning); });
}

/// On the stage, and not under the HUD's buttons, which would take the touch.
bool isInView(const Ref<DisplayObject>& target, Point middle)
{
    const Ref<Hud> hud = Hud::current();
    const bool isUnderHud = hud && !hud->contains(*target) && hud->hitTest(hud->globalToLocal(middle));
    return ScreenManager::instance()->bounds().contains(middle) && !isUnderHud;
}

/// The part of the map that is seen, or the place of the grow room's strip.
Rectangle viewOfFarm()
{
    if (const Ref<HomeScreen> home = HomeScreen::current())
        return home->scroller()->view();
    const Ref<GrowOpScreen> room = GrowOpScreen::current();
    return room ? Rectangle{.x = room->plotContainer()->panel()->x()} : Rectangle();
}

/// Brings something that is out of view to the middle of the map, or the focus to its panel in the grow room.
/// Returns whether it had to.
bool scrollTo(const Ref<DisplayObject>& target)
{
    const Ref<HomeScreen> home = HomeScreen::current();
    if (target && home && home->grid()->contains(*target)) {
        const Rectangle area = shownBounds(target, CountedParts::touchable);
        if (area.isEmpty() || isInView(target, area.center()) || home->moveMode()->isActive())
            return false;
        home->scroller()->centerOnPoint(area.center(), gameStage(), true);
        return true;
    }
    const Ref<GrowOpScreen> room = GrowOpScreen::current();
    for (Ref<DisplayObject> object = target; object && room; object = object->parent())
        if (const auto panel = as<BasePanel>(object);
            panel && panel->panelIndex() != room->plotContainer()->currentPanelIndex()) {
            room->settleOnPanel(panel->panelIndex());
            return true;
        }
    return false;
}

/// What else the map's tile of this button shows, such as the number of orders on the job board.
std::vector<Rectangle> signsBeside(const Ref<DisplayObject>& button)
{
    std::vector<Rectangle> signs;
    const Ref<Container> tile = button->parent();
    for (int i = 0; i < tile->numChildren(); ++i)
        if (const Ref<DisplayObject> sign = tile->getChildAt(i); sign != button && sign->visible())
            signs.push_back(shownBounds(sign, CountedParts::shown));
    return signs;
}

/// What the finger takes along.
Ref<Texture> cargoOf(const Ref<DisplayObject>& target)
{
    if (const auto seed = as<SeedItem>(target))
        return seed->picture();
    const auto tool = as<TendingTool>(target);
    return tool ? tool->picture() : nullptr;
}

bool canBeTouched(const Ref<DisplayObject>& target)
{
    const Ref<ScreenBase> top = topScreen();
    if (!target || !target->stage() || !top || Hud::isScreenTransitionInProgress())
        return false;
    if (const auto button = as<ButtonBase>(target); button && !button->enabled())
        return false;
    for (Ref<DisplayObject> object = target; object; object = object->parent()) {
        const auto screen = as<ScreenBase>(object);
        const bool isCovered = screen && screen != top && !(as<Hud>(screen) && isFarmOnTop());
        if (isCovered || !object->visible() || !object->touchable() || object->alpha() == 0)
            return false;
    }
    const Rectangle area = shownBounds(target, CountedParts::touchable);
    return area.width >= MIN_TARGET_SIZE && isInView(target, area.center());
}

} // namespace

/// Takes the touches that the hint blocks. All others find their objects as if it were not there.
class HintAction::Lock : public TapFilterOverlay {
public:
    explicit Lock(HintAction* hint) : TapFilterOverlay({}), _hint(hint) {}

    Ref<DisplayObject> hitTest(Point local) override
    {
        return _hint && _hint->blocks(localToGlobal(local)) ? TapFilterOverlay::hitTest(local) : nullptr;
    }

private:
    WeakRef<HintAction> _hint;
};

HintAction::HintAction(const Value& hint)
{
    HintAction::deserialize(hint.isRecord() ? hint : Value::record());
}

void HintAction::deserialize(const Value& saved)
{
    _hint = saved;
    setDescriptors(_hint["until"]);
}

void HintAction::begin()
{
    BranchAction::begin();
    if (!isWaiting())
        return;
    if (locks()) {
        _lock = make<Lock>(this);
        gameStage()->addChild(_lock);
    }
    GameLoop::instance()->addUpdateable(this);
    buildWhenLoaded("tutorialHint", [this](const Ref<SpriteBase>& view) {
        _view = as<TutorialHint>(view);
        _view->hide(0);
        requireCurrentScreen(SCREEN_LAYER_EFFECTS)->addChild(_view);
    });
}

void HintAction::end()
{
    BranchAction::end();
    GameLoop::instance()->removeUpdateable(this);
    pointAt(nullptr);
    _stillMap = nullptr;
    if (_view)
        std::exchange(_view, nullptr)->leave();
    if (_lock)
        std::exchange(_lock, nullptr)->removeFromParent(Then::dispose);
}

void HintAction::update(double millis)
{
    attempt([&] {
        const double seconds = millis / 1000;
        if (const Ref<HomeScreen> home = HomeScreen::current(); home && locks() && !_stillMap)
            _stillMap = home->scroller()->holdScrolling();
        if (std::exchange(_isAway, CoreEngine::isVisiting()) != CoreEngine::isVisiting())
            _isAway ? endBranches() : beginBranches();
        if (!isWaiting())
            return;
        if (!isDragging())
            choose(seconds);
        if (locks() && _secondsWithoutTarget > GIVE_UP_SECONDS)
            return giveUp(concat({"Nothing to point at for ", toText(_hint["show"][0]["text"]), "."}));
        if (_view && _choice && running() && !isPhoneMenuOpen() && !isScreenComing())
            _view->show(pictureOf(_choice->gesture), seconds);
        else if (_view)
            _view->hide(seconds);
    });
}

// What to point at

Ref<DisplayObject> HintAction::targetOf(const Value& gesture) const
{
    if (!gesture.has("tapTile"))
        return find(nameOfTarget(gesture));
    const Ref<HomeScreen> home = HomeScreen::current();
    const Ref<ZeIsometricTile> tile = home ? home->grid()->getTileByKey(toText(gesture["tapTile"])) : nullptr;
    return tile ? Ref<DisplayObject>(tile->button()) : nullptr;
}

std::vector<Value> HintAction::gesturesHere() const
{
    const auto tap = [](const char* button, const char* text) {
        return Value::record({{"tap", button}, {"text", text}});
    };
    const bool isInRoom = GrowOpScreen::current() != nullptr;
    if (CoreEngine::isVisiting())
        return {isInRoom ? tap("hud.returnButton", "TUTORIAL_way_out") : tap("hud.homeButton", "TUTORIAL_way_home")};
    std::vector<Value> gestures;
    for (const Value& gesture : _hint["show"].items())
        gestures.push_back(gesture);
    if (isInRoom == std::ranges::any_of(gestures, isInGrowRoom))
        return gestures;
    std::erase_if(gestures, isOnlyText);
    gestures.push_back(isInRoom ? tap("hud.homeButton", "TUTORIAL_way_out")
                                : Value::record({{"tapTile", "growOp"}, {"text", "TUTORIAL_way_greenhouse"}}));
    return gestures;
}

std::optional<HintAction::Choice> HintAction::firstPossible(const std::vector<Value>& gestures) const
{
    for (std::size_t i = 0; i < gestures.size(); ++i)
        if (isOnlyText(gestures[i]) ? isFarmOnTop() : canBeTouched(targetOf(gestures[i])))
            return Choice{i, gestures[i]};
    return {};
}

void HintAction::choose(double seconds)
{
    const std::vector<Value> gestures = gesturesHere();
    const std::optional<Choice> possible = firstPossible(gestures);
    if (!possible)
        lookFor(gestures, seconds);
    else if (possible->rank < _hint["show"].size()) // Not the way there.
        _wasInView = true;
    const bool hasLostTarget = !possible || (_choice && possible->rank > _choice->rank);
    const bool canAppear = isFarmOnTop() && (possible || !isPlacing());
    const double secondsLooked = std::min(seconds, PATIENCE_SECONDS); // The device may have slept.
    _secondsWithoutTarget = hasLostTarget && canAppear && running() ? _secondsWithoutTarget + secondsLooked : 0;
    if (hasLostTarget && canAppear && _secondsWithoutTarget < PATIENCE_SECONDS)
        return pointAt(nullptr);
    _choice = possible;
    pointAt(possible ? targetOf(possible->gesture) : nullptr);
}

void HintAction::lookFor(const std::vector<Value>& gestures, double seconds)
{
    if (!isFarmOnTop() || Hud::isScreenTransitionInProgress())
        return;
    const Rectangle view = viewOfFarm();
    _secondsAtRest = view == std::exchange(_lastView, view) ? _secondsAtRest + seconds : 0;
    if (_wasInView && _secondsAtRest < REST_SECONDS)
        return;
    if (std::ranges::any_of(gestures, [&](const Value& gesture) { return scrollTo(targetOf(gesture)); })) {
        _wasInView = true;
        _secondsAtRest = 0;
    }
}

void HintAction::pointAt(const Ref<DisplayObject>& target)
{
    if (target == _target)
        return;
    _target = target;
    if (_glow)
        _glow->dispose();
    _glow = target ? make<Pulse>(target, Pulse::Look{.glow = GLOW}) : nullptr;
}

TutorialHint::Picture HintAction::pictureOf(const Value& gesture) const
{
    using Gesture = TutorialHint::Gesture;
    TutorialHint::Picture picture{.isShaded = locks()};
    if (gesture.has("text"))
        picture.text = Localization::translate(toText(gesture["text"]));
    picture.speaker = textOr(gesture, "speaker", textOr(_hint, "speaker", ""));
    if (!_target || isDragging())
        return picture;
    picture.area = gesture.has("at") ? shownBounds(require(toText(gesture["at"])), CountedParts::shown)
                                     : shownBounds(_target, CountedParts::touchable);
    if (gesture.has("tapTile"))
        picture.signs = signsBeside(_target);
    const bool isSweep = gesture.has("through");
    const Ref<DisplayObject> goal = find(toText(gesture[isSweep ? "through" : "onto"]));
    picture.gesture = !goal ? Gesture::tap : isSweep ? Gesture::sweep : Gesture::drag;
    if (!goal)
        return picture;
    picture.cargo = cargoOf(_target);
    picture.goal = shownBounds(goal, isSweep ? CountedParts::touchable : CountedParts::shown);
    return picture;
}

bool HintAction::blocks(Point stagePoint) const
{
    if (isDragging())
        return false;
    const bool isChanging = !topScreen(); // As while a speech leaves.
    if (!_target)
        return (isFarmOnTop() && !isPlacing()) || isChanging;
    const bool isTile = _choice->gesture.has("tapTile"); // Its signs take taps, too.
    const Ref<DisplayObject> open = isTile ? Ref<DisplayObject>(_target->parent()) : _target;
    return !open->hitTest(open->globalToLocal(stagePoint));
}

} // namespace zezuvuro
