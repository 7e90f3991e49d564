#pragma once

#include "zezuvuro/data/rewards/RewardType.h"

#include <cstdint>
#include <string>

namespace zezuvuro {

/// How rewards look and what they are called.
struct AwardableData {
    /// False for something that the content does not have (any more), and for a kind that only newer games know. Gift
    /// boxes and saved rewards may hold it.
    static bool exists(RewardType type, std::string_view item);
    /// Name of an image; "" for none.
    static std::string getIconForReward(RewardType type, std::string_view item);
    /// "Bread" for one, "3 Breads" for more.
    static std::string getNameForAward(RewardType type, std::string_view item, int quantity);
    /// What to write after the quantity: "Coin" after 1, "Coins" after 3.
    static std::string getNounForAward(RewardType type, std::string_view item, int quantity);
    static std::uint32_t getTextColorForReward(RewardType type, std::string_view item);
};

} // namespace zezuvuro
