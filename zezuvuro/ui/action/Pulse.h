#pragma once

#include "corvex/core/IUpdateable.h"
#include "stage/DisplayObject.h"

namespace zezuvuro {

using namespace stage;

/// Lets an object glow, shrink or both, again and again. It ends when it is disposed or its object is, and leaves the
/// object without a glow and in its former size.
class Pulse : public Object, public corvex::IUpdateable {
public:
    static constexpr double HIGHLIGHT_TIMING = 1.2; ///< Seconds of one cycle.
    static constexpr double HIGHLIGHT_GLOW_PERCENT = 0.6;
    static constexpr double HIGHLIGHT_SCALE_PERCENT = 0.8;

    struct Look {
        double glow = HIGHLIGHT_GLOW_PERCENT; ///< At the peak, from 0 to 1.
        bool shrinks = false;
    };
    Pulse(const Ref<DisplayObject>& target, Look look) : _target(target), _look(look), _scale(target->scaleX()) {}

    void update(double millis) override;

private:
    void onConstruct() override;
    void onDispose() override;
    void show(double strength);

    Ref<DisplayObject> _target;
    Look _look;
    double _scale;
    double _seconds = 0;
};

} // namespace zezuvuro
