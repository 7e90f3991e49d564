#pragma once

#include "tests/support/ScreenWorld.h"

namespace zezuvuro {

/// A farm, and the screens that are opened on it one after the other. A new screen is a line in the file of a tour.
struct Tour {
    struct Visit {
        std::string language = "en";
        bool isOnTallPhone = false;                         ///< Of 720 × 1560 pixels.
        int rounds = 1;                                     ///< In each, all screens are opened in their order.
        int times = 1;                                      ///< That each is opened in a row, if the farm allows it.
        std::function<void(ScreenWorld::Options&)> prepare; ///< May change how the farm is started.
        std::function<void()> beforeOpening;                ///< Runs before each.
        std::function<void(ScreenWorld&)> whenOpen;         ///< Runs when each is there.
        std::function<void(ScreenWorld&)> afterRound;
    };

    const char* name;
    /// Failures are those of the running test. PICTURES=folder has a picture of each screen.
    std::function<void(const Visit&)> run;
};

/// They open nearly every screen of the game.
std::vector<Tour> allTours();

} // namespace zezuvuro
