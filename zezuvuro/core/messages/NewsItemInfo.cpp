#include "zezuvuro/core/messages/NewsItemInfo.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaErrorEvent.h"
#include "corvex/core/assets/AssetManager.h"
#include "corvex/utils/Localization.h"
#include "zezuvuro/data/static/TweakableData.h"

namespace zezuvuro {

namespace {

std::string imageBasePath()
{
    return TweakableData::getAmazonImageBasePath() + TweakableData::getMotdImageRelativePath();
}

std::string defaultImagePath()
{
    return imageBasePath() + TweakableData::getMotdMessageDefaultImage();
}

bool isOnOurServer(const std::string& address)
{
    return address.starts_with(imageBasePath());
}

} // namespace

NewsItemInfo::NewsItemInfo() : _imagePath(defaultImagePath()) {}

Ref<NewsItemInfo> NewsItemInfo::generateMailingListItem()
{
    auto item = make<NewsItemInfo>();
    item->_imagePath = imageBasePath() + TweakableData::getMotdMailImage();
    item->_title = Localization::translate("NEWSLETTER_SIGNUP_TITLE");
    item->_message =
        Localization::parse("NEWSLETTER_SIGNUP_TEXT", Value::record({{"value", TweakableData::getMailListReward()}}));
    return item;
}

Ref<NewsItemInfo> NewsItemInfo::generateDummyItem()
{
    auto item = make<NewsItemInfo>();
    item->_title = Localization::translate("NEWS_NO_ITEMS_TITLE");
    item->_message = Localization::translate("NEWS_NO_ITEMS_MESSAGE");
    return item;
}

std::string NewsItemInfo::getImageUrl() const
{
    const bool isComplete =
        _imagePath.empty() || isOnOurServer(_imagePath) || _imagePath.find("https://") != std::string::npos;
    return isComplete ? _imagePath : imageBasePath() + _imagePath;
}

Ref<AssetReference> NewsItemInfo::getAsset() const
{
    const std::string address = getImageUrl();
    if (!isOnOurServer(address)) {
        sendAnalytic(make<QuentaErrorEvent>(concat({"Attempted to load invalid news image path ", _imagePath,
                                                "images may only be loaded from ", imageBasePath()}),
            "", "MessageOfTheDay"));
        return nullptr;
    }
    const Ref<AssetManager> assets = AssetManager::instance();
    return assets->hasTexture(address) ? assets->getAssetReference(address) : nullptr;
}

void NewsItemInfo::setImage(std::string_view path)
{
    _imagePath = path;
    if (!isOnOurServer(_imagePath))
        _imagePath = defaultImagePath();
}

void NewsItemInfo::deserialize(const Value& saved)
{
    if (!saved.isRecord())
        return;
    _title = toText(saved["title"]);
    _message = toText(saved["message"]);
    if (const std::string image = toText(saved["img"]); !image.empty())
        _imagePath = image;
}

} // namespace zezuvuro
