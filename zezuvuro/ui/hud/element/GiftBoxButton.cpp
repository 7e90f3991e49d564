#include "zezuvuro/ui/hud/element/GiftBoxButton.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/ui/widget/PuppetView.h"

namespace zezuvuro {

void GiftBoxButton::init()
{
    RewardButton::init();
    _gleam = _panel->requireLayoutItem<PuppetView>("gleam");
    _badge = _panel->requireLayoutItem<SpriteBase>("notification");
}

void GiftBoxButton::playGleam(bool isPlaying)
{
    _gleam->setVisible(isPlaying);
    _gleam->setDoUpdate(isPlaying);
    _badge->setVisible(isPlaying);
}

void GiftBoxButton::setPersistantState(bool isPersistent)
{
    RewardButton::setPersistantState(isPersistent);
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    setVisible(!isPersistent || !player->giftItems().empty());
    playGleam(player->giftAlert());
}

void GiftBoxButton::onFloatingRewardCreated(RewardType /*type*/, int /*amount*/)
{
    if (!visible())
        _panel->setScale(0);
    if (!visible() || !_isPersistent)
        growIn();
    setVisible(true);
}

} // namespace zezuvuro
