#include "tests/support/gallery/tours.h"

#include "tests/support/gallery/Shot.h"
#include "zezuvuro/ui/dialog/news/NewsDialog.h"
#include "zezuvuro/ui/dialog/upgrade/NoUpgradeAvailableDialog.h"
#include "zezuvuro/ui/dialog/upgrade/UpgradeDialog.h"
#include "zezuvuro/ui/screen/achievementScreen/AchievementScreen.h"
#include "zezuvuro/ui/screen/cardCollectionScreen/CardCollectionScreen.h"
#include "zezuvuro/ui/screen/dispensaryScreen/DispensaryScreen.h"
#include "zezuvuro/ui/screen/stashScreen/StashScreen.h"
#include "zezuvuro/ui/screen/storageScreen/StorageScreen.h"
#include "zezuvuro/ui/screen/store/CornerStore.h"
#include "zezuvuro/ui/screen/vehicleRentalScreen/VehicleRentalScreen.h"

namespace zezuvuro::tours {

Tour locked()
{
    return tour<MapWorld>("locked", startsWith("level 8\nbuild dairy\nbuild dairy\nbuild dairy"),
        {
            {"stash_empty", opens<StashScreen>()},
            {"storage_empty", opens<StorageScreen>()},
            {"upgrade_locked",
                [](auto& world) {
                    UpgradeDialog::showDialog("decorationStorage");
                    world.template waitFor<NoUpgradeAvailableDialog>();
                }},
            {"upgrade_last", [](auto&) { UpgradeDialog::showDialog("dairy"); }},
            {"dispensary_empty", opens<DispensaryScreen>()},
            {"cards_empty", opens<CardCollectionScreen>()},
            {"vehicles_locked", opens<VehicleRentalScreen>()},
            {"store_locked", opens<CornerStore>()},
            {"achievements_new", opens<AchievementScreen>()},
            {"news", opens<NewsDialog>()},
        });
}

} // namespace zezuvuro::tours
