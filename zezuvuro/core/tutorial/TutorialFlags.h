#pragma once

#include "base/Value.h"

#include <string_view>

namespace zezuvuro {

// Tutorial scripts set flags to hide, disable or force features for a while. Flags are not saved, and all are cleared
// when any tutorial completes.

/// True if the flag's value is true, a non-empty text or a number other than 0.
bool isTutorialFlagSet(std::string_view name);
/// For the flags that carry a key or an index. Null if the flag is not set.
base::Value getTutorialFlag(std::string_view name);

/// No upgrade icons; lights and pumps ignore taps.
inline constexpr std::string_view TUTORIAL_FLAG_BLOCK_ALL_UPGRADES = "BLOCK_ALL_UPGRADES";
/// Queued messages are not shown.
inline constexpr std::string_view TUTORIAL_FLAG_BLOCK_MESSAGES = "BLOCK_MESSAGES";
/// All flags survive the end of a tutorial.
inline constexpr std::string_view TUTORIAL_FLAG_CLEANUP_TUTORIAL_FLAG_OVERRIDE = "CLEANUP_TUTORIAL_FLAG_OVERRIDE";
/// A store element's id: the store button opens the store there.
inline constexpr std::string_view TUTORIAL_FLAG_CORNER_STORE_FOCUS_ID = "CORNER_STORE_FOCUS_ID";
inline constexpr std::string_view TUTORIAL_FLAG_DISABLE_BACK_BUTTON = "DISABLE_BACK_BUTTON";
/// No side arrows in the grow room, no mark on its tile.
inline constexpr std::string_view TUTORIAL_FLAG_DISABLE_DEFAULT_ALERTS = "DISABLE_DEFAULT_ALERTS";
inline constexpr std::string_view TUTORIAL_FLAG_DISABLE_EMPTY_POT_GLOW = "DISABLE_EMPTY_POT_GLOW";
inline constexpr std::string_view TUTORIAL_FLAG_DISABLE_GUANO = "DISABLE_GUANO";
/// Unused; old records contain it.
inline constexpr std::string_view TUTORIAL_FLAG_DISABLE_HANDYMAN_BUTTON = "DISABLE_HANDYMAN_BUTTON";
inline constexpr std::string_view TUTORIAL_FLAG_DISABLE_HARVESTING_DIALOG = "DISABLE_HARVESTING_DIALOG";
/// Read when the home screen is built.
inline constexpr std::string_view TUTORIAL_FLAG_DISABLE_HOME_SCREEN_SCROLLING = "DISABLE_HOME_SCREEN_SCROLLING";
inline constexpr std::string_view TUTORIAL_FLAG_DISABLE_JOB_TRASH = "DISABLE_JOB_TRASH";
inline constexpr std::string_view TUTORIAL_FLAG_DISABLE_MOVE_MODE_SPEECH_BUBBLE = "DISABLE_MOVE_MODE_SPEECH_BUBBLE";
/// No mystery seed tool and no planting panel.
inline constexpr std::string_view TUTORIAL_FLAG_DISABLE_MYSTERY_SEED = "DISABLE_MYSTERY_SEED";
inline constexpr std::string_view TUTORIAL_FLAG_DISABLE_PLANT_INFO_DIALOG = "DISABLE_PLANT_INFO_DIALOG";
inline constexpr std::string_view TUTORIAL_FLAG_DISABLE_QUEST_BUTTON = "DISABLE_QUEST_BUTTON";
inline constexpr std::string_view TUTORIAL_FLAG_DISABLE_STASH_BUTTON = "DISABLE_STASH_BUTTON";
inline constexpr std::string_view TUTORIAL_FLAG_DISABLE_UPGRADE_STASH = "DISABLE_UPGRADE_STASH";
inline constexpr std::string_view TUTORIAL_FLAG_DISABLE_WATER = "DISABLE_WATER";
/// A plant's key: all other seeds are shown as locked.
inline constexpr std::string_view TUTORIAL_FLAG_FOCUS_SEED = "FOCUS_SEED";
/// They cost nothing and do not count as purchases.
inline constexpr std::string_view TUTORIAL_FLAG_FREE_MYSTERY_SEEDS = "FREE_MYSTERY_SEEDS";
inline constexpr std::string_view TUTORIAL_FLAG_HIDE_BUS_STOP = "HIDE_BUS_STOP";
inline constexpr std::string_view TUTORIAL_FLAG_HIDE_CONTRAPTIONS = "HIDE_CONTRAPTIONS";
inline constexpr std::string_view TUTORIAL_FLAG_HIDE_GROW_TIMER = "HIDE_GROW_TIMER";
inline constexpr std::string_view TUTORIAL_FLAG_HIDE_GROWOP_ICON = "HIDE_GROWOP_ICON";
inline constexpr std::string_view TUTORIAL_FLAG_HIDE_LAND_OUTLINES = "HIDE_LAND_OUTLINES";
inline constexpr std::string_view TUTORIAL_FLAG_HIDE_OBSTACLES = "HIDE_OBSTACLES";
inline constexpr std::string_view TUTORIAL_FLAG_HIDE_UNLOCK_LAND_SIGNS = "HIDE_UNLOCK_LAND_SIGNS";
inline constexpr std::string_view TUTORIAL_FLAG_HIDE_WATER_TIMER = "HIDE_WATER_TIMER";
inline constexpr std::string_view TUTORIAL_FLAG_HIDE_WORKERS = "HIDE_WORKERS";
inline constexpr std::string_view TUTORIAL_FLAG_HIDE_WORKSHOP = "HIDE_WORKSHOP";
/// The tutorial controls the jobs: the board is not refilled.
inline constexpr std::string_view TUTORIAL_FLAG_JOBS_OVERRIDE = "JOBS_OVERRIDE";
/// The phone shows only news and settings.
inline constexpr std::string_view TUTORIAL_FLAG_MINIMAL_SMARTPHONE = "MINIMAL_SMARTPHONE";
/// A chest's id: the store shows only that chest.
inline constexpr std::string_view TUTORIAL_FLAG_OVERRIDE_GACHA_CHEST_ID = "OVERRIDE_GACHA_CHEST_ID";
/// A plot panel's index: a side arrow points towards it.
inline constexpr std::string_view TUTORIAL_FLAG_PLOT_ALERT = "PLOT_ALERT";
/// Only forced saves are sent.
inline constexpr std::string_view TUTORIAL_FLAG_SAVE_OVERRIDE = "SAVE_OVERRIDE";
/// The tending tool is transparent.
inline constexpr std::string_view TUTORIAL_FLAG_TOOL_GUIDE_VISIBLE = "TOOL_GUIDE_VISIBLE";
/// For scripts only.
inline constexpr std::string_view TUTORIAL_FLAG_TUTORIAL_IS_SETUP = "TUTORIAL_IS_SETUP";
/// Unused.
inline constexpr std::string_view TUTORIAL_FLAG_UNBUILT_DISPENSARY = "UNBUILT_DISPENSARY";
/// The job board is shown as not built and ignores taps.
inline constexpr std::string_view TUTORIAL_FLAG_UNBUILT_JOBS_BOARD = "UNBUILT_JOBS_BOARD";
/// Upgrades take no time and show no completion dialog.
inline constexpr std::string_view TUTORIAL_FLAG_UPGRADE_IMMEDIATELY = "UPGRADE_IMMEDIATELY";
/// A job's timer finishes as soon as it starts.
inline constexpr std::string_view TUTORIAL_FLAG_VAN_DELAY = "VAN_DELAY";
/// The karma screen sets itself up from the player's record.
inline constexpr std::string_view KARMA_INTRO_FLAG = "KARMA_INTRO_FLAG";

} // namespace zezuvuro
