#pragma once

#include "base/Callback.h"

namespace corvex {

using namespace base;

class NativeVideoPlayer;

/// Something that shows a film.
class IVideoPlayer {
public:
    /// Called with the player at the end of the film, and when it is stopped.
    virtual void setOnComplete(WeakCallback<void(const Ref<NativeVideoPlayer>&)> callback) = 0;
    virtual void play() = 0;
    virtual void stop(bool dispose = true) = 0;
    virtual void pause() = 0;
    virtual void resume() = 0;
    virtual void resize() = 0;

protected:
    ~IVideoPlayer() = default;
};

} // namespace corvex
