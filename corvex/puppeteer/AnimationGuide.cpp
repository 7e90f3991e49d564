#include "corvex/puppeteer/AnimationGuide.h"

namespace corvex {

void AnimationGuide::setStart(Point start)
{
    _start = start;
    solve();
}

void AnimationGuide::setEnd(Point end)
{
    _end = end;
    solve();
}

void AnimationGuide::solve()
{
    const Point authored = _authoredStart - _authoredEnd;
    const Point moved = _start - _end;
    _matrix = {};
    _rotation = 0;
    _scale = 1;
    if (!(authored.length() > 0 && moved.length() > 0))
        return;
    _rotation = std::atan2(moved.y, moved.x) - std::atan2(authored.y, authored.x);
    _scale = moved.length() / authored.length();
    _matrix.translate(-_authoredStart.x, -_authoredStart.y);
    _matrix.rotate(_rotation);
    _matrix.scale(_scale, _scale);
    _matrix.translate(_start.x, _start.y);
}

Matrix AnimationGuide::applyTo(const Matrix& keyframe) const
{
    Matrix applied = keyframe * _matrix;
    const Point place{applied.tx, applied.ty};
    applied.tx = applied.ty = 0;
    applied.scale(maintainObjectScaleX ? 1 / _scale : 1, maintainObjectScaleY ? 1 / _scale : 1);
    if (maintainObjectRotation)
        applied.rotate(-_rotation);
    applied.tx = maintainObjectTranslationX ? keyframe.tx : place.x;
    applied.ty = maintainObjectTranslationY ? keyframe.ty : place.y;
    return applied;
}

} // namespace corvex
