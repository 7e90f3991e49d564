#pragma once

#include "corvex/core/Runtime.h"

#include <string_view>

namespace zezuvuro {

using namespace corvex;

/// The events that are dispatched on globalEvents(), for the whole game. Tutorials and conditions name these events in
/// data, so all but two are spelled like their constants. Behind each one stands its data; "plot" is a PlotInfo, {…} a
/// record.
struct Events {
    // The player's record and the farm on screen
    static constexpr std::string_view PLAYER_INFO_UPDATED = "PLAYER_INFO_UPDATED"; ///< PlayerInfoUpdateEventData
    static constexpr std::string_view CURRENT_FARM_CHANGED = "CURRENT_FARM_CHANGED";
    static constexpr std::string_view NEW_PLAYER_INSTALLED = "NEW_PLAYER_INSTALLED";
    static constexpr std::string_view RECEIVED_REWARD = "RECEIVED_REWARD"; ///< {source, subSource, awardData}
    static constexpr std::string_view POTBUCK_PIPE_ACCUMULATION = "POTBUCK_PIPE_ACCUMULATION";

    // The grow room. Panels count from the left edge of the strip: panelIndex is plotIndex + 2.
    static constexpr std::string_view SEED_PLANTED = "SEED_PLANTED";   ///< {type, index: plot + 1}
    static constexpr std::string_view PLANT_WATERED = "PLANT_WATERED"; ///< {panelIndex, plotIndex, type, plotInfo}
    static constexpr std::string_view PLANT_GUANOED = "PLANT_GUANOED"; ///< the same, amount, guanoSource
    static constexpr std::string_view PLANT_HELP_OFFERED =
        "PLANT_HELP_OFFERED"; ///< as PLANT_WATERED, once it was accepted
    static constexpr std::string_view PLANT_HELP_ACCEPTED = "PLANT_HELP_ACCEPTED";   ///< {type, plotInfo, index}
    static constexpr std::string_view SPIDER_MITE_SQUASHED = "SPIDER_MITE_SQUASHED"; ///< as PLANT_WATERED
    static constexpr std::string_view HELPED_WITH_PLANT = "HELPED_WITH_PLANT";       ///< whether it worked
    static constexpr std::string_view PLANT_READY_TO_WATER = "PLANT_READY_TO_WATER"; ///< {panelIndex, plotIndex, type}
    static constexpr std::string_view PLANT_READY_TO_HARVEST = "PLANT_READY_TO_HARVEST";   ///< the same
    static constexpr std::string_view PLANT_HARVESTED = "PLANT_HARVESTED";                 ///< the same
    static constexpr std::string_view PLANT_YIELD_INCREMENTED = "PLANT_YIELD_INCREMENTED"; ///< plot
    static constexpr std::string_view PLANT_MAXED_OUT = "PLANT_MAXED_OUT";                 ///< the experience for it
    static constexpr std::string_view BUD_HARVESTED = "BUD_HARVESTED";                     ///< {plantData}
    static constexpr std::string_view POT_UPGRADED = "POT_UPGRADED";                       ///< {plotIndex}
    static constexpr std::string_view PLOT_PANEL_UNLOCKED = "PLOT_PANEL_UNLOCKED";         ///< {panelIndex, plotIndex}
    static constexpr std::string_view PLOT_CONTAINER_FOCUS = "PLOT_CONTAINER_FOCUS";       ///< {panelIndex, plotIndex}
    static constexpr std::string_view EMERALD_POT_REFRESH = "EMERALD_POT_REFRESH";
    static constexpr std::string_view EMERALD_POT_EXPIRED = "EMERALD_POT_EXPIRED";
    static constexpr std::string_view GROW_OP_NOTIFICATION = "GROW_OP_NOTIFICATION";
    static constexpr std::string_view GROW_OP_PLOTS_SETUP_COMPLETE = "GROW_OP_PLOTS_SETUP_COMPLETE";
    static constexpr std::string_view GROW_OP_EMPTY_POT_TAPPED = "GROW_OP_EMPTY_POT_TAPPED";
    static constexpr std::string_view UPDATE_GROW_OP_TILE_NOTIFICATIONS = "UPDATE_GROW_OP_TILE_NOTIFICATIONS";
    static constexpr std::string_view PLANTING_PANEL_OPENED = "PLANTING_PANEL_OPENED";
    static constexpr std::string_view PLANT_PLANTED = "PLANT_PLANTED";
    static constexpr std::string_view PUPPET_LOADED = "PUPPET_LOADED";
    static constexpr std::string_view PLAY_TEASER = "PLAY_TEASER";
    static constexpr std::string_view UPDATE_TEASER = "UPDATE_TEASER";

