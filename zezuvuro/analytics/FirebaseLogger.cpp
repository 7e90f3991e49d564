#include "zezuvuro/analytics/FirebaseLogger.h"

#include "base/Convert.h"
#include "corvex/analytics/QuentaScreenEvent.h"
#include "corvex/core/GameLoop.h"
#include "device/Device.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"

namespace zezuvuro {

void FirebaseLogger::onConstruct()
{
    GameLoop::instance()->addUpdateable(this);
    globalEvents()->listen(Events::PLAYER_INFO_UPDATED, method<&FirebaseLogger::onPlayerInfoUpdated>(this));
}

void FirebaseLogger::logEvent(const Ref<QuentaEvent>& event)
{
    if (const auto screen = as<QuentaScreenEvent>(event)) {
        _screenView = Value::record({{"screen_name", screen->screenName}, {"screen_class", screen->screenClass}});
        return;
    }
    Value parameters = event->eventData().copy(); // The other loggers need the record as it is.
    std::string name = event->name();
    if (name == "action") {
        name = toText(parameters["name"]);
        parameters.remove("name");
    }
    parameters.remove("event");
    parameters.remove("user");
    _waiting.push_back({std::move(name), parameters});
}

void FirebaseLogger::update(double)
{
    const Ref<device::Firebase>& firebase = Runtime::current().device().firebase;
    if (const Value view = std::exchange(_screenView, {}); view.isRecord())
        firebase->logEvent("screen_view", view);
    if (_waiting.empty())
        return;
    const Entry entry = std::move(_waiting.front());
    _waiting.pop_front();
    firebase->logEvent(entry.name, entry.parameters);
}

void FirebaseLogger::onPlayerInfoUpdated(Event& event)
{
    const auto change = event.data().as<PlayerInfoUpdateEventData>();
    if (const Ref<PlayerInfo> player = CoreEngine::playerInfo(); player && change && change->levelChanged)
        Runtime::current().device().firebase->setUserProperty("level", toText(player->level()));
}

} // namespace zezuvuro
