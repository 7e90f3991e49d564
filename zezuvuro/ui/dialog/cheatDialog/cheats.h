#pragma once

/// What the buttons of the cheat dialog do. They change the own farm, also during a visit.
namespace zezuvuro::cheats {

void resetQuests();
void skipQuests();
void levelUp();
/// Their products are ready in a second.
void popSlackersAndGizmos();
/// The next collection brings every producer into maintenance.
void forceMaintenance();
void popWaterPumps();
/// During a visit only the spider mites go.
void clearGrowOp();
void zodavBuyOut();
void resetZodavDispensary();
void resetSpiderMites();
/// Does nothing unless fast mites are switched on.
void hurrySpiderMites();
void resetHelps();
void resetHelpRequests();
void softRestart();
/// Asks first.
void resetAccount();
void resetFreeChests();
void playRewardedVideo();

} // namespace zezuvuro::cheats
