#pragma once

#include "corvex/core/ScreenManager.h"

#include <string>
#include <vector>

namespace zezuvuro {

using namespace corvex;

// The game's own layers, beside those of the framework.
constexpr std::string_view SCREEN_LAYER_SCREENS = "SCREEN_LAYER_SCREENS";
constexpr std::string_view SCREEN_LAYER_SCREENS_OVERLAY = "SCREEN_LAYER_SCREENS_OVERLAY";
constexpr std::string_view SCREEN_LAYER_CONFIRMATION = "SCREEN_LAYER_CONFIRMATION"; ///< Dialogs above all others.
constexpr std::string_view SCREEN_LAYER_EFFECTS = "SCREEN_LAYER_EFFECTS";

/// All of them, bottom to top.
inline std::vector<std::string> gameScreenLayers()
{
    std::vector<std::string> names;
    for (std::string_view name : {ScreenManager::SCREEN_LAYER_GAME, SCREEN_LAYER_SCREENS, SCREEN_LAYER_SCREENS_OVERLAY,
             ScreenManager::SCREEN_LAYER_HUD, ScreenManager::SCREEN_LAYER_MENU, ScreenManager::SCREEN_LAYER_DIALOG,
             SCREEN_LAYER_CONFIRMATION, ScreenManager::SCREEN_LAYER_TUTORIAL, SCREEN_LAYER_EFFECTS,
             ScreenManager::SCREEN_LAYER_BLOCKER, ScreenManager::SCREEN_LAYER_SYSTEM})
        names.emplace_back(name);
    return names;
}

} // namespace zezuvuro
