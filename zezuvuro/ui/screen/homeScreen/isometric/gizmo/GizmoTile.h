#pragma once

#include "zezuvuro/ui/screen/homeScreen/isometric/ZeIsometricTile.h"

namespace zezuvuro {

class GizmoInfo;
class ProducerDisplay;
class PuppetView;

/// A gizmo on the map. A tap collects its product, or opens the dialog that its state asks for. It cannot be sold,
/// since it stays in the collection; its dialogs return it there.
///
/// All share the layout "gizmoBase". Items: "button" with the PuppetView "figure" and the ProducerDisplay "display".
/// The puppet's nodes "bubbleNode" and "arrowPosition" place the display and the move arrow.
class GizmoTile : public ZeIsometricTile {
public:
    void init() override;
    void setup(const Ref<IsometricTileInfo>& tileInfo, const Ref<IsometricTileData>& tileData, double tileWidth,
        double tileHeight) override;
    void refresh(bool needsDataReset) override;
    bool belongsOnMap() const override { return _gizmoInfo != nullptr; }
    void onMoveConfirm() override;

    /// Of the farm on screen.
    const Ref<GizmoInfo>& gizmoInfo() const { return _gizmoInfo; }
    const Ref<ProducerDisplay>& display() const { return _display; }

protected:
    void onButtonTouch() override;
    void onPlayerInfoUpdated(const PlayerInfoUpdateEventData& change) override;

private:
    Ref<GizmoInfo> findGizmo() const;
    void updateComponentPositions();

    Ref<GizmoInfo> _gizmoInfo;
    Ref<PuppetView> _figure;
    Ref<ProducerDisplay> _display;
};

} // namespace zezuvuro
