#pragma once

#include "tests/support/RunningGame.h"
#include "zezuvuro/ui/screen/homeScreen/HomeScreen.h"

namespace zezuvuro {

/// The record of a new player after a FarmScript. Only while no game runs.
Value farmAfter(std::string_view script);
/// The same for tools/farms/everything.farm.
Value crowdedFarm();
/// Starts the game with this record as the player's own, and waits for the farm.
void startWithFarm(RunningGame& game, const Value& record);

Ref<HomeScreen> homeScreen();

/// The place that is painted most often. Every quad counts with all of its area, however transparent it is there.
struct Overdraw {
    int times = 0;
    Point place;

    static Overdraw of(const DrawList& list);
    /// Anywhere on the map, seen or not, at this moment. The place is one of the map. Needs graphics.
    static Overdraw onTheMap(RunningGame& game);
};

} // namespace zezuvuro
