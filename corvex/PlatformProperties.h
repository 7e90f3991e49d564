#pragma once

#include "corvex/core/Runtime.h"

#include <string>

namespace corvex {

/// Where the app runs and who plays. The entry class fills it; everyone reads it as Corvex::platformProperties().
struct PlatformProperties : Object {
    static constexpr Life life = Life::process;

    static constexpr std::string_view PLATFORM_UNKNOWN = "unknownPlatform";
    static constexpr std::string_view PLATFORM_FACEBOOK = "facebook";
    static constexpr std::string_view PLATFORM_IOS = "ios";
    static constexpr std::string_view PLATFORM_ANDROID = "android";
    static constexpr std::string_view PLATFORM_AMAZON = "amazon";
    static constexpr std::string_view PLATFORM_DESKTOP = "desktop";

    std::string platformName{PLATFORM_UNKNOWN};
    std::string platformUserId; ///< Made from the device's id: the player's saved state is kept under it.
    std::string platformModel;
    std::string platformVersion; ///< The operating system and its version.
    std::string platformAppId;   ///< In the store.
    std::string platformAppUrl;
    std::string newVersionUrl; ///< The app's page in the store; empty where there is none.
    std::string clientVersion;
    std::string environment; ///< "debug", "dev", "stage" or "prod".
    /// With aids for developers.
    bool isDevelopment() const { return environment == "debug" || environment == "dev"; }
    std::string locale;

    std::string socialPlatformName;
    std::string socialPlatformAppKey;
    std::string socialPlatformUserId; ///< Of the linked account, after the login there.
    std::string openId;
    std::string appleId;
    std::string macAddress;

    std::string backendSecret; ///< Signs requests to the game's backend.
    std::string giftBoxSecret; ///< Part of the key that signs saved gifts, workers, gizmos and chests.
};

} // namespace corvex
