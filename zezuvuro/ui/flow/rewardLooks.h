#pragma once

#include "corvex/ui/SpriteBase.h"
#include "zezuvuro/data/rewards/RewardType.h"

namespace zezuvuro {

using namespace corvex;

/// A reward on its way to the HUD.
struct FlightLook {
    std::string_view textId = "FLOATING_TEXT_ITEM";
    std::string_view colorKey = {}; ///< Of the layout. White without one.
    std::string_view image = {};    ///< Without one, it shows the figure or the flight's own icon.
};

/// What the screens show of one kind of reward, as a row of the table in rewardLooks.cpp. All members are optional.
struct RewardLook {
    RewardType type;

    /// A new figure that takes the place of the kind's image. Null for an item that the content does not have.
    Ref<SpriteBase> (*figure)(std::string_view item) = nullptr;
    /// Opens the dialog about the item above all others, only to look at.
    void (*openInfo)(std::string_view item) = nullptr;

    // The tooltip, where it depends on the item. Else the texts of the RewardKind are shown.
    std::string (*title)(RewardType type, std::string_view item, int quantity) = nullptr;
    std::string (*use)(std::string_view item) = nullptr; ///< What it is good for.

    FlightLook flight = {};
    std::string_view stashIconId = {}; ///< The stash button's icon, for what flies there.
};

/// One without anything for an unknown kind.
const RewardLook& lookOf(RewardType type);
/// Each currency has a flight of its own.
FlightLook flightLookOf(RewardType type, std::string_view item);

bool hasAwardInfo(RewardType type);
/// Does nothing for a kind that has no dialog.
void openAwardInfo(RewardType type, std::string_view item);

} // namespace zezuvuro
