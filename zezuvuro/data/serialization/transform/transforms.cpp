/*
 * Holds the table of migrations that TransformManager walks from top to bottom. The version of the
 * last row is also the data version of the game, which is why new rows belong at the end. Rows of
 * the same version depend on their order as well: the job list is wrapped before its plants are
 * renamed, and workers are numbered before initial ones are added.
 */
#include "zezuvuro/data/serialization/transform/transforms.h"

#include <algorithm>

namespace zezuvuro {

std::span<const SaveTransform> allTransforms()
{
    // Static, because the returned span points into this array after the function has ended.
    static constexpr SaveTransform all[] = {
        {"JobListEncapsulationTransform", wrapJobList, 33},
        {"TutorialFixAndEndlessWaterBugfixReset", endOrRestartStartTutorial, 33},
        {"UpgradeIdentifierTransform", identifyRunningUpgrade, 33},
        {"TutorialWaitForDragAndTapFix", renameKeysOfDragWaits, 33},
        {"TutorialIsometricTapFilterFixTransform", keepTapsFromMap, 33},
        {"TutorialDisableHandymanButtonFix", disableHandymanButton, 33},
        {"ConvertQuestIdToStringTransform", nameQuests, 33},
        {"TutorialHideWorkshopFix", hideWorkshop, 33},
        {"RemoveQuestCharacterTileTransform", removeQuestCharacterTile, 33},
        {"ContraptionUpgradeLevelTransform", startRaccoonAtLevelOne, 33},
        {"JobListPlantToItemTransform", renamePlantsOfJobs, 33},
        {"PlotListResetTransform", emptyMap, 33},
        {"RecentUpgradesPlotDataKeyTransform", shortenPlotKeys, 33},
        {"TutorialHomeScreenScrollFix", lockHomeScreenScrolling, 33},
        {"TutorialMinimalisticScreenTransform", hideWhatStartTutorialDoesNotNeed, 33},
        {"TutorialWaitForTilesTransform", waitForTiles, 33},
        {"TutorialWaitForGrowOpPanelsTransform", waitForGrowRoomPlots, 33},
        {"PlotListMoveGrowOpTransform", moveGrowRoom, 33},
        {"MoveBusStopTransform", moveBusStop, 33},
        {"RaccoonTeaserShowGrowOpScreenFix", openGrowRoomInRaccoonTeaser, 33},
        {"RemoveMillBushTransform", removeBushAtMill, 33},
        {"GarageTransform", addGarage, 33},
        {"KarmaTrailerTransform", addKarmaTrailer, 33},
        {"DezoTransform", addDezosPlace, 33},
        {"ObstacleAchievementTransform", countRemovedObstacles, 33},
        {"LegacyWorkerTransform", numberWorkers, 33},
        {"CurrentlyDoingJobPlantToItemTransform", renamePlantsOfRunningJob, 33},
        {"AcapulcoGoldTransform", renameCoinPlant, 33},
        {"InitialWorkerTransform", addInitialWorkers, 33},
        {"QuestsTwoTransform", [](Value) {}, 33}, // Records remember it, so its place stays.
        {"gizmoUpgradeTransform", mergeGizmos, 33},
        {"OfferTileTransform", addOfferBoard, 33},
    };
    // A record of version 33 has the age 0, so checkAndApplyTransform() returns before it looks at
    // any uid. One more row with 33 stops the build here, while a row with 34 leaves the count at
    // 32.
    static_assert(std::ranges::count(all, 33, &SaveTransform::version) == 32,
        "Today's farms have the version 33: a new migration would never reach them.");
    return all;
}

} // namespace zezuvuro
