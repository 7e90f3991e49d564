#pragma once

#include "base/Text.h"
#include "corvex/analytics/AnalyticsManager.h"
#include "zezuvuro/analytics/AnalyticEvents.h"

namespace zezuvuro {

/// Reports to analytics everything that goes into a production building, a slacker or a gizmo at one start: one event
/// for each input, all with the same hash id, which names the inputs: "mint_3:coins_5:".
class FeedEvents {
public:
    FeedEvents(std::string source, int level) : _source(std::move(source)), _level(level) {}

    void add(std::string_view item, int quantity)
    {
        _events.push_back(make<ContraptionEvent>(_source, "feed", item, quantity, _level));
        _hashId += concat({item, "_", quantity, ":"});
    }
    void send()
    {
        std::vector<Ref<QuentaEvent>> events;
        for (const Ref<ContraptionEvent>& event : _events) {
            event->setHashId(_hashId);
            events.push_back(event);
        }
        AnalyticsManager::instance()->sendBatchAnalytic(events);
    }

private:
    std::string _source;
    int _level;
    std::vector<Ref<ContraptionEvent>> _events;
    std::string _hashId;
};

} // namespace zezuvuro
