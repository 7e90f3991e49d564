#include "zezuvuro/core/messages/NewsItemManager.h"

#include "base/Convert.h"
#include "base/Json.h"
#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaEvents.h"
#include "corvex/core/assets/AssetManager.h"
#include "corvex/Corvex.h"
#include "device/Crypto.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/links.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/TweakableData.h"

namespace zezuvuro {

namespace {

/// The sign-up page reads the player's id with the same key. It hides the id from sight, and protects nothing.
std::string signUpKey()
{
    return textOr(Corvex::properties().gameSettings, "mailListLinkKey", "GreenThumbs42");
}

} // namespace

void NewsItemManager::deserialize(const Value& news)
{
    if (news.isRecord()) {
        _messageId = toText(news["messageId"]);
        if (const Value items = news["items"]; items.isList()) {
            _items.clear();
            for (const Value& saved : items.items())
                if (getNewsItemCount() < MAX_NEWS_ITEMS)
                    _items.emplace_back(make<NewsItemInfo>())->deserialize(saved);
        }
    }
    if (TweakableData::getMailListEnabled())
        _mailingListItem = NewsItemInfo::generateMailingListItem();
    if (!CoreEngine::playerInfo()->hasSeenNews(_messageId))
        loadImages();
}

void NewsItemManager::reset()
{
    _items.clear();
    _messageId.clear();
    _isImageLoadingComplete = false;
}

Ref<NewsItemInfo> NewsItemManager::getItemAtIndex(int index) const
{
    return index >= 0 && index < getNewsItemCount() ? _items[static_cast<std::size_t>(index)] : nullptr;
}

void NewsItemManager::createEmptyNewsItem()
{
    if (getNewsItemCount() >= MAX_NEWS_ITEMS)
        throw Error("NewsItemManager - cannot include more than ", MAX_NEWS_ITEMS, " in news list");
    _items.push_back(NewsItemInfo::generateDummyItem());
}

// Pictures

void NewsItemManager::loadImages()
{
    std::vector<Ref<NewsItemInfo>> items = _items;
    if (_mailingListItem)
        items.insert(items.begin(), _mailingListItem);
    AssetBundle missing;
    for (const Ref<NewsItemInfo>& item : items)
        if (const std::string address = item->getImageUrl();
            !address.empty() && !AssetManager::instance()->hasTexture(address))
            missing.emplace_back(address);
    if (!missing.empty())
        load(missing, {this, [this] { _isImageLoadingComplete = true; }});
}

void NewsItemManager::loadImage(std::string_view path)
{
    if (!AssetManager::instance()->hasTexture(path) && !isImageLoadingFailed(path))
        load({std::string(path)});
}

bool NewsItemManager::isImageLoadingFailed(std::string_view path) const
{
    return _failedImages.contains(path) || _failedImages.contains(AssetManager::instance()->getCleanedAssetPath(path));
}

void NewsItemManager::load(const AssetBundle& images, Callback<> onLoaded)
{
    const auto onEnd = [this, onLoaded]() mutable {
        onLoaded.callOnce();
        dispatch(IMAGES_LOADED);
    };
    const auto onError = [this](const std::vector<device::FailedFile>& failed) {
        for (const device::FailedFile& file : failed)
            _failedImages.insert(file.id);
        dispatch(IMAGES_LOADED);
    };
    AssetManager::instance()->load(this, images, {.onLoaded = {this, onEnd}, .onError = {this, onError}});
}

// The newsletter

bool NewsItemManager::isMailingListHidden() const
{
    const std::string& status = CoreEngine::playerInfo()->mailListStatus();
    return !TweakableData::getMailListEnabled() || status == PlayerInfo::MAIL_STATUS_NEVER
        || status == PlayerInfo::MAIL_STATUS_SUBSCRIBED || isMailingListSignupDone;
}

void NewsItemManager::openSignUpPage(std::string_view analyticSource)
{
    const Value identity = Value::record({{"game", "zezuvuro"}, {"uid", CoreEngine::playerInfo()->internalId()}});
    sendAnalytic(make<QuentaActionEvent>("visitEmailSignUpPage", analyticSource));
    openLink(TweakableData::getMailListUrl(),
        Value::record({{"uh", device::toHex(device::rc4(toJson(identity), signUpKey()))}}));
}

void NewsItemManager::mailListSubscribe(Callback<> onComplete)
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    player->setMailListStatus("");
    player->startMailListCountdown();
    openSignUpPage("homeScreen");
    isMailingListSignupDone = true;
    onComplete.callOnce();
}

void NewsItemManager::mailListHide(Callback<> onComplete)
{
    CoreEngine::playerInfo()->setMailListStatus(PlayerInfo::MAIL_STATUS_NEVER);
    onComplete.callOnce();
}

} // namespace zezuvuro
