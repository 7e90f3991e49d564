#pragma once

#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/data/static/Definition.h"

namespace zezuvuro {

/// One level of the player. Its key is its number, from "1" without gaps.
struct PlayerLevelData : Definition {
    PlayerLevelData(std::string key, const Value& data) : Definition(std::move(key), data)
    {
        rewards(); // A record without readable ones is at fault.
    }

    /// Experience from the level below to this one.
    const int xp = intOrThrow("xp");
    /// New awards at each call, to be granted.
    std::vector<Ref<AwardData>> rewards() const { return listOf<AwardData>("rewards"); }

    static int getMaxLevel() { return static_cast<int>(allDefinitions<PlayerLevelData>().size()); }
    /// Empty above the highest level.
    static Ref<PlayerLevelData> getLevelDataForLevel(int level)
    {
        return findDefinition<PlayerLevelData>(numberToText(level));
    }
};

} // namespace zezuvuro
