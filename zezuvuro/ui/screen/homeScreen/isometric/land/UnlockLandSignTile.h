#pragma once

#include "zezuvuro/ui/screen/homeScreen/isometric/land/LockedLand.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/ZeIsometricTile.h"

namespace zezuvuro {

struct LandSegmentData;

/// The sign that offers a locked land segment. A tap on it or on the land opens the LandUnlockDialog, or says what the
/// purchase still waits for.
///
/// Layouts "unlockLandSign" and "unlockLandSignRight". Items: "button", with "lockBadge" (text "level") and
/// "saleBubble". Keys "neighbourBubbleSettings" and "notForSaleBubbleSettings": the bubbles for land whose required
/// neighbour is still locked, and for land that lacks a definition.
class UnlockLandSignTile : public ZeIsometricTile {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;
    /// After setup(). Lays the segment's ground into `groundLayer`, for as long as the sign lives.
    void initialize(const Ref<LandSegmentData>& landSegmentData, const Ref<SpriteBase>& groundLayer);
    void refresh(bool needsDataReset) override;

    const Ref<LandSegmentData>& landSegmentData() const { return _landSegmentData; }
    const Ref<LockedLand>& land() const { return _land; }
    /// The land has been bought. Its ground outlives the sign for as long as it takes to become lawn.
    void giveWay() { std::exchange(_land, nullptr)->giveWay(); }

    void setVisible(bool isVisible) override;
    void onStartMoveMode() override;
    void onStopMoveMode() override;

protected:
    void onDispose() override;
    void onButtonTouch() override;
    void onPlayerInfoUpdated(const PlayerInfoUpdateEventData& change) override;
    void onSpeechBubbleHidden() override;

private:
    bool canUnlock() const;
    void onLandTapped();
    void applyOutlineFlag();

    Value _neighbourBubbleSettings;
    Value _notForSaleBubbleSettings;
    Ref<LandSegmentData> _landSegmentData;
    Ref<LockedLand> _land;
};

} // namespace zezuvuro
