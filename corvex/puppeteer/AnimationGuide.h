#pragma once

#include "base/Object.h"
#include "stage/Geometry.h"

namespace corvex {

using namespace base;
using namespace stage;

/// A line in an animation that keyframes are tied to. When code moves one of its ends, they go with it: they are moved,
/// turned and stretched like the line. A part may keep its own size, angle or place while it does.
class AnimationGuide : public Object {
public:
    AnimationGuide(Point start, Point end) : _authoredStart(start), _authoredEnd(end), _start(start), _end(end) {}

    Point start() const { return _start; }
    Point end() const { return _end; }
    void setStart(Point start);
    void setEnd(Point end);

    bool maintainObjectTranslationX = false;
    bool maintainObjectTranslationY = false;
    bool maintainObjectScaleX = true;
    bool maintainObjectScaleY = true;
    bool maintainObjectRotation = true;

    // What the moves of the ends amount to.
    const Matrix& matrix() const { return _matrix; }
    double rotation() const { return _rotation; }
    double scale() const { return _scale; }
    Point translation() const { return _start - _authoredStart; }

    /// Where a part goes that the keyframe puts here. A line without a length, drawn or moved so, changes nothing.
    Matrix applyTo(const Matrix& keyframe) const;

private:
    void solve();

    const Point _authoredStart;
    const Point _authoredEnd;
    Point _start;
    Point _end;
    Matrix _matrix;
    double _rotation = 0;
    double _scale = 1;
};

} // namespace corvex
