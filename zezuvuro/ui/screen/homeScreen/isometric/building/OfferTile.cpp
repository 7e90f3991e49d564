#include "zezuvuro/ui/screen/homeScreen/isometric/building/OfferTile.h"

#include "zezuvuro/core/ads/VideoAdManager.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/MapItemData.h"
#include "zezuvuro/ui/screen/store/OfferScreen.h"

namespace zezuvuro {

void OfferTile::init()
{
    VideoAdManager::instance()->listen(VideoAdManager::AD_AVAILABLE, method<&OfferTile::refreshIfShown>(this));
    BuildingTile::init();
    _bubble = requireLayoutItem<SpriteBase>("building.needsActionSpeechBubble");
}

void OfferTile::refresh(bool needsDataReset)
{
    BuildingTile::refresh(needsDataReset);
    showBubble(!lockedUntil() && VideoAdManager::instance()->isAdAvailable(VideoAdManager::PLACEMENT_OFFER_SCREEN));
}

std::optional<int> OfferTile::lockedUntil() const
{
    const int unlockLevel = as<MapItemData>(_tileData)->unlockLevel;
    return player()->level() < unlockLevel ? std::optional(unlockLevel) : std::nullopt;
}

void OfferTile::onButtonTouch()
{
    if (explainLock())
        return;
    CoreEngine::logFirstActionAfterTutorial("OfferScreen");
    OfferScreen::open();
}

} // namespace zezuvuro
