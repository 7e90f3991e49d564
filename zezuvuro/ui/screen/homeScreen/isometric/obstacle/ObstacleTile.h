#pragma once

#include "zezuvuro/ui/screen/homeScreen/isometric/ZeIsometricTile.h"

namespace zezuvuro {

class ObstacleTileInfo;
class ProductReward;
class PuppetView;
class RemoveObstacleIdentifier;

/// A rock, tree or bush. Clearing it is an upgrade: a tap offers it, or a speed-up while it runs. Afterwards the tile
/// shows a reward, and leaves the map when that has been collected.
///
/// Layouts start from "obstacleTile". Items: the button "obstacle" with "productReward" and "timerContainer".
class ObstacleTile : public ZeIsometricTile {
public:
    void init() override;
    void refresh(bool needsDataReset) override;

protected:
    bool isDestroyed() const;

    void reloadExtraInfo() override;
    bool shouldCreateUpgradeTimer() const override;
    void onButtonTouch() override;

private:
    Ref<RemoveObstacleIdentifier> removal() const;
    int unlockLevel() const;
    void offerRemoval();
    void removeIfSpent();

    Ref<ObstacleTileInfo> _obstacleTileInfo; // Null on locked land, where the tile has a plain record.
    Ref<ProductReward> _productReward;
};

/// An obstacle drawn by a puppet. Layout keys: "puppetData" (the file) and the animations "initialState" and
/// "destroyedState", all required; "isPlant", true for what leans in the wind.
class PuppetObstacleTile : public ObstacleTile {
public:
    void getRequiredProps(std::vector<std::string>& requiredProps) const override;
    void setupFromLayout(const Value& itemDescriptor) override;
    void refresh(bool needsDataReset) override;
    void onUpdateBeforeChildren(double millis) override;

private:
    std::string _initialState;
    std::string _destroyedState;
    bool _isPlant = false;
    Ref<PuppetView> _puppet;
};

} // namespace zezuvuro
