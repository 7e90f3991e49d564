#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "zezuvuro/ui/screen/workers/DezoInfoScreen.h"
#include "zezuvuro/ui/screen/workers/JobQuestInfoScreen.h"
#include "zezuvuro/ui/screen/workers/population/PopulationGrowthScreen.h"
#include "zezuvuro/ui/screen/workers/population/PopulationOverlay.h"
#include "zezuvuro/ui/screen/workers/population/PopulationSignScreen.h"
#include "zezuvuro/ui/screen/workers/RaccoonJobQuestInfoScreen.h"
#include "zezuvuro/ui/screen/workers/SlackerContraptionInfoScreen.h"
#include "zezuvuro/ui/screen/workers/SlackerQuestInfoScreen.h"
#include "zezuvuro/ui/screen/workers/WorkerPlacementScreen.h"
#include "zezuvuro/ui/screen/workers/WorkerProfile.h"

void zezuvuro::registerWorkerClasses(base::ClassRegistry& classes)
{
    auto workers = classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.screen.workers");
    workers.add<DezoInfoScreen, ScreenBase>("DezoInfoScreen");
    workers.add<JobQuestInfoScreen, ScreenBase>("JobQuestInfoScreen");
    workers.add<PopulationGrowthScreen, ScreenBase>("PopulationGrowthScreen");
    workers.add<PopulationOverlay, SpriteBase>("PopulationOverlay");
    workers.add<PopulationSignScreen, ScreenBase>("PopulationSignScreen");
    workers.add<RaccoonJobQuestInfoScreen, ScreenBase>("RaccoonJobQuestInfoScreen");
    workers.add<SlackerContraptionInfoScreen, ScreenBase>("SlackerContraptionInfoScreen");
    workers.add<SlackerQuestInfoScreen, ScreenBase>("SlackerQuestInfoScreen");
    workers.add<WorkerPlacementScreen, ScreenBase>("WorkerPlacementScreen");
    workers.add<WorkerProfile, SpriteBase>("WorkerProfile");
}
