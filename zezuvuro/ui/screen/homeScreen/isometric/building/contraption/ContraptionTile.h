#pragma once

#include "zezuvuro/data/serialization/contraption/ContraptionInfo.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/building/BuildingTile.h"

namespace zezuvuro {

class ProductCollection;
class ProductReward;

/// A production building on the map: mill, bakery, dairy. It shows the state of its ContraptionInfo, and a tap does
/// what that state asks for. On a visited farm it only works or rests.
///
/// Layouts start from "contraptionTile"; the first of "upgradeSubtypes" is the building's key. Items in "building":
/// - "picture.works": what moves and smokes while it produces or is resupplied.
/// - "productReward", "resupplyBubble", and "stateTimerContainer" with "productTimer" and "maintenanceTimer". It stands
///   "timerDistance" higher while the building is upgraded, too.
class ContraptionTile : public BuildingTile {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;
    void refresh(bool needsDataReset) override;
    void onUpdateAfterChildren(double millis) override;

    /// Of the farm on screen.
    const Ref<ContraptionInfo>& contraptionInfo() const { return _contraptionInfo; }
    bool isWorking() const { return _contraptionInfo->isRunning() || _contraptionInfo->isInMaintenance(); }

    const Ref<ProductReward>& productReward() const { return _productReward; }
    const Ref<SpriteBase>& timers() const { return _timers; }

protected:
    void reloadExtraInfo() override;
    void onButtonTouch() override;
    void onPlayerInfoUpdated(const PlayerInfoUpdateEventData& change) override;
    bool shouldShowUpgradeIcon() const override;
    bool hasUrgentSign() const override;

private:
    void showStateTimer();
    void showTimeLeft();
    void showResupplyBubble();
    void displayProductReady();
    void onProductionEnded();
    void onProductCollectComplete(Event& event);
    void offerToBuild();
    void reportAction(std::string_view action, bool clearStatus = true) const;

    Ref<ContraptionInfo> _contraptionInfo;
    Ref<SpriteBase> _picture;
    Ref<ProductReward> _productReward;
    Ref<ProductCollection> _collection; // Of the product that the bubble showed last.
    Ref<SpriteBase> _resupplyBubble;
    Ref<SpriteBase> _timers;
    double _timersY = 0;
    double _timerDistance = 0;
    Ref<ProgressTimer> _productTimer;
    Ref<ProgressTimer> _maintenanceTimer;
    Ref<ProgressTimer> _stateTimer; // The visible one of the two timers. Null if neither is.
    double _workingSeconds = 0;
};

} // namespace zezuvuro
