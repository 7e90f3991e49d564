#include "zezuvuro/ui/action/HintAction.h"

#include "corvex/core/GameLoop.h"
#include "corvex/ui/puppeteer/Puppet.h"
#include "corvex/ui/widget/ButtonBase.h"
#include "corvex/utils/Localization.h"
#include "stage/DragDrop.h"
#include "stage/Stage.h"
#include "zezuvuro/core/dialogs/ScreenLayers.h"
#include "zezuvuro/ui/action/TapFilterOverlay.h"
#include "zezuvuro/ui/flow/openScreen.h"
#include "zezuvuro/ui/hud/Hud.h"
#include "zezuvuro/ui/screen/homeScreen/HomeScreen.h"

namespace zezuvuro {

namespace {

/// How long a gesture keeps its turn after its object has gone. Tools and shelves vanish for a moment as they move.
constexpr double PATIENCE_SECONDS = 0.6;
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

/// The tile that a gesture names. Null if there is none.
Ref<ZeIsometricTile> tileOf(const Value& gesture)
{
    const Ref<HomeScreen> home = HomeScreen::current();
    return home && gesture.has("tapTile") ? home->grid()->getTileByKey(toText(gesture["tapTile"])) : nullptr;
}

/// The HUD's buttons lie over the farm, and would take the touch.
bool isUnderHud(const Ref<DisplayObject>& target, Point place)
{
    const Ref<Hud> hud = Hud::current();
    return hud && !hud->contains(*target) && hud->hitTest(hud->globalToLocal(place));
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
    return area.width >= MIN_TARGET_SIZE && ScreenManager::instance()->bounds().contains(area.center())
        && !isUnderHud(target, area.center());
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
        _view->hide();
        requireCurrentScreen(SCREEN_LAYER_EFFECTS)->addChild(_view);
    });
}

void HintAction::end()
{
    BranchAction::end();
    GameLoop::instance()->removeUpdateable(this);
    pointAt(nullptr);
    if (_view)
        std::exchange(_view, nullptr)->removeFromParent(Then::dispose);
    if (_lock)
        std::exchange(_lock, nullptr)->removeFromParent(Then::dispose);
}

void HintAction::update(double millis)
{
    attempt([&] {
        const double seconds = millis / 1000;
        if (!isDragging())
            choose(seconds);
        if (locks() && _secondsWithoutTarget > GIVE_UP_SECONDS)
            return giveUp(concat({"Nothing to point at for ", toText(_hint["show"][0]["text"]), "."}));
        if (_view && _gesture && running())
            _view->show(pictureOf(_hint["show"][*_gesture]), seconds);
        else if (_view)
            _view->hide();
    });
}

// What to point at

Ref<DisplayObject> HintAction::targetOf(const Value& gesture) const
{
    if (!gesture.has("tapTile"))
        return find(textOr(gesture, "tap", textOr(gesture, "drag", "")));
    const Ref<ZeIsometricTile> tile = tileOf(gesture);
    return tile ? Ref<DisplayObject>(tile->button()) : nullptr;
}

void HintAction::lookForTile()
{
    if (_hasScrolled || !isFarmOnTop() || Hud::isScreenTransitionInProgress())
        return;
    for (const Value& gesture : _hint["show"].items())
        if (const Ref<ZeIsometricTile> tile = tileOf(gesture); tile && tile->stage()) {
            _hasScrolled = true;
            return HomeScreen::current()->centerOnTile(tile);
        }
}

std::optional<std::size_t> HintAction::firstPossibleGesture() const
{
    const Value gestures = _hint["show"];
    for (std::size_t i = 0; i < gestures.size(); ++i) {
        const bool isOnlyText = !gestures[i].has("tap") && !gestures[i].has("tapTile") && !gestures[i].has("drag");
        if (isOnlyText ? isFarmOnTop() : canBeTouched(targetOf(gestures[i])))
            return i;
    }
    return {};
}

void HintAction::choose(double seconds)
{
    const std::optional<std::size_t> possible = firstPossibleGesture();
    if (!possible)
        lookForTile();
    const bool hasLostTarget = !possible || (_gesture && *possible > *_gesture);
    _secondsWithoutTarget = hasLostTarget && isFarmOnTop() && running() ? _secondsWithoutTarget + seconds : 0;
    if (hasLostTarget && isFarmOnTop() && _secondsWithoutTarget < PATIENCE_SECONDS)
        return pointAt(nullptr);
    _gesture = possible;
    pointAt(possible ? targetOf(_hint["show"][*possible]) : nullptr);
}

void HintAction::pointAt(const Ref<DisplayObject>& target)
{
    if (target == _target)
        return;
    _target = target;
    if (_glow)
        _glow->dispose();
    _glow = target ? make<Pulse>(target, Pulse::Look{.glow = GLOW}) : nullptr;
    const Ref<HomeScreen> home = HomeScreen::current();
    _stillMap = target && home && locks() ? home->scroller()->holdScrolling() : nullptr;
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
    picture.gesture = gesture.has("onto") ? Gesture::drag : gesture.has("through") ? Gesture::sweep : Gesture::tap;
    if (picture.gesture != Gesture::tap)
        picture.goal = gesture.has("onto") ? shownBounds(require(toText(gesture["onto"])), CountedParts::shown)
                                           : shownBounds(require(toText(gesture["through"])), CountedParts::touchable);
    return picture;
}

bool HintAction::blocks(Point stagePoint) const
{
    if (isDragging())
        return false;
    return _target ? !_target->hitTest(_target->globalToLocal(stagePoint)) : isFarmOnTop();
}

} // namespace zezuvuro
