#pragma once

#include "corvex/ui/widget/ButtonBase.h"
#include "zezuvuro/ui/widget/cards/GizmoCard.h"

namespace zezuvuro {

/// A card in the collection, which opens its dialog when it is tapped. It is locked unless the player owns the gizmo,
/// and marked as new the first time that it is shown. Layout "cardCollectionScreenGizmoCard".
///
/// Further items: "infoButton", "newNotification".
class CollectionGizmoCard : public GizmoCard {
public:
    void init() override;
    void setup(const Ref<GizmoData>& gizmo, const Ref<GizmoInfo>& owned) override;

    const Ref<GizmoData>& gizmo() const { return _gizmo; }
    const Ref<ButtonBase>& infoButton() const { return _infoButton; }

private:
    void onInfoButtonPressed();

    Ref<GizmoData> _gizmo;
    Ref<ButtonBase> _infoButton;
    Ref<SpriteBase> _newNotification;
};

} // namespace zezuvuro