    // Buildings, workers, gizmos
    static constexpr std::string_view CONTRAPTION_STARTED = "CONTRAPTION_STARTED";     ///< ContraptionEventData
    static constexpr std::string_view CONTRAPTION_COLLECTED = "CONTRAPTION_COLLECTED"; ///< ContraptionEventData
    static constexpr std::string_view INPUT_RESOURCE =
        "INPUT_RESOURCE";                                    ///< {source, targetId, resourceData: {item, quantity}}
    static constexpr std::string_view RESUPPLY = "RESUPPLY"; ///< {source, targetId, resourceData: [item ids]}
    static constexpr std::string_view RACCOON_SENT_OFF = "RACCOON_SENT_OFF";
    static constexpr std::string_view WORKER_ASSIGNED = "WORKER_ASSIGNED"; ///< {worker, assignment, busStop}
    static constexpr std::string_view WORKER_STATUS_UPDATED = "WORKER_STATUS_UPDATED";
    static constexpr std::string_view EVENT_WORKERS_CHANGED = "EVENT_WORKERS_CHANGED";
    static constexpr std::string_view PLACING_SLACKER = "PLACING_SLACKER";                     ///< {workerId}
    static constexpr std::string_view PLACING_SLACKER_CANCELLED = "PLACING_SLACKER_CANCELLED"; ///< {workerId}
    static constexpr std::string_view DEZO_STATUS_UPDATED = "DEZO_STATUS_UPDATED";
    static constexpr std::string_view GIZMO_STARTED = "GIZMO_STARTED";           ///< the gizmo's key
    static constexpr std::string_view GIZMO_INFO_UPDATED = "GIZMO_INFO_UPDATED"; ///< the GizmoInfo
    static constexpr std::string_view GIZMO_ASSIGNED = "GIZMO_ASSIGNED";         ///< {gizmo}

    // Upgrades and the map
    static constexpr std::string_view UPGRADE_STARTED = "UPGRADE_STARTED";       ///< the IUpgradeIdentifier
    static constexpr std::string_view UPGRADE_COMPLETE = "UPGRADE_COMPLETE";     ///< UpgradeCompleteEventData
    static constexpr std::string_view OBJECT_MOVED = "OBJECT_MOVED";             ///< {key, moved, isNew, type}
    static constexpr std::string_view OBSTACLE_REMOVED = "OBSTACLE_REMOVED";     ///< the tile's record
    static constexpr std::string_view TILE_PURCHASED = "TILE_PURCHASED";         ///< the tile
    static constexpr std::string_view ADD_TILES_PROGRESS = "ADD_TILES_PROGRESS"; ///< {progress: 0 to 1}
    static constexpr std::string_view ADD_TILES_COMPLETE = "ADD_TILES_COMPLETE";
    static constexpr std::string_view SCROLL_TO_BUS_STOP = "SCROLL_TO_BUS_STOP";
    static constexpr std::string_view SCROLL_TO_GARAGE = "SCROLL_TO_GARAGE";

    // Jobs and vehicles
    static constexpr std::string_view JOB_STARTED = "JOB_STARTED";               ///< {jobInfo}
    static constexpr std::string_view JOB_COMPLETED = "JOB_COMPLETED";           ///< the job
    static constexpr std::string_view JOB_TRASHED = "JOB_TRASHED";               ///< the job
    static constexpr std::string_view JOB_QUEST_COMPLETE = "JOB_QUEST_COMPLETE"; ///< {worker, busStop}
    static constexpr std::string_view VEHICLE_CHANGED = "VEHICLE_CHANGED";       ///< {id}
    static constexpr std::string_view RENTAL_ENDED = "RENTAL_ENDED";             ///< {vehicle, coins, experience}
    static constexpr std::string_view VEHICLE_STOCK_ADDED = "VEHICLE_STOCK_ADDED";
    static constexpr std::string_view VEHICLE_READY = "VEHICLE_READY";
    static constexpr std::string_view VEHICLE_RETURNED = "VEHICLE_RETURNED";

