#include "zezuvuro/ui/widget/Portrait.h"

#include "corvex/core/assets/AssetManager.h"
#include "corvex/core/ScreenManager.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/screen/ScreenBase.h"
#include "corvex/utils/Debugger.h"
#include "stage/Image.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/ScreenLayers.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/ui/screen/redOrovScreen/LocalUserProfileScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/ProfilePopups.h"
#include "zezuvuro/ui/screen/redOrovScreen/RemoteUserProfileScreen.h"
#include "zezuvuro/ui/widget/WebPicture.h"

namespace zezuvuro {

namespace {

/// Other players choose the name, so it must not reach any other of our images.
bool isBuiltIn(std::string_view name)
{
    for (int number = 1; number <= Portrait::AVATAR_COUNT; ++number)
        if (name == concat({"avatar", number}))
            return true;
    return name == Portrait::ZODAV_PICTURE || name == Portrait::FALLBACK_PICTURE;
}

bool isOwnProfileOpen()
{
    return as<LocalUserProfileScreen>(ScreenManager::instance()->getCurrentScreen(SCREEN_LAYER_SCREENS)) != nullptr;
}

} // namespace

void Portrait::setupFromLayout(const Value& itemDescriptor)
{
    _portraitFrame = LayoutUtil::getRectValue(itemDescriptor, "portraitFrame").value_or(Rectangle());
    _defaultPictureAsset = LayoutUtil::getStringValue(itemDescriptor, "defaultPicture");
    _profileSize = LayoutUtil::getIntValue(itemDescriptor, "profileSize");
    AnimatedButton::setupFromLayout(itemDescriptor);
}

void Portrait::init()
{
    _portrait = requireLayoutItem<SpriteBase>("portrait");
    _blockedOverlay = requireLayoutItem<SpriteBase>("blockedOverlay");
    _emeraldCrown = findLayoutItem<SpriteBase>("emeraldCrown");
    AnimatedButton::init();
    listen(triggered, method<&Portrait::onTriggered>(this));
    setPicture("");
    showMarks();
}

void Portrait::onDispose()
{
    releaseWebPicture();
    AnimatedButton::onDispose();
}

void Portrait::load(std::string_view pictureAsset, const Options& options)
{
    _link = options.link;
    _showCrown = options.showCrown;
    showMarks();
    const bool isHidden = options.hideRedorovAvatar.value_or(CoreEngine::playerInfo()->hideRedorovAvatar)
        && !options.bypassHideRedorovAvatar && pictureAsset != ZODAV_PICTURE;
    if (const std::string_view wanted = isHidden ? "" : pictureAsset; wanted != _pictureAsset)
        setPicture(wanted);
}

void Portrait::loadPictureForFacebookId(std::string_view id, const Options& options)
{
    if (_profileSize == 0)
        return Debugger::logError(this, "profileSize has to be defined when using loadPictureForFacebookId");
    load(id == "zodav" ? std::string(ZODAV_PICTURE) : CoreEngine::playerInfo()->picture(), options);
}

void Portrait::setBlocked(bool isBlocked)
{
    _isBlocked = isBlocked;
    showMarks();
}

void Portrait::showMarks()
{
    _blockedOverlay->setVisible(_isBlocked);
    if (_emeraldCrown)
        _emeraldCrown->setVisible(_showCrown && !_isBlocked);
}

void Portrait::setPicture(std::string_view name)
{
    releaseWebPicture();
    _webPicture = WebPicture::get(std::string(name));
    _pictureAsset = _webPicture || isBuiltIn(name) ? std::string(name) : _defaultPictureAsset;
    if (_webPicture)
        _webPicture->listen(WebPicture::ENDED, method<&Portrait::showPicture>(this));
    showPicture();
}

void Portrait::releaseWebPicture()
{
    if (const Ref<WebPicture> picture = std::exchange(_webPicture, nullptr))
        picture->unlisten(WebPicture::ENDED, method<&Portrait::showPicture>(this));
}

void Portrait::showPicture()
{
    if (_webPicture && !_webPicture->error().empty()) {
        Debugger::logWarning(this, "PortraitLoadError: ", _webPicture->error());
        return setPicture(""); // So that asking for it again tries again.
    }
    _portrait->removeChildren(0, -1, Then::dispose);
    Ref<DisplayObject> picture;
    if (_webPicture && _webPicture->texture()) {
        picture = make<Image>(_webPicture->texture());
    } else {
        const std::string& name = _webPicture ? _defaultPictureAsset : _pictureAsset;
        for (const std::string& choice : {name, std::string(FALLBACK_PICTURE)})
            if (!picture && !name.empty() && AssetManager::instance()->hasTexture(choice))
                picture = make<SpriteBase>(choice);
    }
    if (!picture)
        return;
    picture->setWidth(_portraitFrame.width);
    picture->setHeight(_portraitFrame.height);
    _portrait->addChild(picture);
    _portrait->setPosition({_portraitFrame.x, _portraitFrame.y});
}

void Portrait::onTriggered()
{
    if (!_link.opensUserProfile)
        return;
    if (!_link.onTriggeredInsteadOfOpen.isGone())
        _link.onTriggeredInsteadOfOpen();
    else if (isOwnProfileOpen())
        PortraitPopup::open();
    else if (_link.uid == CoreEngine::playerInfo()->internalId())
        LocalUserProfileScreen::open();
    else
        RemoteUserProfileScreen::open(_link.user);
}

} // namespace zezuvuro
