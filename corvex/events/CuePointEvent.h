#pragma once

#include "base/Events.h"
#include "corvex/events/Events.h"

#include <string>

namespace corvex {

using namespace base;

/// A video has reached a cue point that is stored in its file.
class CuePointEvent : public Event {
public:
    CuePointEvent(Ref<EventDispatcher> video, std::string name, std::string type, double seconds, Value parameters,
        Reach reach = Reach::target)
        : Event(Events::CUE_POINT_EVENT, video, reach)
        , _cueName(std::move(name))
        , _cueType(std::move(type))
        , _videoTime(seconds)
        , _parameters(std::move(parameters))
    {
    }

    const std::string& cueName() const { return _cueName; }
    const std::string& cueType() const { return _cueType; }
    /// In seconds.
    double videoTime() const { return _videoTime; }
    const Value& parameters() const { return _parameters; }
    /// The player.
    Ref<EventDispatcher> video() const { return data().as<EventDispatcher>(); }

private:
    std::string _cueName;
    std::string _cueType;
    double _videoTime;
    Value _parameters;
};

} // namespace corvex
