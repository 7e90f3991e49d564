#include "zezuvuro/start/Environment.h"

#include "corvex/core/assets/cache/updater/VersionBasedCacher.h"
#include "corvex/Corvex.h"
#include "corvex/NativeUtils.h"
#include "corvex/utils/Debugger.h"
#include "device/Device.h"
#include "zezuvuro/core/backend/CachedGameSettings.h"
#include "zezuvuro/core/dialogs/ScreenLayers.h"
#include "zezuvuro/start/CoreCorvex.h"
#include "zezuvuro/start/CustomObjectConstructorCore.h"

#include <algorithm>

namespace zezuvuro {

namespace {

constexpr Environment environments[] = {
    {"debug", true, true},
    {"dev", false, true},
    {"stage", false, true},
    {"prod", false, false},
};

void needs(const std::string& setting, const char* name)
{
    if (setting.empty())
        throw Error("The setting ", name, " is missing. Without it the game cannot talk to its backend.");
}

/// The install file is then not the only way to the farm. An entry that is there, or may be there, is never replaced.
void copyToKeychain(const std::string& userId)
{
    const device::Device& device = Runtime::current().device();
    try {
        if (device.keychain->isSupported() && device.keychain->read(device.app.id).value_or("").empty())
            device.keychain->store(device.app.id, userId);
    } catch (const Error& error) {
        Debugger::logWarning("Environment", "The keychain does not take the player's id: ", error.message());
    }
}

std::string chooseUserId()
{
    if (std::string id = NativeUtils::instance()->getDeviceId(); !id.empty())
        return id;
    std::string id = LocalUUID::savedUuid();
    if (id.empty())
        id = LocalUUID::newUuid();
    copyToKeychain(id);
    return id;
}

} // namespace

std::span<const Environment> Environment::all()
{
    return environments;
}

const Environment& Environment::find(std::string_view name)
{
    const auto* found = std::ranges::find(environments, name, &Environment::name);
    if (found == std::end(environments))
        throw Error("There is no environment \"", name, "\". There are debug, dev, stage and prod.");
    return *found;
}

void Environment::apply(std::string_view clientVersion) const
{
    Runtime& runtime = Runtime::current();
    runtime.provide<Corvex>(make<CoreCorvex>());
    runtime.provide<ObjectConstructor>(make<CustomObjectConstructorCore>());

    CorvexProperties& properties = Corvex::properties();
    needs(properties.backendBaseUrl, "backendBaseUrl");
    properties.isMobile = true;
    properties.frameRate = 60;
    properties.gpuMultitouchEnabled = true;
    properties.debugMode = debugMode;
    properties.extendedErrorsEnabled = extendedErrorsEnabled;
    properties.tallestAspectRatio = 2.25; // Nearly all phones.
    properties.bgColor = 0x8CC95A;
    properties.modalDefaultColor = 0x2A1458;
    properties.modalDefaultAlpha = 0.72;
    properties.pauseWhenSentToBackground = true;
    properties.screenLayers = gameScreenLayers();
    properties.excludedScreenLayersForVisibilityChecks = {
        std::string(SCREEN_LAYER_EFFECTS), std::string(ScreenManager::SCREEN_LAYER_HUD)};
    properties.assetCacher = make<VersionBasedCacher>();
    const double smallScreen = runtime.device().system->isPhone() ? 480 : 0; // A window can be enlarged at any time.
    properties.addContentScale(0.5, smallScreen, "mobileSD", "sd");
    properties.addContentScale(1, 800, "mobile", "hd");
    properties.gameSettings.set("premiumBucks", "zizazuvi");
    if (const Value quality = CachedGameSettings::read()["contentQuality"]; quality.isText())
        properties.gameSettings.set("contentQuality", quality);

    PlatformProperties& platform = Corvex::platformProperties();
    needs(platform.backendSecret, "backendSecret");
    needs(platform.giftBoxSecret, "giftBoxSecret");
    platform.environment = name;
    platform.clientVersion = clientVersion;
    platform.platformName = PlatformProperties::PLATFORM_ANDROID;
    platform.platformUserId = chooseUserId();
    platform.platformModel = NativeUtils::instance()->getDeviceModel();
    platform.platformVersion = runtime.device().system->version();
    platform.socialPlatformName = PlatformProperties::PLATFORM_FACEBOOK;
}

} // namespace zezuvuro
