#pragma once

#include "corvex/puppeteer/Animation.h"
#include "stage/DisplayObject.h"

namespace corvex {

/// Shows or hides a component, and sets its layer. False when it is hidden: the rest of its state stays as it is.
template <class Component> bool showKeyframe(Component& component, const AnimationFrame* frame)
{
    const bool isShown = frame && !frame->hidden;
    component.setVisible(isShown);
    if (isShown)
        component.setLayer(frame->layer);
    return isShown;
}

/// The matrix that puts this point of an object where the keyframe's origin is.
inline Matrix placeAround(Point origin, Matrix frame)
{
    frame.tx -= origin.x * frame.a + origin.y * frame.c;
    frame.ty -= origin.x * frame.b + origin.y * frame.d;
    return frame;
}

/// Most keyframes have no colours, and objects without any are drawn faster.
inline void applyColors(DisplayObject& object, const AnimationFrame& frame)
{
    if (object.colorMultiplier() != frame.colorMultiplier)
        object.setColorMultiplier(frame.colorMultiplier);
    if (const Color offset = frame.colorOffset & 0xFFFFFF; object.addColor() != offset)
        object.setAddColor(offset);
}

} // namespace corvex
