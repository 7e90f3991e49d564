#pragma once

#include "zezuvuro/data/serialization/transform/TransformManager.h"

namespace zezuvuro {

// The functions of allTransforms(). A new migration is one of them and a row at the end of that table, with the next
// data version.

// mapTransforms.cpp
void removeQuestCharacterTile(Value record);
void emptyMap(Value record);
void moveGrowRoom(Value record);
void moveBusStop(Value record);
void removeBushAtMill(Value record);
void addGarage(Value record);
void addKarmaTrailer(Value record);
void addDezosPlace(Value record);
void countRemovedObstacles(Value record);
void addOfferBoard(Value record);

// tutorialTransforms.cpp
void endOrRestartStartTutorial(Value record);
void renameKeysOfDragWaits(Value record);
void keepTapsFromMap(Value record);
void disableHandymanButton(Value record);
void hideWorkshop(Value record);
void lockHomeScreenScrolling(Value record);
void hideWhatStartTutorialDoesNotNeed(Value record);
void waitForTiles(Value record);
void waitForGrowRoomPlots(Value record);
void openGrowRoomInRaccoonTeaser(Value record);

// jobTransforms.cpp
void wrapJobList(Value record);
void identifyRunningUpgrade(Value record);
void nameQuests(Value record);
void startRaccoonAtLevelOne(Value record);
void renamePlantsOfJobs(Value record);
void shortenPlotKeys(Value record);
void renamePlantsOfRunningJob(Value record);
void renameCoinPlant(Value record);

// workerTransforms.cpp
void numberWorkers(Value record);
void addInitialWorkers(Value record);
void mergeGizmos(Value record);

} // namespace zezuvuro
