#include "zezuvuro/ui/dialog/settings/SettingsDialog.h"

#include "corvex/core/AutoErrorHandler.h"
#include "corvex/Corvex.h"
#include "corvex/NativeUtils.h"
#include "corvex/ui/widget/TextField.h"
#include "corvex/utils/Localization.h"
#include "device/Device.h"
#include "device/SocialPlatform.h"
#include "zezuvuro/core/backend/CachedGameSettings.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/links.h"
#include "zezuvuro/core/messages/NewsItemManager.h"
#include "zezuvuro/core/messages/RatingsManager.h"
#include "zezuvuro/core/social/SocialManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/SettingsInfo.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/ui/dialog/account/AccountDeleteConfirmDialog.h"
#include "zezuvuro/ui/dialog/cheatDialog/CheatDialog.h"
#include "zezuvuro/ui/dialog/GenericDialog.h"
#include "zezuvuro/ui/dialog/settings/LanguagePopup.h"
#include "zezuvuro/ui/flow/restartAfterSaving.h"
#include "zezuvuro/ui/widget/FlowGroup.h"
#include "zezuvuro/ui/widget/SupportIdLine.h"

namespace zezuvuro {

namespace {

bool isOnIos()
{
    return Corvex::platformProperties().platformName == PlatformProperties::PLATFORM_IOS;
}

/// The running game knows its quality also when the system has emptied the cache folder.
bool isLowGraphicsOn()
{
    return Corvex::properties().contentQuality() == "sd";
}

bool ratesByPrompt()
{
    const bool hasRated = RatingsManager::instance()->promptState() == RatingsManager::STATE_RATED;
    return TweakableData::isRatingsPromptEnabled() && !(isOnIos() && hasRated);
}

} // namespace

void SettingsDialog::open()
{
    openScreen<SettingsDialog>(isOnIos() ? "settingsDialogIOS" : "settingsDialogAndroid", SCREEN_LAYER_SCREENS);
}

void SettingsDialog::init()
{
    FullScreen::init();
    bindSwitches();
    bindLanguage();
    bindSocialLogin();
    if (requireLayoutItem<SpriteBase>("controls.graphicsSettingsContainer")->getLayoutItem("graphicsToggle"))
        bindGraphics();
    bindPages();
    bindFooter();

    const auto controls = requireLayoutItem<FlowGroup>("controls");
    _controlsBottom = controls->y() + controls->arrange();
}

void SettingsDialog::onUpdateBeforeChildren(double millis)
{
    FullScreen::onUpdateBeforeChildren(millis);
    placeScene();
}

void SettingsDialog::placeScene()
{
    const auto scene = requireLayoutItem<DisplayObject>("scene");
    const double room = getLayoutItem("footer")->y() - _controlsBottom;
    const double height = scene->bounds().height;
    scene->setVisible(room >= height + 2 * _leastSceneMargin);
    scene->setY(std::round(_controlsBottom + (room - height) / 2));
    getLayoutItem("flowers")->setVisible(!scene->visible());
}

Ref<ButtonBase> SettingsDialog::offer(std::string_view path, bool isAvailable, WeakCallback<> handler)
{
    const Ref<ButtonBase> button = onTap(concat({"controls.", path}), std::move(handler));
    button->setVisible(isAvailable);
    return button;
}

// Music and sound

void SettingsDialog::bindSwitches()
{
    const auto toggle = [this](auto isOn, auto set) -> WeakCallback<> {
        return {this, [this, isOn, set] {
                    SettingsInfo& settings = *CoreEngine::playerInfo()->settings();
                    (settings.*set)(!(settings.*isOn)());
                    showSwitches();
                }};
    };
    onTap("controls.tiles.musicButton", toggle(&SettingsInfo::music, &SettingsInfo::setMusic));
    onTap("controls.tiles.soundButton", toggle(&SettingsInfo::sound, &SettingsInfo::setSound));
    showSwitches();
}

void SettingsDialog::showSwitches()
{
    const Ref<SettingsInfo> settings = CoreEngine::playerInfo()->settings();
    showSwitch("musicButton", settings->music());
    showSwitch("soundButton", settings->sound());
}

void SettingsDialog::showSwitch(const std::string& name, bool isOn)
{
    const auto button = requireLayoutItem<SpriteBase>("controls.tiles." + name);
    for (const char* id : {"offBackground", "offSymbol", "offStatus"})
        button->requireLayoutItem<DisplayObject>(id)->setVisible(!isOn);
    button->requireLayoutItem<DisplayObject>("onStatus")->setVisible(isOn);
}

// Language and graphics

void SettingsDialog::bindLanguage()
{
    const Ref<ButtonBase> button =
        offer("tiles.languageButton", TweakableData::getLocalizationEnabled(), {this, [] { LanguagePopup::open(); }});
    const std::string& language = Corvex::properties().language;
    if (CoreEngine::isAllowedLanguage(language))
        button->requireLayoutItem<SpriteBase>("icon")->setImage(language);
}

void SettingsDialog::bindGraphics()
{
    offer("graphicsSettingsContainer.graphicsToggle", true, method<&SettingsDialog::askToChangeGraphics>(this));
    const auto row = requireLayoutItem<SpriteBase>("controls.graphicsSettingsContainer");
    for (const char* id : {"lowGraphicsOnText", "highGraphicsOffText", "graphicsToggle.lowKnob"})
        row->requireLayoutItem<DisplayObject>(id)->setVisible(isLowGraphicsOn());
    for (const char* id : {"lowGraphicsOffText", "highGraphicsOnText", "graphicsToggle.highKnob"})
        row->requireLayoutItem<DisplayObject>(id)->setVisible(!isLowGraphicsOn());
}

void SettingsDialog::askToChangeGraphics()
{
    openScreen<GenericDialog>("graphicsChangeConfirmationDialog", SCREEN_LAYER_CONFIRMATION, [](GenericDialog& dialog) {
        dialog.setup({.titleStringId = "SETTINGS_CONFIRM_GRAPHICS_CHANGE_TITLE",
            .contentStringId = "SETTINGS_CONFIRM_GRAPHICS_CHANGE_CONTENT",
            .btnYesStringId = "SETTINGS_GRAPHICS_CHANGE_CONFIRM",
            .yesCallback = unowned([] {
                CachedGameSettings::change("contentQuality", isLowGraphicsOn() ? "hd" : "sd");
                restartAfterSaving();
            })});
    });
}

// The social platform

void SettingsDialog::bindSocialLogin()
{
    const bool isSupported = Runtime::current().device().social->isLoginSupported();
    requireLayoutItem<DisplayObject>("controls.social")->setVisible(isSupported);
    onTap("controls.social.facebookButton", method<&SettingsDialog::toggleSocialLogin>(this));
    onTap("controls.social.facebookDisconnectButton", method<&SettingsDialog::toggleSocialLogin>(this));
    showSocialLogin();
}

void SettingsDialog::showSocialLogin()
{
    if (isDisposed())
        return;
    const bool isLoggedIn = SocialManager::instance()->checkAuth();
    const auto row = requireLayoutItem<SpriteBase>("controls.social");
    row->requireLayoutItem<DisplayObject>("facebookButton")->setVisible(!isLoggedIn);
    row->requireLayoutItem<DisplayObject>("facebookDisconnectButton")->setVisible(isLoggedIn);
    row->requireLayoutItem<TextField>("facebookButtonStatus")
        ->setTextId(isLoggedIn ? "SETTINGS_FB_DISCONNECT" : "SETTINGS_FB_ON");
}

void SettingsDialog::toggleSocialLogin()
{
    const Ref<SocialManager> social = SocialManager::instance();
    if (social->checkAuth()) {
        social->logout();
        return showSocialLogin();
    }
    social->login({this,
                      [this] {
                          if (!isDisposed())
                              showSocialLogin();
                      }},
        [] { DialogUtil::instance()->errorDialog("FACEBOOK_LOGIN_ERROR"); });
}

// Web pages, the cache and the account

void SettingsDialog::bindPages()
{
    const std::pair<const char*, const char*> pages[] = {{"follow.pages.socialTwitterButton", "twitterUrl"},
        {"follow.pages.socialFacebookButton", "facebookUrl"}, {"follow.pages.socialInstagramButton", "instagramUrl"},
        {"legal.privacyPolicyButton", "privacyPolicyUrl"}, {"legal.termsOfServiceButton", "termsOfServiceUrl"}};
    for (const auto& [path, tunable] : pages) {
        const std::string address = TweakableData::getTweakableAsString(tunable);
        offer(path, !address.empty(), {this, [this, address] { leaveFor(address); }});
    }
    const bool hasSocialPages = requireLayoutItem<FlowGroup>("controls.follow.pages")->arrange() > 0;
    requireLayoutItem<DisplayObject>("controls.follow")->setVisible(hasSocialPages);

    offer("buttons.helpButton", !TweakableData::getTweakableAsString("helpUrl").empty(),
        method<&SettingsDialog::openHelp>(this));
    offer("buttons.rateButton", ratesByPrompt() || !TweakableData::getRatingsUrl().empty(),
        method<&SettingsDialog::rate>(this));
    offer("buttons.subscribeButton", !TweakableData::getMailListUrl().empty(), method<&SettingsDialog::subscribe>(this))
        ->setEnabled(TweakableData::getMailListEnabled());
    offer("buttons.clearCacheButton", TweakableData::getSettingsDialogClearCacheEnabled(),
        method<&SettingsDialog::askToClearCache>(this));
    onTap("cheatButton", method<&SettingsDialog::openCheats>(this))
        ->setVisible(Corvex::platformProperties().isDevelopment());
    offer("legal.deleteAccountButton", true, {this, [] { AccountDeleteConfirmDialog::open(); }});
}

void SettingsDialog::leaveFor(const std::string& address, const Value& query)
{
    openLink(address, query);
    dismiss();
}

void SettingsDialog::openHelp()
{
    Value query = deviceQuery();
    query.set("isMVP", CoreEngine::playerInfo()->isMVP ? "yes" : "no");
    query.set("build", NativeUtils::getApplicationVersion());
    leaveFor(TweakableData::getTweakableAsString("helpUrl"), query);
}

void SettingsDialog::rate()
{
    if (ratesByPrompt())
        RatingsManager::instance()->checkForRatingsPrompt(true);
    else
        leaveFor(TweakableData::getRatingsUrl());
}

void SettingsDialog::subscribe()
{
    NewsItemManager::openSignUpPage("settingsScreen");
    dismiss();
}

void SettingsDialog::askToClearCache()
{
    const double megabytes = std::round(CoreEngine::instance()->totalAssetsSize / 1024 / 1024);
    DialogUtil::instance()->decisionDialog({.title = "CLEAR_CACHE_TITLE",
        .message = "CLEAR_CACHE_CONTENT",
        .inserts = Value::record({{"size", megabytes}}),
        .accept = "YES",
        .cancel = "NO",
        .onAccept = {this, [this] {
                         AutoErrorHandler::instance()->requestClear("Player Request - Settings Dialog");
                         dismiss();
                         restartAfterSaving();
                     }}});
}

void SettingsDialog::openCheats()
{
    CheatDialog::open();
    dismiss();
}

// The id for support, and the version

void SettingsDialog::bindFooter()
{
    const PlatformProperties& platform = Corvex::platformProperties();
    requireLayoutItem<TextField>("footer.version")
        ->setTextString(concat({Localization::translate("CLIENT_VERSION_LABEL"), platform.clientVersion,
            platform.environment == "prod" ? "" : " " + platform.environment,
            Localization::translate("APPLICATION_VERSION_LABEL"), NativeUtils::getApplicationVersion()}));
    own(make<SupportIdLine>(
        requireLayoutItem<TextField>("footer.deviceId"), requireLayoutItem<DisplayObject>("footer.deviceIdHitBox")));
}

} // namespace zezuvuro
