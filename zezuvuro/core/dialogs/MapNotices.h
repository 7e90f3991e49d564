#pragma once

#include "base/Callback.h"
#include "corvex/core/Runtime.h"

#include <deque>

namespace zezuvuro {

using namespace corvex;

/// News that wait until nothing covers the home map, so that they never come between the player and another screen. See
/// DialogOptions::waitsForMap.
class MapNotices : public Object {
public:
    static constexpr Life life = Life::untilAnyRestart;
    static Ref<MapNotices> instance() { return Runtime::current().service<MapNotices>(); }

    /// What the map shows by itself is news only to a player who was elsewhere.
    enum class Kind { whenBare, onlyOnArrival };

    void add(Callback<> show, Kind kind = Kind::whenBare) { _waiting.push_back({std::move(show), kind}); }
    bool isEmpty() const { return _waiting.empty(); }
    /// The player comes from a start, the grow room or another farm. News that wait come at once, before the player
    /// begins to do something.
    void arrive() { _isArriving = true; }
    /// A greeting, such as the daily reward, has come first.
    void endArrival() { _isArriving = false; }
    /// Called by the home map in each frame. Shows the oldest one when nothing has covered the map for a moment:
    /// another dialog may follow the last one. `isMapCalm` is false while rewards fly there.
    void update(double millis, bool isMapBare, bool isMapCalm)
    {
        constexpr double millisToSettle = 600;
        _bareMillis = isMapBare && isMapCalm ? _bareMillis + millis : 0;
        if (!isMapBare)
            return;
        const bool isArriving = std::exchange(_isArriving, false) && isMapCalm;
        if (!isArriving)
            std::erase_if(_waiting, [](const Notice& notice) { return notice.kind == Kind::onlyOnArrival; });
        if (_waiting.empty() || (!isArriving && _bareMillis < millisToSettle))
            return;
        const Callback<> show = std::move(_waiting.front().show);
        _waiting.pop_front();
        show();
    }

private:
    struct Notice {
        Callback<> show;
        Kind kind;
    };

    std::deque<Notice> _waiting;
    double _bareMillis = 0;
    bool _isArriving = true;
};

} // namespace zezuvuro
