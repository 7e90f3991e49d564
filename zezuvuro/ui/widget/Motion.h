#pragma once

#include "corvex/ui/SpriteBase.h"

#include <optional>
#include <vector>

namespace stage {
class Tween;
}

namespace zezuvuro {

using namespace corvex;

/// One short animation at a time: steps that follow each other on one sprite. A new animation replaces the old one.
///
///     _pulse.play(_icon, {{0.2, "easeOut", {.scale = 1.2}}, {0.2, "easeOutBack", {.scale = 1}}});
///
/// It runs on the sprite's ticks, and a long tick slows it down instead of making it jump.
class Motion {
public:
    struct Goal {
        std::optional<double> scale = {};
        std::optional<Point> stretch = {}; ///< In place of the scale: across and down, to squash something.
        std::optional<double> alpha = {};
        std::optional<Point> position = {};
        std::optional<double> height = {};
    };
    struct Step {
        double seconds;
        std::string_view easing = "linear";
        Goal goal = {};
    };
    static Step wait(double seconds) { return {seconds}; }
    /// The most that one tick moves an animation on: two frames.
    static double maxTickSeconds();

    /// `onEnd` is not called for an animation that is stopped or replaced.
    void play(const Ref<SpriteBase>& sprite, const std::vector<Step>& steps, WeakCallback<> onEnd = {});
    /// Leaves the sprite as it is.
    void stop();
    bool isPlaying() const;

private:
    WeakRef<SpriteBase> _sprite;
    std::vector<WeakRef<Tween>> _tweens;
};

} // namespace zezuvuro
