#pragma once

#include "stage/Animatable.h"
#include "stage/Image.h"

#include <vector>

namespace stage {

/// An image that shows one texture after the other, over and over.
///
///     auto clip = make<FrameClip>(atlas->getTextures("Smoke"), 24);
///     display->frameClock()->add(clip->animation());
class FrameClip : public Image {
public:
    /// Announced each time that the last frame has been shown. Does not bubble.
    static constexpr const char* completed = "complete";

    /// Throws when there are no frames.
    explicit FrameClip(std::vector<Ref<Texture>> frames, int framesPerSecond = 12);

    /// What a clock or a list moves on. It keeps neither the clip nor its textures alive.
    const Ref<Animatable>& animation() const { return _animation; }

    int numFrames() const { return static_cast<int>(_frames.size()); }
    /// The first frame is 0.
    int currentFrame() const { return _currentFrame; }
    void setCurrentFrame(int frame);
    /// At 0 the clip stands still.
    int framesPerSecond() const { return _framesPerSecond; }
    void setFramesPerSecond(int framesPerSecond) { _framesPerSecond = framesPerSecond; }
    bool loops() const { return _loops; }
    void setLoops(bool loops) { _loops = loops; }

    bool isPlaying() const { return _isPlaying; }
    void play() { _isPlaying = true; }
    void pause() { _isPlaying = false; }
    /// Pauses at the first frame.
    void stop();

protected:
    void onConstruct() override;
    void onDispose() override;

private:
    class Animation;

    void advanceTime(double seconds);

    std::vector<Ref<Texture>> _frames;
    int _framesPerSecond;
    int _currentFrame = 0;
    double _secondsInFrame = 0;
    bool _isPlaying = true;
    bool _loops = true;
    Ref<Animatable> _animation;
};

} // namespace stage
