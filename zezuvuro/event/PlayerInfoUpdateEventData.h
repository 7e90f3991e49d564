#pragma once

#include "zezuvuro/event/Events.h"

#include <string>

namespace corvex {
class IsometricTileInfo;
}

namespace zezuvuro {

class PlotInfo;
struct QueuedMapItemEventData;
struct LandSegmentData;

/// What has changed in a player's record: the data of "PLAYER_INFO_UPDATED". A new one for each event, in which the
/// sender sets only what changed. Amounts are negative for what went away.
///
///     auto update = make<PlayerInfoUpdateEventData>();
///     update->farmNameChanged = true;
///     announce(update);
///
/// Scripts can wait for the fields that are listed in classes.cpp.
struct PlayerInfoUpdateEventData : Object {
    // Currencies, and what the change was for
    bool coinsChanged = false;
    int coinsChangedAmount = 0;
    bool zizazuviChanged = false;
    int zizazuviChangedAmount = 0;
    bool guanoChanged = false;
    int guanoChangedAmount = 0;
    bool karmaChanged = false;
    int karmaChangedAmount = 0;
    bool mysterySeedCountChanged = false;
    int mysterySeedCountChangedAmount = 0;
    bool collectionChanged = false; ///< Cards.
    std::string currencyChangeSource;
    std::string currencyChangeSubSource;
    int currencyBalance = 0; ///< After the change.

    // Progress
    bool levelChanged = false;
    bool experienceChanged = false;
    int experienceChangedAmount = 0;
    std::string experienceChangeSource;

    // Stash and storages. What was taken away is told as asked for, even when less was there.
    bool stashChanged = false;
    int stashChangedAmount = 0;
    bool storageChanged = false;
    int storageChangedAmount = 0;
    bool decorationStorageChanged = false;
    int decorationStorageChangedAmount = 0;
    bool workerStorageChanged = false;
    int workerStorageChangedAmount = 0;

    // Levels of buildings
    bool stashLevelChanged = false;
    bool storageLevelChanged = false;
    bool decorationStorageLevelChanged = false;
    bool workerStorageLevelChanged = false;
    bool busStopLevelChanged = false;
    bool dispensaryLevelChanged = false;
    bool workshopLevelChanged = false;
    bool vehicleLevelChanged = false;
    bool generatorLevelChanged = false;

    // The grow room
    bool plotListChanged = false;
    Ref<PlotInfo> plotInfoChanged;
    std::string plantMasteryChanged; ///< Key of the plant that reached a mastery level.
    bool spiderMiteSpawned = false;
    bool clearedGrowOpPlants = false;

    // Trade, gifts, jobs, friends
    bool dispensarySlotInfoChanged = false;
    bool giftBoxChanged = false;
    bool giftBoxRefreshRequired = false;
    bool jobListChanged = false;
    bool friendActionCountChanged = false;

    // The player and others
    bool populationChanged = false;
    bool farmNameChanged = false;
    bool statusChanged = false;
    bool messagingPermissionChanged = false;
    bool settingsChanged = false;
    bool blockedUserChanged = false;
    int blockedUserId = -1;
    bool blockedUserIsBlocked = false;

    // The map
    bool landUnlocked = false;
    Ref<LandSegmentData> landUnlockedSegment;
    Ref<IsometricTileInfo> landTileRemoved;
    Ref<QueuedMapItemEventData> queuedMapItemData; ///< An item that the player has to find a place for.
};

/// Dispatches PLAYER_INFO_UPDATED to the whole game, at once. Listeners may change the player again, so the record has
/// to be consistent by now.
void announce(const Ref<PlayerInfoUpdateEventData>& update);

} // namespace zezuvuro
