#include "zezuvuro/data/serialization/transform/transforms.h"

namespace zezuvuro {

std::span<const SaveTransform> allTransforms()
{
    static constexpr SaveTransform all[] = {
        {"JobListEncapsulationTransform", wrapJobList},
        {"TutorialFixAndEndlessWaterBugfixReset", endOrRestartStartTutorial},
        {"UpgradeIdentifierTransform", identifyRunningUpgrade},
        {"TutorialWaitForDragAndTapFix", renameKeysOfDragWaits},
        {"TutorialIsometricTapFilterFixTransform", keepTapsFromMap},
        {"TutorialDisableHandymanButtonFix", disableHandymanButton},
        {"ConvertQuestIdToStringTransform", nameQuests},
        {"TutorialHideWorkshopFix", hideWorkshop},
        {"RemoveQuestCharacterTileTransform", removeQuestCharacterTile},
        {"ContraptionUpgradeLevelTransform", startRaccoonAtLevelOne},
        {"JobListPlantToItemTransform", renamePlantsOfJobs},
        {"PlotListResetTransform", emptyMap},
        {"RecentUpgradesPlotDataKeyTransform", shortenPlotKeys},
        {"TutorialHomeScreenScrollFix", lockHomeScreenScrolling},
        {"TutorialMinimalisticScreenTransform", hideWhatStartTutorialDoesNotNeed},
        {"TutorialWaitForTilesTransform", waitForTiles},
        {"TutorialWaitForGrowOpPanelsTransform", waitForGrowRoomPlots},
        {"PlotListMoveGrowOpTransform", moveGrowRoom},
        {"MoveBusStopTransform", moveBusStop},
        {"RaccoonTeaserShowGrowOpScreenFix", openGrowRoomInRaccoonTeaser},
        {"RemoveMillBushTransform", removeBushAtMill},
        {"GarageTransform", addGarage},
        {"KarmaTrailerTransform", addKarmaTrailer},
        {"DezoTransform", addDezosPlace},
        {"ObstacleAchievementTransform", countRemovedObstacles},
        {"LegacyWorkerTransform", numberWorkers},
        {"CurrentlyDoingJobPlantToItemTransform", renamePlantsOfRunningJob},
        {"AcapulcoGoldTransform", renameCoinPlant},
        {"InitialWorkerTransform", addInitialWorkers},
        {"QuestsTwoTransform", [](Value) {}}, // Records remember it, so its place stays.
        {"gizmoUpgradeTransform", mergeGizmos},
        {"OfferTileTransform", addOfferBoard},
    };
    return all;
}

} // namespace zezuvuro
