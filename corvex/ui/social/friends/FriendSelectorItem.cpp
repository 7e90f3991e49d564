#include "corvex/ui/social/friends/FriendSelectorItem.h"

#include "corvex/core/assets/AssetManager.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/social/friends/FriendSelector.h"
#include "corvex/ui/widget/TextField.h"

namespace corvex {

void FriendSelectorItem::getRequiredProps(std::vector<std::string>& requiredProps) const
{
    ToggleButton::getRequiredProps(requiredProps);
    requiredProps.emplace_back("showPortraits");
}

void FriendSelectorItem::setupFromLayout(const Value& itemDescriptor)
{
    _showPortraits = LayoutUtil::getBooleanValue(itemDescriptor, "showPortraits", true);
    ToggleButton::setupFromLayout(itemDescriptor);
}

void FriendSelectorItem::init()
{
    _nameText = findLayoutItem<TextField>("nameText");
    if (!_nameText)
        throw Error("A TextField with id: 'nameText' is required.");
    _portrait = findLayoutItem<SpriteBase>("portrait");
    ToggleButton::init();
}

void FriendSelectorItem::onDispose()
{
    AssetManager::instance()->unRegisterLoad(this);
    _friendData = nullptr;
    ToggleButton::onDispose();
}

void FriendSelectorItem::setup(const Ref<FriendSelector>& friendSelector, const Ref<FriendData>& friendData)
{
    _friendSelector = friendSelector;
    _friendData = friendData;
    _nameText->setText(friendData->name);
    if (_showPortraits && _portrait && !friendData->portraitUrl.empty())
        AssetManager::instance()->load(this, {{friendData->portraitUrl, device::FileKind::image}},
            {.onLoaded = method<&FriendSelectorItem::onPortraitLoaded>(this)});
}

void FriendSelectorItem::onPortraitLoaded()
{
    if (_friendData)
        _portrait->setImage(_friendData->portraitUrl);
}

} // namespace corvex
