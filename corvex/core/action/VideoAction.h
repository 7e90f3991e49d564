#pragma once

#include "base/OrderedMap.h"
#include "corvex/core/action/Action.h"

namespace corvex {

class IntegratedVideoPlayer;
class NativeVideoPlayer;
class ScreenBase;

/// A step that does something to a film that plays. The film's step sets which.
class VideoControlAction : public Action {
public:
    Ref<NativeVideoPlayer> targetVideo;
};

class PauseVideoAction : public VideoControlAction {
public:
    void start() override;
};

class ResumeVideoAction : public VideoControlAction {
public:
    void start() override;
};

/// Plays a film on a screen of its own, and completes with it. At the film's cue points other steps run beside it:
/// [{"name": "doorOpens", "actions": [{"classType": …}, …]}, …]
class VideoAction : public Action {
public:
    VideoAction(std::string path, int width, int height, const Value& cues = nullptr);

    void start() override;

protected:
    void onDispose() override;

private:
    void onCuePoint(Event& event);
    void onVideoComplete();
    void onVideoError();

    std::string _path;
    int _width;
    int _height;
    OrderedMap<Value> _cues; // The steps of each cue point, by its name.
    OrderedMap<Ref<Action>> _queues;
    Ref<IntegratedVideoPlayer> _video;
    Ref<ScreenBase> _screen;
};

} // namespace corvex
