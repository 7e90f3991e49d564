#pragma once

#include "base/Callback.h"
#include "corvex/core/Runtime.h"

#include <map>

namespace zezuvuro {

using namespace corvex;

/// What the home map shows by itself, one after the other: first news, then finished upgrades, then new items that need
/// a place. It waits until nothing covers the own map, so that it never comes between the player and another screen.
class MapTurns : public Object {
public:
    static constexpr Life life = Life::untilAnyRestart;
    static Ref<MapTurns> instance() { return Runtime::current().service<MapTurns>(); }

    enum Kind { news, upgrades, newItem };

    void add(Kind kind, Callback<> begin) { _waiting.emplace(kind, std::move(begin)); }
    bool isWaiting(Kind kind) const { return _waiting.contains(kind); }
    /// Called by the home map in each frame in which it is free. News wait until it is at rest.
    void beginNext(bool isMapAtRest)
    {
        const auto next = _waiting.begin();
        if (next == _waiting.end() || (next->first == news && !isMapAtRest))
            return;
        const Callback<> begin = std::move(next->second);
        _waiting.erase(next);
        begin();
    }

private:
    std::multimap<Kind, Callback<>> _waiting;
};

} // namespace zezuvuro
