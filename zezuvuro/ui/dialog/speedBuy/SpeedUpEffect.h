#pragma once

#include "corvex/ui/SpriteBase.h"

namespace zezuvuro {

using namespace corvex;

class PuppetView;

/// Shows what a watched video has done to a clock. The old time stays for a moment, while the video's window goes away;
/// then sparkles run over the clock, which swells and glows, and jumps to the new time.
///
/// Keys: "sparkleScale" (1), "timerTextScaleFactor" (1.3).
class SpeedUpEffect : public SpriteBase {
public:
    void setupFromLayout(const Value& itemDescriptor) override;

    /// The sparkles run at the place that the effect has in the layout, moved to the height of the clock.
    void play(const Ref<DisplayObject>& clock);
    /// True from play() until the clock is at its largest: it should not be updated meanwhile.
    bool holdsClock() const { return _holdsClock; }
    /// True while the sparkles run, which is not during the pause before them.
    bool isPlaying() const { return _isPlaying; }

private:
    void sparkle();
    void pulse();
    void onPulseEnded();
    void onSparklesEnded();

    double _sparkleScale = 1;
    double _clockScale = 1.3;
    Ref<DisplayObject> _clock;
    Ref<PuppetView> _sparkles; // Loaded with the first video.
    Ref<Animatable> _pause;
    bool _holdsClock = false;
    bool _isPlaying = false;
};

} // namespace zezuvuro
