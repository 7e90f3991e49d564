#include "stage/TouchDelivery.h"

#include "stage/Stage.h"

#include "base/Error.h"

#include <algorithm>

namespace stage {

namespace {

// Between the taps of a double tap. On the map, neighbours that are tapped one after the other lie 56 points apart.
constexpr double maxTapDistance = 25;
// Between those of a row: a finger that taps on and on wanders, and on a phone 25 points are two millimetres.
constexpr double maxRowDistance = 50;
constexpr double maxTapMillis = 500;

template <class Way> void removeFrom(Way& way, const Way& others)
{
    std::erase_if(way, [&](const auto& object) { return std::ranges::find(others, object) != others.end(); });
}

} // namespace

void TouchDelivery::add(const TouchInput& input)
{
    // A mouse reports its place many times in a frame: only the last one counts.
    using Kind = TouchInput::Kind;
    const auto earlier = std::ranges::find(_inputs.rbegin(), _inputs.rend(), input.id, &TouchInput::id);
    if (earlier != _inputs.rend() && earlier->kind == input.kind
        && (input.kind == Kind::move || input.kind == Kind::hover))
        *earlier = input;
    else
        _inputs.push_back(input);
}

void TouchDelivery::deliver()
{
    // What different fingers did arrives together; the second thing that the same finger did begins the next event.
    std::vector<TouchInput> waiting;
    waiting.swap(_inputs);
    std::vector<TouchInput> together;
    for (const TouchInput& input : waiting) {
        if (std::ranges::find(together, input.id, &TouchInput::id) != together.end()) {
            handle(together);
            together.clear();
        }
        together.push_back(input);
    }
    if (!together.empty())
        handle(together);
}

void TouchDelivery::handle(const std::vector<TouchInput>& together)
{
    for (const Ref<Touch>& touch : _touches)
        if (touch->_phase != TouchPhase::hover)
            touch->_phase = TouchPhase::stationary;

    std::vector<Ref<Touch>> changed;
    Way left;
    for (const TouchInput& input : together) {
        _millis = input.millis;
        if (Ref<Touch> touch = apply(input, left))
            changed.push_back(touch);
    }
    if (changed.empty() && left.empty())
        return;

    const std::vector<Ref<Touch>> all = _touches;
    std::erase_if(_touches, [](const Ref<Touch>& touch) { return touch->_phase == TouchPhase::ended; });
    send(all, changed, left);
}

Ref<Touch> TouchDelivery::apply(const TouchInput& input, Way& left)
{
    using Kind = TouchInput::Kind;

    Ref<Touch> touch = find(input.id);
    if (touch && touch->_phase == TouchPhase::hover) {
        left = wayOf(*touch);
        if (const Ref<DisplayObject> under = _stage.hitTest(input.position); under && input.kind == Kind::hover) {
            touch->_stagePosition = input.position;
            setTarget(*touch, *under);
            return touch;
        }
        std::erase(_touches, touch);
        touch = nullptr;
    }
    const bool wasIgnored = std::erase(_ignoredFingers, input.id) > 0;
    const bool isPressed = input.kind == Kind::down || (input.kind == Kind::move && wasIgnored);
    if (isPressed && !touch && (isMultitouch || numTouches() == 0))
        return begin(input, TouchPhase::began);
    if (input.kind == Kind::hover && !touch && isHovering)
        return begin(input, TouchPhase::hover);
    if (!touch || (input.kind != Kind::move && input.kind != Kind::up && input.kind != Kind::cancel))
        return nullptr;
    if (input.kind != Kind::cancel)
        touch->_stagePosition = input.position;
    touch->_phase = input.kind == Kind::move ? TouchPhase::moved : TouchPhase::ended;
    touch->_isCancelled = input.kind == Kind::cancel;
    if (input.kind != Kind::up)
        return touch;
    if (input.position.distanceTo(_taps.back().position) <= maxTapDistance)
        _lastPress = {input.position, input.millis, buttonOf(*touch)};
    else
        _taps.back().count = 0; // It was a drag.
    return touch;
}

Ref<Touch> TouchDelivery::begin(const TouchInput& input, TouchPhase phase)
{
    const Ref<DisplayObject> target = _stage.hitTest(input.position);
    if (!target)
        return nullptr;
    auto touch = make<Touch>();
    touch->_id = input.id;
    touch->_phase = phase;
    touch->_stagePosition = input.position;
    setTarget(*touch, *target);
    if (phase == TouchPhase::began)
        countTaps(*touch);
    if (phase == TouchPhase::began && isIgnored(*touch)) {
        _ignoredFingers.push_back(input.id);
        return nullptr;
    }
    _touches.push_back(touch);
    return touch;
}

void TouchDelivery::countTaps(Touch& touch)
{
    std::erase_if(_taps, [&](const Tap& tap) { return _millis - tap.millis > maxTapMillis; });
    for (const Tap& tap : _taps) {
        const double distance = tap.position.distanceTo(touch._stagePosition);
        if (distance <= maxTapDistance)
            touch._tapCount = std::max(touch._tapCount, tap.count + 1);
        if (distance <= maxRowDistance && tap.count > 0)
            touch._isRepeated = true;
    }
    _taps.push_back({touch._stagePosition, _millis, touch._tapCount});
}

void TouchDelivery::ignoreDoubleTap()
{
    if (_lastPress)
        _lastPress->button = nullptr;
}

bool TouchDelivery::isIgnored(const Touch& touch) const
{
    return _lastPress && _millis - _lastPress->millis <= maxTapMillis
        && touch._stagePosition.distanceTo(_lastPress->position) <= maxTapDistance
        && !std::ranges::count(wayOf(touch), _lastPress->button.lock());
}

void TouchDelivery::send(const std::vector<Ref<Touch>>& all, const std::vector<Ref<Touch>>& changed, const Way& left)
{
    // A common ancestor of several touched objects receives the event once.
    TouchEvent event(all, _millis);
    Way reached;
    Way onlyLeft = left; // Not what the mouse is still over: a listener there may stop the event.
    for (const Ref<Touch>& touch : changed)
        removeFrom(onlyLeft, wayOf(*touch));
    const auto sendAlong = [&](Way way) {
        removeFrom(way, reached);
        const std::size_t passed = EventDispatcher::dispatchAlong(way, event);
        reached.insert(reached.end(), way.begin(), way.begin() + static_cast<std::ptrdiff_t>(passed));
    };
    for (const Ref<Touch>& touch : changed) {
        if (touch->_isOver) // A listener cancelled it just now.
            continue;
        touch->_isOver = touch->_phase == TouchPhase::ended;
        sendAlong(wayOf(*touch));
        if (!touch->_isOver)
            continue;
        for (const Ref<Touch>& passed : std::exchange(touch->_passedOn, {})) {
            if (passed->_phase == TouchPhase::ended)
                continue;
            passed->_phase = TouchPhase::ended;
            passed->_isCancelled = touch->_isCancelled;
            passed->_stagePosition = touch->_stagePosition;
            TouchEvent end({passed}, _millis);
            EventDispatcher::dispatchAlong(wayOf(*passed), end);
        }
    }
    sendAlong(onlyLeft);
}

bool TouchDelivery::wantsHandCursor() const
{
    constexpr int mouse = 0;
    const Ref<Touch> touch = find(mouse);
    return touch && buttonOf(*touch)->usesHandCursor();
}

int TouchDelivery::numTouches() const
{
    return static_cast<int>(
        std::ranges::count_if(_touches, [](const auto& touch) { return touch->_phase != TouchPhase::hover; }));
}

void TouchDelivery::cancelAll()
{
    std::vector<Ref<Touch>> cancelled;
    for (const Ref<Touch>& touch : _touches)
        if (touch->_phase != TouchPhase::hover)
            cancelled.push_back(touch);
    end(cancelled);
}

void TouchDelivery::end(const std::vector<Ref<Touch>>& cancelled)
{
    const std::vector<Ref<Touch>> all = _touches;
    for (const Ref<Touch>& touch : cancelled) {
        touch->_phase = TouchPhase::ended;
        touch->_isCancelled = true;
        std::erase(_touches, touch);
    }
    send(all, cancelled);
}

Ref<Touch> TouchDelivery::capture(Touch& touch, DisplayObject& target)
{
    const auto place = std::ranges::find(_touches, &touch, &Ref<Touch>::get);
    if (place == _touches.end())
        return nullptr;
    auto captured = make<Touch>();
    captured->_id = touch._id;
    captured->_phase = touch._phase;
    captured->_tapCount = touch._tapCount;
    captured->_isRepeated = touch._isRepeated;
    captured->_stagePosition = touch._stagePosition;
    setTarget(*captured, target);
    end({&touch});
    _touches.push_back(captured);
    return captured;
}

void TouchDelivery::pass(Touch& touch, DisplayObject& target, Event::Reach reach)
{
    const auto known =
        std::ranges::find_if(touch._passedOn, [&](const auto& passed) { return passed->target() == &target; });
    Ref<Touch> passed;
    if (known != touch._passedOn.end()) {
        passed = *known;
    } else {
        passed = make<Touch>();
        passed->_id = touch._id;
        passed->_tapCount = touch._tapCount;
        passed->_isRepeated = touch._isRepeated;
        setTarget(*passed, target, reach);
        if (touch._phase != TouchPhase::hover)
            touch._passedOn.push_back(passed);
    }
    passed->_phase = touch._phase;
    passed->_isCancelled = touch._isCancelled;
    passed->_stagePosition = touch._stagePosition;
    TouchEvent event({passed}, _millis, reach);
    EventDispatcher::dispatchAlong(wayOf(*passed), event);
}

Ref<Touch> TouchDelivery::find(int id) const
{
    const auto place = std::ranges::find_if(_touches, [&](const auto& touch) { return touch->_id == id; });
    return place == _touches.end() ? nullptr : *place;
}

/// What shows a hand under the mouse. Elsewhere, the stage.
Ref<DisplayObject> TouchDelivery::buttonOf(const Touch& touch) const
{
    for (const WeakRef<DisplayObject>& above : touch._way)
        if (const Ref<DisplayObject> object = above.lock(); object && object->usesHandCursor())
            return object;
    return &_stage;
}

void TouchDelivery::setTarget(Touch& touch, DisplayObject& target, Event::Reach reach)
{
    touch._way = {&target};
    if (reach == Event::Reach::ancestors)
        for (Ref<DisplayObject> above = target.parent(); above; above = above->parent())
            touch._way.emplace_back(above);
}

TouchDelivery::Way TouchDelivery::wayOf(const Touch& touch)
{
    Way way;
    for (const WeakRef<DisplayObject>& above : touch._way)
        if (Ref<DisplayObject> object = above.lock())
            way.push_back(object);
    return way;
}

} // namespace stage
