#include "zezuvuro/core/dialogs/ErrorCodes.h"

#include <algorithm>

namespace zezuvuro {

namespace {

using enum ErrorKind;

constexpr ErrorInfo errors[] = {
    {"DEFAULT_ERROR", fullRestart, "ERROR_DIALOG_TITLE_UNCAUGHT", "ERROR_DIALOG_CONTENT_UNCAUGHT"},
    {"UNCAUGHT_ERROR", fullRestart, "ERROR_DIALOG_TITLE_UNCAUGHT", "ERROR_DIALOG_CONTENT_UNCAUGHT"},

    // The start
    {"CONNECTION_ERROR", connection, "ERROR_DIALOG_TITLE_LOAD", "ERROR_DIALOG_CONTENT_LOAD", "", "dialog_raccoon"},
    {"CONTENT_LOAD_ERROR", fullRestart, "ERROR_DIALOG_TITLE_LOAD", "ERROR_DIALOG_CONTENT_LOAD", "CoreEngine"},
    {"GAME_SETTINGS_LOAD_ERROR", fullRestart, "ERROR_DIALOG_TITLE_LOAD", "ERROR_DIALOG_CONTENT_LOAD", "CoreEngine"},
    {"CACHED_ASSETS_LOAD_ERROR", fullRestart, "ERROR_DIALOG_TITLE_LOAD", "ERROR_DIALOG_CONTENT_LOAD", "CoreEngine"},
    {"ASSET_REGISTRATION_ERROR", fullRestart, "ERROR_DIALOG_TITLE_LOAD", "ERROR_DIALOG_CONTENT_LOAD", "CoreEngine"},
    {"LAYOUT_PRELOAD_ERROR", fullRestart, "ERROR_DIALOG_TITLE_LOAD", "ERROR_DIALOG_CONTENT_LOAD", "CoreEngine"},
    {"GAME_DATA_LOAD_ERROR", softRestart, "ERROR_DIALOG_TITLE_LOAD", "ERROR_DIALOG_CONTENT_LOAD", "CoreEngine"},
    {"STORAGE_ERROR", fullRestart, "ERROR_DIALOG_TITLE_STORAGE", "ERROR_DIALOG_CONTENT_STORAGE", "CoreEngine"},

    // The backend
    {"BACKEND_SAVE_ERROR", fullRestart, "ERROR_DIALOG_TITLE_BACKEND", "ERROR_DIALOG_CONTENT_BACKEND", "SaveManager",
        "dialog_raccoon"},
    {"BACKEND_ERROR", fullRestart, "ERROR_DIALOG_TITLE_BACKEND", "ERROR_DIALOG_CONTENT_BACKEND", "Backend",
        "dialog_raccoon"},
    {"BACKEND_ERROR_EMPTY_PARAMS", fullRestart, "ERROR_DIALOG_TITLE_BACKEND", "ERROR_DIALOG_CONTENT_BACKEND", "Backend",
        "dialog_raccoon"},
    {"MAINTENANCE_ERROR", connection, "ERROR_DIALOG_TITLE_MAINTENANCE", "ERROR_DIALOG_CONTENT_MAINTENANCE", "",
        "dialog_builder"},

    // The game
    {"PLANT_PUPPET_LOAD_ERROR", fullRestart, "ERROR_DIALOG_TITLE_PLANTS", "ERROR_DIALOG_CONTENT_PLANTS", "Plant"},
    {"SWITCH_ACCOUNT", fullRestart, "ERROR_DIALOG_TITLE_SWITCH_ACCOUNT", "ERROR_DIALOG_CONTENT_SWITCH_ACCOUNT",
        "SocialManager", "dialog_farmer"},
    {"BUY_FROM_FRIEND_ERROR", softRestart, "ERROR_DIALOG_DISPENSARY_BUY_TITLE", "ERROR_DIALOG_DISPENSARY_BUY"},
    {"GACHA_SUMMARY_EMPTY_ERROR", notice, "DIALOG_FATAL_ERROR_TITLE", "DIALOG_NO_GACHA_CHEST_CONTENT"},
    {"HELP_FRIENDS_ERROR", notice, "DIALOG_HELP_FRIEND_FAILED_TITLE", "DIALOG_HELP_FRIEND_FAILED_CONTENT"},
    {"LOAD_FRIENDS_ERROR", notice, "DIALOG_ERROR", "ERROR_DIALOG_CONTENT_LOAD_FRIENDS"},
    {"FRIENDS_DATA_MISSING_ERROR", notice, "REDOROV_FRIENDDATA_MISSING_TITLE", "REDOROV_FRIENDDATA_MISSING_MESSAGE"},
    {"REDOROV_OUT_OF_DATE_ERROR", notice, "REDOROV_OUT_OF_DATE", "REDOROV_OUT_OF_DATE_MESSAGE"},
    {"FACEBOOK_LOGIN_ERROR", notice, "DIALOG_ERROR", "ERROR_DIALOG_CONTENT_FACEBOOK_LOGIN"},
    {"STORE_TIMEOUT_ERROR", notice, "DIALOG_ERROR", "ERROR_DIALOG_CONTENT_STORE_TIMEOUT"},
};

} // namespace

std::span<const ErrorInfo> ErrorCodes::all()
{
    return errors;
}

const ErrorInfo& ErrorCodes::find(std::string_view id)
{
    const auto* found = std::ranges::find(errors, id, &ErrorInfo::id);
    return found == std::end(errors) ? errors[0] : *found;
}

} // namespace zezuvuro
