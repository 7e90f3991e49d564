#include "zezuvuro/ui/hud/element/CornerStoreButton.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/store/PromotionManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/rewards/GachaChestInfo.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"
#include "zezuvuro/ui/screen/store/shopping.h"
#include "zezuvuro/ui/widget/PuppetView.h"

namespace zezuvuro {

void CornerStoreButton::init()
{
    AnimatedButton::init();
    globalEvents()->listen(Events::REFRESH_STORE_CONTENT, method<&CornerStoreButton::updateState>(this));
    globalEvents()->listen(Events::CORNER_STORE_OPENED, method<&CornerStoreButton::updateState>(this));
    globalEvents()->listen(Events::PLAYER_INFO_UPDATED, method<&CornerStoreButton::onPlayerInfoUpdated>(this));
    updateState();
}

void CornerStoreButton::onPlayerInfoUpdated(Event& event)
{
    const auto change = event.data().as<PlayerInfoUpdateEventData>();
    if (change->coinsChanged || change->levelChanged)
        updateState();
}

void CornerStoreButton::updateState()
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    requireLayoutItem<PuppetView>("animationPanel.puppet")
        ->show(PromotionManager::instance()->isPromoAvailable() ? "Active" : "Inactive");
    requireLayoutItem<SpriteBase>("animationPanel.notification")
        ->setVisible(hasNewContents() || player->gachaChest()->isAnyFreeChestAvailable());
}

} // namespace zezuvuro
