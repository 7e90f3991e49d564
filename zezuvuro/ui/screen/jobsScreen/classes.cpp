#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "zezuvuro/ui/screen/jobsScreen/JobListItem.h"
#include "zezuvuro/ui/screen/jobsScreen/JobsScreen.h"
#include "zezuvuro/ui/screen/jobsScreen/OrderPanel.h"
#include "zezuvuro/ui/widget/VehicleMultipliers.h"

void zezuvuro::registerJobsScreenClasses(base::ClassRegistry& classes)
{
    auto package = classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.screen.jobsScreen");
    package.add<JobsScreen, ScreenBase>("JobsScreen");
    package.add<JobListItem, ButtonBase>("JobListItem");
    package.add<EventJobListItem, JobListItem>("EventJobListItem");
    package.add<OrderPanel, SpriteBase>("OrderPanel");
    package.add<VehicleMultipliers, SpriteBase>("VehicleMultipliers");
}
