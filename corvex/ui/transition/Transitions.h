#pragma once

#include "corvex/ui/transition/TransitionBase.h"

namespace corvex {

/// From invisible to fully visible, or back.
class TransitionFade : public TransitionBase {
public:
    TransitionFade(Ref<DisplayObject> target, double seconds, bool fadeIn)
        : TransitionBase(std::move(target), seconds), _fadeIn(fadeIn)
    {
    }

protected:
    void init() override;

private:
    bool _fadeIn;
};

/// Mind the order: the end comes before the start.
class TransitionScale : public TransitionBase {
public:
    TransitionScale(
        Ref<DisplayObject> target, double seconds, double toScale, double fromScale, std::string easing = "linear")
        : TransitionBase(std::move(target), seconds, std::move(easing)), _toScale(toScale), _fromScale(fromScale)
    {
    }

protected:
    void init() override;

private:
    double _toScale;
    double _fromScale;
};

/// Always ends exactly at its end. A coordinate that is not a number stands for the object's own at the first start.
/// Along an axis without any number the object is left alone.
class TransitionSlide : public TransitionBase {
public:
    TransitionSlide(Ref<DisplayObject> target, double seconds, std::string easing, double xFrom, double xTo,
        double yFrom, double yTo);

    void cleanUp() override;

protected:
    void init() override;

private:
    Point _from;
    Point _to;
};

/// Two objects that slide at the same time, like the halves of a door. Only the left one is shielded.
class TransitionSplitSlide : public TransitionSlide {
public:
    /// The right one starts and ends at its present place where no point is given.
    TransitionSplitSlide(Ref<DisplayObject> left, Ref<DisplayObject> right, double seconds, std::string easing,
        const Value& leftFrom, const Value& leftTo, const Value& rightFrom, const Value& rightTo);

    void start(Callback<> onComplete) override;
    void cleanUp() override;

protected:
    void onDispose() override;

private:
    Ref<DisplayObject> _targetRight;
    Ref<Tween> _tweenRight;
    Point _rightFrom;
    Point _rightTo;
};

} // namespace corvex
