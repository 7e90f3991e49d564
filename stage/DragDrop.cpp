#include "stage/DragDrop.h"

#include "stage/Stage.h"

#include "base/Error.h"

namespace stage {

namespace {

Ref<DisplayObject> dropTargetAt(Stage& stage, Point position)
{
    Ref<DisplayObject> object = stage.hitTest(position);
    while (object && !object->hasListener(DragEvent::dragEnter))
        object = object->parent();
    return object;
}

} // namespace

struct DragDrop::Drag final : Object {
    Ref<DisplayObject> source;
    Ref<Touch> touch;
    Point touchedAt;
    Value data;
    Ref<DisplayObject> avatar;
    Point offset;
    /// Above everything else while the finger moves. Holds the avatar and has the touch.
    Ref<Container> layer;

    WeakRef<Container> home; // The avatar's own parent and its place there.
    int homeIndex = 0;
    bool wasTouchable = false;

    WeakRef<DisplayObject> target;
    bool isAccepted = false;
};

DragDrop::DragDrop(Stage& stage) : _stage(&stage) {}

void DragDrop::start(const Ref<DisplayObject>& source, const Ref<Touch>& touch, const Value& data,
    const Ref<DisplayObject>& avatar, Point offset)
{
    cancel();
    auto drag = make<Drag>();
    drag->source = &*source;
    drag->touch = &*touch;
    drag->touchedAt = touch->stagePosition();
    drag->data = data;
    drag->avatar = avatar;
    drag->offset = offset;
    _drag = drag;

    _stage->listen(DisplayObject::enterFrame, method<&DragDrop::onFrame>(this));
    if (touch->phase() == TouchPhase::moved)
        begin(drag);
    else if (Ref<DisplayObject> touched = touch->target()) // Receives it even if a listener stops it.
        touched->listen(TouchEvent::touched, method<&DragDrop::onTouch>(this));
}

void DragDrop::onTouch(Event&)
{
    Ref<Drag> drag = _drag;
    if (!drag)
        return;
    if (!drag->layer && drag->touch->stagePosition().distanceTo(drag->touchedAt) >= startDistance
        && !drag->touch->isCancelled())
        begin(drag);
    if (_drag != drag)
        return;

    bool isOver = drag->touch->phase() == TouchPhase::ended;
    if (drag->layer && !drag->touch->isCancelled())
        moveOver(drag);
    if (_drag == drag && isOver)
        end(drag->touch->isCancelled() ? Drop::no : Drop::yes);
}

/// Ends a drag whose source was disposed or whose touch has ended without an event.
void DragDrop::onFrame()
{
    if (_drag && (_drag->source->isDisposed() || _drag->touch->phase() == TouchPhase::ended))
        cancel();
}

void DragDrop::begin(const Ref<Drag>& drag)
{
    Ref<Stage> stage = _stage.lock();
    drag->layer = make<Container>();
    drag->layer->setTouchable(false);
    drag->layer->listen(TouchEvent::touched, method<&DragDrop::onTouch>(this));
    stage->addChild(drag->layer);

    if (Ref<DisplayObject> touched = drag->touch->target())
        touched->unlisten(TouchEvent::touched, method<&DragDrop::onTouch>(this));
    Ref<Touch> captured = stage->captureTouch(*drag->touch, *drag->layer);
    if (_drag != drag) // The object that lost the touch may have cancelled the drag.
        return;
    if (!captured) {
        cancel();
        return;
    }
    drag->touch = captured;

    if (const Ref<DisplayObject>& avatar = drag->avatar) {
        drag->home = avatar->parent();
        if (Ref<Container> home = avatar->parent())
            drag->homeIndex = home->getChildIndex(*avatar);
        drag->wasTouchable = avatar->touchable();
        avatar->setTouchable(false);
        drag->layer->addChild(avatar);
    }
    DragEvent started(DragEvent::dragStart, drag->data);
    drag->source->dispatch(started);
    if (_drag == drag)
        moveOver(drag);
}

void DragDrop::moveOver(const Ref<Drag>& drag)
{
    Point finger = drag->touch->stagePosition();
    if (drag->avatar) {
        drag->avatar->setX(finger.x + drag->offset.x);
        drag->avatar->setY(finger.y + drag->offset.y);
    }
    Ref<DisplayObject> target = dropTargetAt(*_stage.lock(), finger);
    Ref<DisplayObject> left = drag->target.lock();
    if (target == left)
        return;
    drag->target = target;
    drag->isAccepted = false;
    if (left) {
        DragEvent exit(DragEvent::dragExit, drag->data);
        left->dispatch(exit);
    }
    if (target && _drag == drag) {
        DragEvent enter(DragEvent::dragEnter, drag->data);
        target->dispatch(enter);
        drag->isAccepted = enter.isAccepted();
    }
}

void DragDrop::end(Drop drop)
{
    Ref<Drag> drag = std::exchange(_drag, nullptr);
    if (!drag)
        return;
    if (Ref<Stage> stage = _stage.lock())
        stage->unlisten(DisplayObject::enterFrame, method<&DragDrop::onFrame>(this));
    if (Ref<DisplayObject> touched = drag->touch->target())
        touched->unlisten(TouchEvent::touched, method<&DragDrop::onTouch>(this));
    guard([&] { giveBackAvatar(*drag); }); // Whatever fails here, the source is notified of the end.

    Ref<DisplayObject> target = drag->target.lock();
    bool isDropped = drop == Drop::yes && target && drag->isAccepted && !drag->source->isDisposed();
    if (target) {
        DragEvent event(isDropped ? DragEvent::dragDrop : DragEvent::dragExit, drag->data, isDropped);
        guard([&] { target->dispatch(event); });
    }
    DragEvent complete(DragEvent::dragComplete, drag->data, isDropped);
    drag->source->dispatch(complete);
}

void DragDrop::giveBackAvatar(Drag& drag)
{
    if (!drag.layer)
        return;
    const Ref<DisplayObject>& avatar = drag.avatar;
    if (avatar && avatar->parent() == drag.layer && !avatar->isDisposed()) {
        avatar->setTouchable(drag.wasTouchable);
        Ref<Container> home = drag.home.lock();
        if (home && !home->isDisposed()) {
            Point place = home->globalToLocal({avatar->x(), avatar->y()});
            home->addChildAt(avatar, std::min(drag.homeIndex, home->numChildren()));
            avatar->setX(place.x);
            avatar->setY(place.y);
        } else {
            avatar->removeFromParent();
        }
    }
    drag.layer->removeFromParent(Then::dispose);
}

void DragDrop::onDispose()
{
    cancel();
    Object::onDispose();
}

} // namespace stage
