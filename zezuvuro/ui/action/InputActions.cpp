#include "zezuvuro/ui/action/InputActions.h"

#include "corvex/core/GameLoop.h"
#include "stage/Stage.h"
#include "stage/Tween.h"

namespace zezuvuro {

namespace {

/// The lasting effect of a TouchHideAction.
class TouchFade : public Object {
public:
    TouchFade(const Ref<DisplayObject>& object, bool showsOnTouch)
        : _object(object)
        , _showsOnTouch(showsOnTouch)
        , _wasTouchable(object->touchable())
        , _formerAlpha(object->alpha())
    {
    }

private:
    static constexpr double FADE_SECONDS = 0.2;

    void onConstruct() override
    {
        gameStage()->listen(TouchEvent::touched, method<&TouchFade::onTouch>(this));
        if (_showsOnTouch)
            _object->setAlpha(0);
        else
            _object->setTouchable(false);
    }

    void onTouch(Event& event)
    {
        const auto& touches = static_cast<TouchEvent&>(event).touches();
        if (touches.empty() || _object->isDisposed())
            return;
        const TouchPhase phase = touches.front()->phase();
        if (phase != TouchPhase::began && phase != TouchPhase::ended)
            return;
        stopFade();
        _fade = make<Tween>(_object, FADE_SECONDS);
        _fade->fadeTo((phase == TouchPhase::began) == _showsOnTouch ? 1 : 0);
        GameLoop::instance()->addAnimatable(_fade);
    }

    void stopFade()
    {
        if (_fade)
            std::exchange(_fade, nullptr)->dispose();
    }

    void onDispose() override
    {
        stopFade();
        _object->setTouchable(_wasTouchable);
        _object->setAlpha(_formerAlpha);
        Object::onDispose();
    }

    Ref<DisplayObject> _object;
    bool _showsOnTouch;
    bool _wasTouchable;
    double _formerAlpha;
    Ref<Tween> _fade;
};

} // namespace

BlockTapAction::BlockTapAction(std::string name, double waitTime, std::vector<std::string> filterList)
    : _name(std::move(name)), _waitTime(waitTime), _filterList(std::move(filterList))
{
    saves("name", _name);
    saves("waitTime", _waitTime);
    saves("filterObjects", _filterList);
}

Ref<TapFilterOverlay> BlockTapAction::makeOverlay() const
{
    std::vector<Ref<DisplayObject>> items;
    for (const std::string& name : _filterList)
        if (const Ref<DisplayObject> item = find(name))
            items.push_back(item);
    const auto overlay = make<TapFilterOverlay>(items);
    overlay->setTouchable(
        items.size() > 0 || _filterList.empty()); // With all its objects missing it would trap the player.
    return overlay;
}

void BlockTapAction::begin()
{
    const Ref<TapFilterOverlay> overlay = makeOverlay();
    if (_waitTime >= 0) {
        _overlay = overlay;
        _timer = make<DelayedCall>(method<&BlockTapAction::complete>(this), _waitTime);
        return resume();
    }
    leaveInScope(_name, overlay);
    complete();
    if (!overlay->isDisposed()) // Only now, so that it lies above the filters of the steps that have just started.
        gameStage()->addChild(overlay);
}

void BlockTapAction::resume()
{
    GameLoop::instance()->addAnimatable(_timer);
    gameStage()->addChild(_overlay);
}

void BlockTapAction::pause()
{
    ScriptAction::pause();
    if (!_timer)
        return;
    GameLoop::instance()->removeAnimatable(_timer);
    _overlay->removeFromParent();
}

void BlockTapAction::end()
{
    if (!_timer)
        return;
    GameLoop::instance()->removeAnimatable(std::exchange(_timer, nullptr));
    std::exchange(_overlay, nullptr)->removeFromParent(Then::dispose);
}

TouchHideAction::TouchHideAction(std::string toHideName, std::string actionName, bool show)
    : _toHideName(std::move(toHideName)), _actionName(std::move(actionName)), _show(show)
{
    saves("toHideName", _toHideName);
    saves("actionName", _actionName);
    saves("show", _show);
}

void TouchHideAction::perform()
{
    actionQueue()->removeObjectInScope(_actionName); // An earlier effect gives the object its own look back first.
    leaveInScope(_actionName, make<TouchFade>(require(_toHideName), _show));
}

} // namespace zezuvuro
