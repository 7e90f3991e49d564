#pragma once

#include "base/Callback.h"
#include "corvex/core/Runtime.h"

#include <algorithm>
#include <map>
#include <string>

namespace zezuvuro {

using namespace corvex;

/// What the game shows by itself, one after the other and never between the player and another screen: first news, also
/// in the grow room, then finished upgrades and new items that need a place, which wait for the map.
class Turns : public Object {
public:
    static constexpr Life life = Life::untilAnyRestart;
    static Ref<Turns> instance() { return Runtime::current().service<Turns>(); }

    enum Kind { news, upgrades, newItem };

    /// What has a `text` waits only once, however often it is added.
    void add(Kind kind, Callback<> begin, std::string_view text = "")
    {
        const auto isSame = [text](const auto& waiting) { return waiting.second.text == text; };
        if (text.empty() || std::ranges::none_of(_waiting, isSame))
            _waiting.emplace(kind, Waiting{std::string(text), std::move(begin)});
    }
    bool isWaiting(Kind kind) const { return _waiting.contains(kind); }
    /// Called by a free screen in each frame. New items, which the player has just asked for, do not wait for its rest.
    void beginNext(bool isScreenAtRest)
    {
        const auto next = _waiting.begin();
        if (next == _waiting.end() || (next->first != newItem && !isScreenAtRest))
            return;
        const Callback<> begin = std::move(next->second.begin);
        _waiting.erase(next);
        begin();
    }

private:
    struct Waiting {
        std::string text;
        Callback<> begin;
    };
    std::multimap<Kind, Waiting> _waiting;
};

} // namespace zezuvuro
