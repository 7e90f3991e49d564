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

    void add(Callback<> show) { _waiting.push_back(std::move(show)); }
    bool isEmpty() const { return _waiting.empty(); }
    /// Called by the home map in each frame. Shows the oldest one when nothing has covered the map for a moment:
    /// another dialog may follow the last one. At a start nothing has covered it yet, so the news come with the farm,
    /// before the player begins to do something.
    void update(double millis, bool isMapBare)
    {
        constexpr double millisToSettle = 600;
        _wasBare |= isMapBare;
        _wasCovered |= _wasBare && !isMapBare;
        _bareMillis = isMapBare ? _bareMillis + millis : 0;
        if (_waiting.empty() || !isMapBare || (_wasCovered && _bareMillis < millisToSettle))
            return;
        const Callback<> show = std::move(_waiting.front());
        _waiting.pop_front();
        show();
    }

private:
    std::deque<Callback<>> _waiting;
    double _bareMillis = 0;
    bool _wasBare = false;
    bool _wasCovered = false; // After it was bare.
};

} // namespace zezuvuro
