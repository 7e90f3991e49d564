#pragma once

#include "base/Callback.h"
#include "zezuvuro/data/rewards/RewardType.h"

#include <cstdint>
#include <string>

namespace zezuvuro {

using namespace base;

struct AwardData;
struct InputResourceData;
class PlayerInfo;
struct Reason;

/// A reward on its way into the player's record.
struct RewardGrant {
    PlayerInfo& player;
    const Ref<AwardData>& award;
    const Reason& reason;
    const Ref<Object>& returnScreen; ///< Shown again after the player has chosen a place on the map.
};

/// One kind of reward, as a row of the table in rewardKinds.cpp. What the screens show of it is in
/// ui/flow/rewardLooks.cpp.
struct RewardKind {
    RewardType type;

    std::string_view nameId = {}; ///< Text id, where the name is always the same.
    /// Otherwise the name without an amount; "" for an unknown item.
    std::string (*name)(std::string_view item, bool isPlural) = nullptr;
    std::string_view image = {}; ///< Where it is always the same.
    /// Otherwise the name of an image; "" for none.
    std::string (*icon)(std::string_view item) = nullptr;
    std::uint32_t textColor = 0xFFFFFF;
    std::string_view categoryId = {}; ///< Text id, for the kinds that a chest announces by their category.
    // The tooltips of the whole kind: text ids
    std::string_view titleId = {};
    std::string_view useId = {};    ///< What it is good for.
    std::string_view sourceId = {}; ///< Where more of it comes from, for what something costs.

    /// False for an item that was withdrawn from the content. Without it, every item exists.
    bool (*exists)(std::string_view item) = nullptr;
    /// How much the player has, for what they have by number. Such rewards fly to their counters.
    double (*owned)(const PlayerInfo& player, std::string_view item) = nullptr;
    /// Takes a cost from the player. Without it, nothing costs this.
    void (*pay)(PlayerInfo& player, const InputResourceData& cost) = nullptr;
    /// Without it, there is always room.
    bool (*hasRoom)(const PlayerInfo& player, int quantity) = nullptr;

    /// Gives the player the reward at once. Returns false, and reports why, if it cannot be granted.
    bool (*grant)(const RewardGrant& grant) = nullptr;
    /// In place of `grant`, for what the player has only once it stands on the map. Calls back when they have chosen.
    void (*place)(const RewardGrant& grant, const Callback<void(bool isPlaced)>& onPlaced) = nullptr;
    /// The player places or opens it later, so it waits in the gift box on most of the roads in RewardRoute.cpp.
    bool isGift = false;
    /// The map asks the player for a place.
    bool isPlaced = false;
    /// Each takes a place of its own in the gift box.
    bool comesOneByOne = false;
    /// Somebody who cannot wait in the gift box.
    bool isPerson = false;
};

} // namespace zezuvuro
