#include "corvex/core/action/VideoAction.h"

#include "corvex/core/action/ActionQueue.h"
#include "corvex/core/ObjectConstructor.h"
#include "corvex/core/ScreenManager.h"
#include "corvex/events/CuePointEvent.h"
#include "corvex/ui/widget/IntegratedVideoPlayer.h"

namespace corvex {

void PauseVideoAction::start()
{
    Action::start();
    if (targetVideo)
        targetVideo->pause();
    complete();
}

void ResumeVideoAction::start()
{
    Action::start();
    if (targetVideo)
        targetVideo->resume();
    complete();
}

VideoAction::VideoAction(std::string path, int width, int height, const Value& cues)
    : _path(std::move(path)), _width(width), _height(height)
{
    for (const Value& cue : cues.items())
        _cues.set(Name(toText(cue["name"])), cue["actions"]);
}

void VideoAction::start()
{
    Action::start();
    if (_video) // It was paused as a step; its film went on.
        return;
    _video = make<IntegratedVideoPlayer>(_path);
    _video->setWidth(_width);
    _video->setHeight(_height);
    _video->setOnComplete(method<&VideoAction::onVideoComplete>(this));
    _video->listen(Events::CUE_POINT_EVENT, method<&VideoAction::onCuePoint>(this));
    _video->listen(Events::VIDEO_ERROR, method<&VideoAction::onVideoError>(this));

    _screen = make<ScreenBase>();
    _screen->addChild(_video);
    _screen->setupFromLayout(Value::record(
        {{"id", "video"}, {"isModal", true}, {"useScreenSpace", true}, {"hAlign", "center"}, {"vAlign", "center"}}));
    ScreenManager::instance()->pushScreen(ScreenManager::SCREEN_LAYER_DIALOG, _screen);
    _video->play();
}

void VideoAction::onCuePoint(Event& event)
{
    const std::string& name = static_cast<CuePointEvent&>(event).cueName();
    const Value* const steps = _cues.find(name);
    if (!steps)
        return;
    auto queue = make<ActionQueue>();
    for (const Value& step : steps->items()) {
        const Ref<Action> action = ObjectConstructor::instance()->create<Action>(step);
        if (const auto control = as<VideoControlAction>(action))
            control->targetVideo = _video;
        queue->enqueueAction(action);
    }
    _queues.set(Name(name), queue);
    queue->start();
}

void VideoAction::onVideoError()
{
    if (_video) // Else the screen would stay, and nothing could be touched any more.
        _video->stop(false);
}

void VideoAction::onVideoComplete()
{
    if (const Ref<IntegratedVideoPlayer> video = std::exchange(_video, nullptr))
        video->removeFromParent(Then::dispose);
    if (const Ref<ScreenBase> screen = std::exchange(_screen, nullptr))
        ScreenManager::instance()->popScreen(screen->layerName(), screen);
    complete();
}

void VideoAction::onDispose()
{
    if (_video)
        _video->stop(false);
    Action::onDispose();
}

} // namespace corvex
