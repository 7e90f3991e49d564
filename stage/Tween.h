#pragma once

#include "base/ClassRegistry.h"
#include "stage/Animatable.h"
#include "stage/Easing.h"

#include <vector>

namespace stage {

/// Moves numbers of one object from where they are to where they should be.
///
///     auto tween = make<Tween>(coin, 0.5, "easeOutBack");
///     tween->moveTo(100, 40);
///     tween->setOnComplete(method<&Reward::onLanded>(this));
///     addAnimatable(tween);
///
/// The delay passes, the start function runs, and only then are the start values read. Each advance writes the numbers
/// through the object's own setters and calls the update function. At the end the end values are written exactly, the
/// tween asks to be removed, and last it calls its completion function, which may set the same tween up again.
/// Without any number it is a plain wait.
///
/// The completion function keeps its receiver alive, so a receiver that holds its tween in a member passes it to own().
class Tween : public Animatable {
public:
    enum class Repeat {
        never,
        endless,      // Each time from the same start values.
        backAndForth, // Endless as well.
    };

    explicit Tween(Ref<Object> target, double seconds, std::string_view easing = "linear");

    /// Makes it a new tween, as if just constructed. The old one's functions are not called any more.
    void reset(Ref<Object> target, double seconds, std::string_view easing = "linear");

    // For display objects.
    void moveTo(double x, double y);
    void scaleTo(double scale);
    void fadeTo(double alpha);
    void turnTo(double radians);
    /// The additive colour, the same for all three channels.
    void addColorTo(double channel);
    /// Animates any numeric property of the target, given by its getter and setter:
    ///     tween->animate<&GlowFilter::blur, &GlowFilter::setBlur>(50);
    ///     tween->animate<&CardBar::shownCards>(owned);
    /// Throws when the target is of another class.
    template <auto Get, auto Set = nullptr> void animate(double end);
    /// For names that come from data. Throws when the target has no such number.
    void animate(const ClassRegistry& classes, std::string_view name, double end);

    double delay() const { return _delay; }
    void setDelay(double seconds) { _delay = seconds; }
    void setRepeat(Repeat repeat) { _repeat = repeat; }
    void setOnStart(Callback<> call) { _onStart = std::move(call); }
    void setOnUpdate(WeakCallback<> call) { _onUpdate = std::move(call); }
    void setOnComplete(Callback<> call) { _onComplete = std::move(call); }

    /// Started on the same list when this tween is complete.
    const Ref<Tween>& nextTween() const { return _nextTween; }
    void setNextTween(Ref<Tween> tween) { _nextTween = std::move(tween); }

    const Ref<Object>& target() const { return _target; }
    bool isComplete() const { return _state == State::complete; }

    /// May be called by hand: a large number makes the tween land at once.
    void advanceTime(double seconds) override;

protected:
    void onDispose() override;

private:
    enum class State : std::uint8_t { waiting, running, complete };

    /// One number of the target.
    struct Track {
        double (*read)(const Track& track, Object& target);
        void (*write)(const Track& track, Object& target, double value);
        const ClassInfo::Member* member = nullptr; // Only for properties that are given by name.
        double end = 0;
        double start = 0;
    };

    template <class Owner, class Member> static Owner* ownerOf(Member Owner::*);
    template <class Parameter, class Owner, class Result> static Parameter parameterOf(Result (Owner::*)(Parameter));
    [[noreturn]] void throwWrongTarget(const std::type_info& needed) const;

    double progressAt(double time) const;

    Ref<Object> _target;
    double _seconds = 0;
    Easing _easing = nullptr;
    Repeat _repeat = Repeat::never;
    State _state = State::waiting;
    int _resets = 0;
    double _delay = 0;
    double _elapsed = 0; // Including the delay.
    std::vector<Track> _tracks;
    Callback<> _onStart;
    WeakCallback<> _onUpdate;
    Callback<> _onComplete;
    Ref<Tween> _nextTween;
};

template <auto Get, auto Set> void Tween::animate(double end)
{
    using Owner = std::remove_pointer_t<decltype(ownerOf(Get))>;
    if (!as<Owner>(_target))
        throwWrongTarget(typeid(Owner));

    Track track{};
    track.end = end;
    if constexpr (std::is_member_object_pointer_v<decltype(Get)>) {
        using Number = std::remove_cvref_t<decltype(std::declval<Owner&>().*Get)>;
        track.read = [](const Track&, Object& target) { return static_cast<double>(static_cast<Owner&>(target).*Get); };
        track.write = [](const Track&, Object& target, double value) {
            static_cast<Owner&>(target).*Get = static_cast<Number>(value);
        };
    } else {
        using Number = std::remove_cvref_t<decltype(parameterOf(Set))>;
        track.read = [](const Track&, Object& target) {
            return static_cast<double>((static_cast<Owner&>(target).*Get)());
        };
        track.write = [](const Track&, Object& target, double value) {
            (static_cast<Owner&>(target).*Set)(static_cast<Number>(value));
        };
    }
    _tracks.push_back(track);
}

} // namespace stage
