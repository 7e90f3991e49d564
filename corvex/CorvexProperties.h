#pragma once

#include "base/Callback.h"
#include "corvex/core/Runtime.h"

#include <string>
#include <vector>

namespace corvex {

class ICacher;

/// How the framework is set up. The entry class fills it before the framework starts; the game changes a few values
/// while it runs. Everyone reads it as Corvex::properties().
class CorvexProperties : public Object {
public:
    static constexpr Life life = Life::process;

    /// The manufacturer is the one that the device reports.
    explicit CorvexProperties(bool isMobile = false, std::string_view manufacturer = "");

    // The device and the build
    bool isMobile;
    bool debugMode = false;
    bool logEnabled = false; ///< Also without the debug mode.
    int debugVerbosity = 2;  ///< As Debugger::verbosity.
    /// Failures that are otherwise absorbed are thrown, and an uncaught one shows the native console.
    bool extendedErrorsEnabled = false;
    std::string language; ///< Chosen by the game; empty until then.
    Callback<> reloadApplicationFunction;
    bool pauseWhenSentToBackground = false;
    std::string redirectSource;
    std::string redirectSubsource;

    // The stage
    int frameRate = 48; ///< Of the game loop.
    struct {
        int width = 800;
        int height = 1280;
    } gameSize;                        ///< In points.
    double tallestAspectRatio = 1.765; ///< Height by width. What is taller or wider gets bars.
    double widestAspectRatio = 1.5;
    std::uint32_t bgColor = 0;
    std::string backgroundImage; ///< Path of the picture behind everything, if there is one.
    std::uint32_t modalDefaultColor = 0;
    double modalDefaultAlpha = 0.5;
    /// Bottom to top.
    std::vector<std::string> screenLayers{"SCREEN_LAYER_GAME", "SCREEN_LAYER_HUD", "SCREEN_LAYER_MENU",
        "SCREEN_LAYER_DIALOG", "SCREEN_LAYER_TUTORIAL", "SCREEN_LAYER_BLOCKER", "SCREEN_LAYER_SYSTEM"};
    std::vector<std::string> excludedScreenLayersForVisibilityChecks;
    bool showStats = false;
    bool enableHoverStates = false;

    // The GPU
    bool gpuMultitouchEnabled;
    bool gpuSimulateMultiTouch = false;
    bool gpuEnableErrorChecking = false;
    /// The display tree brings its textures back by itself when the GPU lost them. Otherwise the asset manager loads
    /// them again, if the next one says so, or the app restarts.
    bool gpuHandleLostContext;
    bool reloadTexturesAfterContextLost = false;
    bool createMipMaps = false;

    // Assets and data files
    std::string assetBaseUrl;
    Ref<ICacher> assetCacher;
    bool disableATFTextures = true; ///< Every path that ends in ".atf" is read as ".png".
    std::vector<std::string> disableATFTexturesForPaths;
    std::string encryptedDataFileKey; ///< Empty: data files are read as they are.
    bool encryptedDataFilesCompressed = false;
    std::vector<std::string> soundGroups{"GROUP_SFX", "GROUP_MUSIC"};
    int workerPrePoolCount = 0;

    // Servers
    std::string backendBaseUrl;
    std::string backendVersion;
    std::string infoServiceCall = "/purchases/productInfo";
    std::string claimServiceCall = "/purchases/claim";
    std::string verifyServiceCall = "/purchases/verify?";
    Value purchasesSetupData = nullptr;
    std::string quentaUrl;
    std::string quentaAppId;
    std::string quentaAppSecret;

    double serverTime = 0; ///< Unix time in milliseconds: the game's clock.
    /// Whatever else the game's settings say. The framework itself reads "contentQuality".
    Value gameSettings = Value::record();

    /// A set of assets made for viewports whose short side has at most `maxSize` pixels.
    struct ContentScale {
        double factor;
        double maxSize;
        std::string path;
        std::string quality;
    };
    void addContentScale(double factor, double maxSize, std::string path, std::string quality);
    /// Chooses the set of the quality that "contentQuality" asks for, else the smallest that still covers the viewport.
    void updateContentScale();
    /// From the first download on the choice has to stay as it is: other sets are not on the device.
    void keepContentScale() { _keepsContentScale = true; }
    /// For a restart, which downloads anew.
    void releaseContentScale() { _keepsContentScale = false; }

    /// 1 for assets in full size; not a number before the first choice.
    double scaleFactor() const { return _scaleFactor; }
    /// The folder that stands for "<platform>" in asset paths.
    const std::string& assetPlatformPath() const { return _assetPlatformPath; }
    /// The quality id of the chosen set.
    const std::string& contentQuality() const { return _contentQuality; }

    /// The stage as it was fitted into the window last: its size in points, and in pixels what shows it.
    void setStageSize(int width, int height, double viewportWidth, double viewportHeight);
    int stageWidth() const { return _stageWidth; }
    int stageHeight() const { return _stageHeight; }

private:
    const ContentScale& chooseContentScale() const;

    std::vector<ContentScale> _contentScales; // The largest first.
    double _scaleFactor;
    std::string _assetPlatformPath = "shared";
    std::string _contentQuality;
    bool _keepsContentScale = false;
    int _stageWidth = 800;
    int _stageHeight = 1280;
    double _viewportShortSide = 800;
};

} // namespace corvex
