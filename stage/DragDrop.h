#pragma once

#include "stage/Touch.h"

namespace stage {

/// Notifies drop targets and the source of a drag's progress. Its data() is what is dragged: a record of values by the
/// names of their formats.
class DragEvent : public Event {
public:
    static constexpr const char* dragStart = "dragStart"; ///< On the source, when the finger has moved.
    static constexpr const char* dragEnter = "dragEnter"; ///< On a target that the finger comes over.
    static constexpr const char* dragExit = "dragExit";   ///< On that target, when nothing is dropped there.
    static constexpr const char* dragDrop = "dragDrop";   ///< On a target that accepted, when the finger is lifted.
    static constexpr const char* dragComplete = "dragComplete"; ///< On the source, once for every drag.

    DragEvent(Name type, Value data, bool isDropped = false) : Event(type, std::move(data)), _isDropped(isDropped) {}

    bool isDropped() const { return _isDropped; }
    /// Only during "dragEnter": what is dragged may be dropped here.
    void accept() { _isAccepted = true; }
    bool isAccepted() const { return _isAccepted; }

private:
    bool _isDropped;
    bool _isAccepted = false;
};

/// The drags on one stage: one at a time. A drop target is any object that listens to "dragEnter"; it is found by the
/// normal hit test, from the touched object upwards.
///
///     stage()->dragDrop()->start(this, touch, Value::record({{"plantData", seed}}), icon);
class DragDrop final : public Object {
public:
    /// A finger that rests trembles by less.
    static constexpr double startDistance = 5;

    explicit DragDrop(Stage& stage);

    /// Waits until the finger moves. Then it takes the touch away from what was pressed, without a tap or a fling, and
    /// the avatar follows the finger above everything else, its place `offset` from it in stage points. At the end the
    /// avatar goes back into the parent that it was taken from, at the place where it was let go.
    /// A drag that still runs is cancelled first.
    void start(const Ref<DisplayObject>& source, const Ref<Touch>& touch, const Value& data,
        const Ref<DisplayObject>& avatar = nullptr, Point offset = {});
    /// From start() until "dragComplete".
    bool isDragging() const { return bool(_drag); }
    /// The source has got its "dragComplete" when this returns.
    void cancel() { end(Drop::no); }

protected:
    void onDispose() override;

private:
    enum class Drop { no, yes };
    struct Drag;

    void onTouch(Event& event);
    void onFrame();
    void begin(const Ref<Drag>& drag);
    void moveOver(const Ref<Drag>& drag);
    void giveBackAvatar(Drag& drag);
    void end(Drop drop);

    WeakRef<Stage> _stage;
    Ref<Drag> _drag;
};

} // namespace stage
