#pragma once

#include "zezuvuro/ui/screen/homeScreen/isometric/ZeIsometricTile.h"

namespace zezuvuro {

class PuppetView;

/// Scenery: it is there on every farm, takes no touches, and nothing can be placed on it. assets/map/farm.json says
/// where each layout stands.
///
/// Layout keys "rowWidth" and "columnWidth": the cells that it covers, one each way if they are left out.
class StaticTile : public ZeIsometricTile {
public:
    /// The definition of the scenery that this layout builds.
    static Ref<IsometricTileData> dataOf(const std::string& layout);

    void setupFromLayout(const Value& itemDescriptor) override;
};

/// Scenery that plays an animation, under the other items of its layout.
///
/// Layout keys: "puppetData" (the file) and "animation", both required; "puppetXOffset" and "puppetYOffset". "hFlip"
/// mirrors the puppet and moves it right by its width and by "flippedPuppetXOffset".
class PuppetStaticTile : public StaticTile {
public:
    void getRequiredProps(std::vector<std::string>& requiredProps) const override;
    void setupFromLayout(const Value& itemDescriptor) override;

private:
    void mirrorPuppet();

    Ref<PuppetView> _puppet;
    int _flippedPuppetXOffset = 0;
};

} // namespace zezuvuro
