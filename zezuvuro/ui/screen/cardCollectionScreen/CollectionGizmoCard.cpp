#include "zezuvuro/ui/screen/cardCollectionScreen/CollectionGizmoCard.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/ui/dialog/cardCollection/CardInfoDialog.h"

namespace zezuvuro {

void CollectionGizmoCard::init()
{
    GizmoCard::init();
    _infoButton = onTap(*this, "infoButton", method<&CollectionGizmoCard::onInfoButtonPressed>(this));
    _newNotification = requireLayoutItem<SpriteBase>("newNotification");
}

void CollectionGizmoCard::setup(const Ref<GizmoData>& gizmo, const Ref<GizmoInfo>& owned)
{
    _gizmo = gizmo;
    setName(gizmo->gizmoId());
    GizmoCard::setup(gizmo, owned);
    setLockedState(!owned, gizmo->unlockLevel);

    const Ref<CardCollectionInfo> collection = CoreEngine::playerInfo()->cardCollection();
    const bool isNew = collection->getCardNewStateById(gizmo->gizmoId());
    _newNotification->setVisible(isNew);
    if (isNew)
        collection->markCardViewedById(gizmo->gizmoId());
}

void CollectionGizmoCard::onInfoButtonPressed()
{
    _newNotification->setVisible(false);
    CardInfoDialog::open(_gizmo);
}

} // namespace zezuvuro
