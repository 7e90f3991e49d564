#pragma once

#include "tests/support/RoomWorld.h"
#include "tests/support/ServedContent.h"

namespace zezuvuro {

/// A farm at level 20 on which everything is under way, or a played one: for tests of what may happen to it.
struct StartedFarm {
    std::string name;
    ScreenWorld::Options options;
    /// Call once, after the first start.
    std::function<void(RoomWorld& world)> prepare;

    /// "busy", or "level20" and its like. See ScreenWorld::Options::playedFarm.
    static StartedFarm named(const std::string& name);

    /// For a game with long frames on a backend of its own, which serves this content as it changes.
    ScreenWorld::Options optionsOn(const ServedContent& content) const;
};

} // namespace zezuvuro
