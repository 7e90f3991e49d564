#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "zezuvuro/event/ContraptionEventData.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"
#include "zezuvuro/event/UpgradeCompleteEventData.h"

/// A script that waits for an event can compare these members of its data.
void zezuvuro::registerEventClasses(base::ClassRegistry& classes)
{
    auto event = classes.package("com.zezuzudedodoruvazu.zezuvuro.event");
    event.describe<ContraptionEventData>("ContraptionEventData")
        .member<&ContraptionEventData::contraptionId>("contraptionId")
        .member<&ContraptionEventData::slotId>("slotId");

    using Upgrade = UpgradeCompleteEventData;
    event.describe<Upgrade>("UpgradeCompleteEventData")
        .member<&Upgrade::type>("type")
        .member<&Upgrade::subType>("subType")
        .member<&Upgrade::floorIndex>("floorIndex")
        .member<&Upgrade::plotIndex>("plotIndex")
        .member<&Upgrade::row>("row")
        .member<&Upgrade::column>("column")
        .member<&Upgrade::staticDataKey>("staticDataKey");

    using Update = PlayerInfoUpdateEventData;
    event.describe<Update>("PlayerInfoUpdateEventData")
        .member<&Update::coinsChanged>("coinsChanged")
        .member<&Update::coinsChangedAmount>("coinsChangedAmount")
        .member<&Update::zizazuviChanged>("zizazuviChanged")
        .member<&Update::zizazuviChangedAmount>("zizazuviChangedAmount")
        .member<&Update::guanoChanged>("guanoChanged")
        .member<&Update::guanoChangedAmount>("guanoChangedAmount")
        .member<&Update::karmaChanged>("karmaChanged")
        .member<&Update::karmaChangedAmount>("karmaChangedAmount")
        .member<&Update::mysterySeedCountChanged>("mysterySeedCountChanged")
        .member<&Update::mysterySeedCountChangedAmount>("mysterySeedCountChangedAmount")
        .member<&Update::collectionChanged>("collectionChanged")
        .member<&Update::currencyChangeSource>("currencyChangeSource")
        .member<&Update::currencyChangeSubSource>("currencyChangeSubSource")
        .member<&Update::currencyBalance>("currencyBalance")
        .member<&Update::levelChanged>("levelChanged")
        .member<&Update::experienceChanged>("experienceChanged")
        .member<&Update::experienceChangedAmount>("experienceChangedAmount")
        .member<&Update::experienceChangeSource>("experienceChangeSource")
        .member<&Update::stashChanged>("stashChanged")
        .member<&Update::stashChangedAmount>("stashChangedAmount")
        .member<&Update::storageChanged>("storageChanged")
        .member<&Update::storageChangedAmount>("storageChangedAmount")
        .member<&Update::decorationStorageChanged>("decorationStorageChanged")
        .member<&Update::decorationStorageChangedAmount>("decorationStorageChangedAmount")
        .member<&Update::workerStorageChanged>("workerStorageChanged")
        .member<&Update::workerStorageChangedAmount>("workerStorageChangedAmount")
        .member<&Update::stashLevelChanged>("stashLevelChanged")
        .member<&Update::storageLevelChanged>("storageLevelChanged")
        .member<&Update::decorationStorageLevelChanged>("decorationStorageLevelChanged")
        .member<&Update::workerStorageLevelChanged>("workerStorageLevelChanged")
        .member<&Update::busStopLevelChanged>("busStopLevelChanged")
        .member<&Update::dispensaryLevelChanged>("dispensaryLevelChanged")
        .member<&Update::workshopLevelChanged>("workshopLevelChanged")
        .member<&Update::vehicleLevelChanged>("vehicleLevelChanged")
        .member<&Update::generatorLevelChanged>("generatorLevelChanged")
        .member<&Update::plotListChanged>("plotListChanged")
        .member<&Update::plantMasteryChanged>("plantMasteryChanged")
        .member<&Update::spiderMiteSpawned>("spiderMiteSpawned")
        .member<&Update::clearedGrowOpPlants>("clearedGrowOpPlants")
        .member<&Update::dispensarySlotInfoChanged>("dispensarySlotInfoChanged")
        .member<&Update::giftBoxChanged>("giftBoxChanged")
        .member<&Update::giftBoxRefreshRequired>("giftBoxRefreshRequired")
        .member<&Update::jobListChanged>("jobListChanged")
        .member<&Update::friendActionCountChanged>("friendActionCountChanged")
        .member<&Update::populationChanged>("populationChanged")
        .member<&Update::farmNameChanged>("farmNameChanged")
        .member<&Update::statusChanged>("statusChanged")
        .member<&Update::messagingPermissionChanged>("messagingPermissionChanged")
        .member<&Update::settingsChanged>("settingsChanged")
        .member<&Update::blockedUserChanged>("blockedUserChanged")
        .member<&Update::blockedUserId>("blockedUserId")
        .member<&Update::blockedUserIsBlocked>("blockedUserIsBlocked")
        .member<&Update::landUnlocked>("landUnlocked");
}
