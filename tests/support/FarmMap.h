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

/// How often a point of the stage is painted on average. Every quad counts with all of its area that lies on the stage,
/// however transparent it is there.
double averageOverdraw(const DrawList& list, const Stage& stage);

} // namespace zezuvuro
