#pragma once

#include "zezuvuro/ui/screen/homeScreen/isometric/MapItemInterfaces.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/ZeIsometricTile.h"

namespace zezuvuro {

class PuppetView;
struct DecorationData;

/// A decoration: it plays the animation named after its key, and can be moved, flipped, stored and sold.
///
/// All share the layout "decorationBase". Items: the button "decoration" with the PuppetView "figure". Key
/// "purchaseSparklePos": where it sparkles when it has been bought.
class DecorationTile : public ZeIsometricTile, public ISellableMapItem, public IStorableMapItem {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;
    void setup(const Ref<IsometricTileInfo>& tileInfo, const Ref<IsometricTileData>& tileData, double tileWidth,
        double tileHeight) override;
    void onUpdateBeforeChildren(double millis) override;

    const Ref<DecorationData>& decorationData() const { return _decorationData; }

    std::string getSourceKey() const override;
    int getCoinSaleReward() const override;
    int getExpSaleReward() const override;
    Storage storage() const override { return Storage::decorations; }
    void store(const Callback<>& endMove) override;

private:
    void placeMoveArrow();
    void onTilePurchased(Event& event);

    Point _purchaseSparklePos;
    Ref<PuppetView> _puppet;
    Ref<DecorationData> _decorationData;
};

} // namespace zezuvuro