    // Quests, achievements, karma
    static constexpr std::string_view QUEST_UPDATED = "QUEST_UPDATED";   ///< {questInfo, questStepInfo}
    static constexpr std::string_view QUEST_COMPLETE = "QUEST_COMPLETE"; ///< {questInfo}
    static constexpr std::string_view QUEST_PROGRESS = "QUEST_PROGRESS"; ///< {questStepInfo, condition}
    static constexpr std::string_view QUEST_STEP_COMPLETE =
        "QUEST_STEP_COMPLETE"; ///< {questInfo, questStepInfo, chainComplete}
    static constexpr std::string_view QUEST_LIST_VIEWED = "QUEST_LIST_VIEWED";
    static constexpr std::string_view ACHIEVEMENT_TIER_COMPLETE =
        "ACHIEVEMENT_TIER_COMPLETE"; ///< {achievementInfo, tierNumber}
    static constexpr std::string_view ACHIEVEMENT_REWARD_CLAIMED = "ACHIEVEMENT_REWARD_CLAIMED";
    static constexpr std::string_view ACHIEVEMENT_ALL_REWARDS_CLAIMED =
        "ACHIEVEMENT_ALL_REWARDS_CLAIMED"; ///< {achievementInfo}
    static constexpr std::string_view KARMA_ACTION = "KARMA_ACTION";
    static constexpr std::string_view TROPHY_COLLECTED = "TROPHY_COLLECTED"; ///< {trophyId, count}
    static constexpr std::string_view TUTORIAL_COMPLETE = "TUTORIAL_COMPLETE";

    // Trade and the store
    // With "isRepeated" if the player has bought from the same seller, or sold to the same buyer, before on that day.
    /// {sellerPlatformId, itemId, isPlant, isMaterial, amount, isRepeated}
    static constexpr std::string_view BOUGHT_ITEM = "BOUGHT_ITEM";
    /// {itemId, amount, price, saleLocation, isRepeated}; sold on the job board the price is -1.
    static constexpr std::string_view SOLD_ITEM = "SOLD_ITEM";
    static constexpr std::string_view TRASHED_ITEM = "TRASHED_ITEM";                 ///< {itemId, amount}
    static constexpr std::string_view DERUVADAZE_AD_POSTED = "DERUVADAZE_AD_POSTED"; ///< {itemId, quantity, price}
    static constexpr std::string_view DERUVADAZE_COST_REFRESH = "DERUVADAZE_COST_REFRESH";
    static constexpr std::string_view CORNER_STORE_OPENED = "cornerStoreOpened";
    static constexpr std::string_view REFRESH_STORE_CONTENT = "REFRESH_STORE_CONTENT";
    static constexpr std::string_view GACHA_CHESTS_ADDED = "GACHA_CHESTS_ADDED";
    static constexpr std::string_view VIDEO_AD_WATCHED = "VIDEO_AD_WATCHED";

    // Messages
    /// {message, reason}: its recipient does not take the player's mail.
    static constexpr std::string_view MESSAGE_REFUSED = "MESSAGE_REFUSED";

    // The program and its screens
    static constexpr std::string_view BACK_PRESSED = "BACK_PRESSED";
    static constexpr std::string_view HUD_READY = "HUD_READY";
    static constexpr std::string_view HOME_SCREEN_READY = "HOME_SCREEN_READY"; ///< the home screen
    static constexpr std::string_view GAME_READY = "GAME_READY";
    static constexpr std::string_view STE_OUT_COMPLETE = "STE_OUT_COMPLETE";
    static constexpr std::string_view PRIVACY_POLICY_ACCEPTED = "PRIVACY_POLICY_ACCEPTED";
    static constexpr std::string_view LOGGED_INTO_SOCIAL_PLATFORM = "LOGGED_INTO_SOCIAL_PLATFORM";
    static constexpr std::string_view USERNAME_SET = "USERNAME_SET";
    static constexpr std::string_view PORTRAIT_CHANGED = "PORTRAIT_CHANGED";
    static constexpr std::string_view EVENT_SINLGE_AWARD_DIALOG_CLOSED = "eventSinlgeAwardDialogClosed"; // Stored so.
};

} // namespace zezuvuro
