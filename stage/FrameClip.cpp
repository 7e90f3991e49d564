#include "stage/FrameClip.h"

#include "base/Error.h"

namespace stage {

namespace {

const Ref<Texture>& firstOf(const std::vector<Ref<Texture>>& frames)
{
    if (frames.empty())
        throw ArgumentError("A frame clip needs at least one frame.");
    return frames.front();
}

} // namespace

class FrameClip::Animation final : public Animatable {
public:
    explicit Animation(FrameClip& clip) : _clip(&clip) {}

    void advanceTime(double seconds) override
    {
        if (Ref<FrameClip> clip = _clip.lock(); clip && !clip->isDisposed())
            clip->advanceTime(seconds);
        else
            dispatch(removeRequest);
    }

private:
    WeakRef<FrameClip> _clip;
};

FrameClip::FrameClip(std::vector<Ref<Texture>> frames, int framesPerSecond)
    : Image(firstOf(frames)), _frames(std::move(frames)), _framesPerSecond(framesPerSecond)
{
}

void FrameClip::onConstruct()
{
    Image::onConstruct();
    _animation = make<Animation>(*this);
}

void FrameClip::setCurrentFrame(int frame)
{
    if (frame < 0 || frame >= numFrames())
        throw ArgumentError("A clip of ", numFrames(), " frames has no frame ", frame, ".");
    _currentFrame = frame;
    _secondsInFrame = 0;
    setTexture(_frames[static_cast<std::size_t>(frame)]);
}

void FrameClip::stop()
{
    pause();
    setCurrentFrame(0);
}

void FrameClip::advanceTime(double seconds)
{
    if (!_isPlaying || _framesPerSecond <= 0)
        return;
    double left = _secondsInFrame + seconds;
    while (_isPlaying && left * _framesPerSecond >= 1 - 1e-9) {
        left -= 1.0 / _framesPerSecond;
        bool isLast = _currentFrame == numFrames() - 1;
        if (!isLast) {
            setCurrentFrame(_currentFrame + 1);
            continue;
        }
        if (_loops)
            setCurrentFrame(0);
        else
            pause();
        dispatch(completed);
        if (isDisposed())
            return;
    }
    if (_isPlaying)
        _secondsInFrame = left;
}

void FrameClip::onDispose()
{
    _isPlaying = false;
    _frames.clear();
    Image::onDispose();
}

} // namespace stage
