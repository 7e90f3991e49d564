#pragma once

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/core/IUpdateable.h"

#include <deque>
#include <string>

namespace zezuvuro {

using namespace corvex;

/// Sends events on to Firebase, one with each tick of the loop, so that many at once do not hold up the game.
class FirebaseLogger : public IAnalyticLogger, public IUpdateable {
public:
    void logEvent(const Ref<QuentaEvent>& event) override;
    void update(double millis) override;

protected:
    void onConstruct() override;

private:
    void onPlayerInfoUpdated(Event& event);

    struct Entry {
        std::string name;
        Value parameters;
    };
    std::deque<Entry> _waiting;
    Value _screenView; // Only the latest one counts.
};

} // namespace zezuvuro
