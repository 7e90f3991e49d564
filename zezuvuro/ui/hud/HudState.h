#pragma once

namespace zezuvuro {

/// What the HUD shows. Scripts use the numbers. The table in HudLooks.cpp says which elements belong to each state.
enum class HudState {
    hidden = 0,             ///< Nothing: most full screens.
    homeScreen = 1,         ///< The own farm's map.
    visiting = 2,           ///< Another player's farm.
    minimal = 3,            ///< Level badge and counters.
    visitingDispensary = 4, ///< Leaves everything as it is.
    dispensary = 5,         ///< Counters and notices.
    contraption = 6,        ///< Behind the dialog of a production building.
    moveMode = 7,           ///< The move bar with sell and confirm.
    moveModePurchase = 8,   ///< The move bar with purchase.
    experienceOnly = 9,     ///< The level badge.
    slidersOnly = 10,       ///< Notices: job board, dispensary, storage, stash.
    rewards = 11,           ///< Elements come in only to receive a reward.
    growOp = 12,            ///< The grow room.
    shopping = 13,          ///< Like `rewards`, but both counters stand: store, offers, card collection.
};

/// The buttons that Hud::setButtonVisibility() slides out of view and back.
enum class HudButton { home, stash, smartPhone, returnToMap, cornerStore, slider, karma, collection };

} // namespace zezuvuro
