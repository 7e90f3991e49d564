#pragma once

#include "stage/Touch.h"

#include <optional>

namespace stage {

/// Finds the object under each finger, and dispatches its touch events.
class TouchDelivery {
public:
    explicit TouchDelivery(Stage& stage) : _stage(stage) {}

    void add(const TouchInput& input);
    void deliver();

    int numTouches() const;
    void cancelAll();
    void ignoreDoubleTap();
    Ref<Touch> capture(Touch& touch, DisplayObject& target);
    void pass(Touch& touch, DisplayObject& target, Event::Reach reach);

    bool wantsHandCursor() const;

    bool isMultitouch = true;
    bool isHovering = true;

private:
    struct Tap {
        Point position;
        double millis;
        int count;
    };
    /// Of a double tap, the second tap is for this button alone.
    struct Press {
        Point position;
        double millis;
        WeakRef<DisplayObject> button;
    };
    using Way = std::vector<Ref<EventDispatcher>>;

    void handle(const std::vector<TouchInput>& together);
    /// What the input changes, or none when it concerns no touch that we follow.
    Ref<Touch> apply(const TouchInput& input, Way& left);
    Ref<Touch> begin(const TouchInput& input, TouchPhase phase);
    void countTaps(Touch& touch);
    Ref<DisplayObject> buttonOf(const Touch& touch) const;
    bool isIgnored(const Touch& touch) const;
    Ref<Touch> find(int id) const;
    void send(const std::vector<Ref<Touch>>& all, const std::vector<Ref<Touch>>& changed, const Way& left = {});
    void end(const std::vector<Ref<Touch>>& cancelled);

    static void setTarget(Touch& touch, DisplayObject& target, Event::Reach reach = Event::Reach::ancestors);
    static Way wayOf(const Touch& touch);

    Stage& _stage;
    std::vector<TouchInput> _inputs;
    std::vector<Ref<Touch>> _touches;
    std::vector<Tap> _taps;
    std::optional<Press> _lastPress;
    std::vector<int> _ignoredFingers; // They touch nothing until they move away.
    double _millis = 0;               // When the newest input came.
};

} // namespace stage
