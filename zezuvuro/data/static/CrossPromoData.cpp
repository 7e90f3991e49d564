#include "zezuvuro/data/static/CrossPromoData.h"

#include "corvex/Corvex.h"
#include "zezuvuro/data/static/PlayerView.h"
#include "zezuvuro/data/static/TweakableData.h"

#include <algorithm>

namespace zezuvuro {

namespace {

/// The tunables of the platform that the game runs on. New players may see something else than the others.
class CrossPromoSettings {
public:
    CrossPromoSettings()
    {
        std::string platform = Corvex::platformProperties().platformName;
        if (platform == "android" || platform == "ios")
            _platform = platform == "ios" ? "IOS" : "Android";
    }

    bool isComplete() const
    {
        auto isThere = [&](std::string_view key) { return TweakableData::hasTweakable(tweakable(key)); };
        return !_platform.empty()
            && std::ranges::all_of(std::initializer_list<std::string_view>{"Enabled", "NewPlayerMaxLevel",
                                       "NewPlayerPreserveCooldown", "NewPlayerButtonIcon", "DialogNewPlayerImageFolder",
                                       "NewPlayerButtonTextColour", "NewPlayerCooldownTime"},
                isThere)
            && (_platform == "IOS" || (isThere("PreserveCooldown") && isThere("ButtonIcon")));
    }
    bool hasPlatform() const { return !_platform.empty(); }

    std::string tweakable(std::string_view key) const { return concat({"crossPromotion", _platform, key}); }
    std::string textId(std::string_view end) const { return concat({"CROSS_PROMOTION_", toUpperCase(_platform), end}); }

    /// Of the pair of tunables the one for this player: "ButtonIcon" or "NewPlayerButtonIcon".
    std::string forPlayer(std::string_view key) const
    {
        return tweakable(isNewPlayer() ? concat({"NewPlayer", key}) : std::string(key));
    }
    std::string address(std::string_view imageKey) const
    {
        std::string image = text(forPlayer(imageKey));
        std::string folder = text(tweakable(isNewPlayer() ? "DialogNewPlayerImageFolder" : "DialogImageFolder"));
        return image.empty() ? "" : concat({TweakableData::getAmazonImageBasePath(), folder, image});
    }

    static std::string text(const std::string& name)
    {
        return TweakableData::hasTweakable(name) ? TweakableData::getTweakableAsString(name) : "";
    }
    static bool flag(const std::string& name)
    {
        return TweakableData::hasTweakable(name) && TweakableData::getTweakableAsBoolean(name);
    }

private:
    bool isNewPlayer() const
    {
        return CurrentPlayer::level() <= TweakableData::getTweakableAsInt(tweakable("NewPlayerMaxLevel"));
    }

    std::string _platform;
};

} // namespace

CrossPromoButtonData TweakableData::getCrossPromoButtonSettings()
{
    CrossPromoSettings settings;
    CrossPromoButtonData button;
    if (!settings.isComplete())
        return button;
    button.buttonImage = settings.address("ButtonIcon");
    button.active = settings.flag(settings.tweakable("Enabled")) && !button.buttonImage.empty()
        && !getCrossPromoDialogSettings().downloadUrl.empty();
    button.buttonText = settings.textId("_BUTTON_TEXT");
    button.buttonTextColor = toUint32(textToNumber("0x" + settings.text(settings.forPlayer("ButtonTextColour"))));
    button.calloutCooldown = intOr(settings.forPlayer("CooldownTime"), button.calloutCooldown);
    int afterDownload = getTweakableAsInt(settings.tweakable("CooldownTimeDL"));
    button.calloutCooldownDL = afterDownload > 0 ? afterDownload : button.calloutCooldown;
    button.preserveCooldown = settings.flag(settings.forPlayer("PreserveCooldown"));
    return button;
}

CrossPromoDialogData TweakableData::getCrossPromoDialogSettings()
{
    CrossPromoSettings settings;
    if (!settings.hasPlatform() || allDefinitions<TweakableData>().empty())
        return {};
    return {
        .titleText = settings.textId("_DIALOG_TITLE"),
        .dialogImage = settings.address("DialogImage"),
        .bodyText = settings.textId("_DIALOG_BODY"),
        .downloadButtonText = settings.textId("_DIALOG_BUTTONTEXT"),
        .downloadUrl = settings.text(settings.tweakable("DownloadURL")),
    };
}

} // namespace zezuvuro
