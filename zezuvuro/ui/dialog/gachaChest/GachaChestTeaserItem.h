#pragma once

#include "corvex/ui/SpriteBase.h"

#include <map>

namespace zezuvuro {

using namespace corvex;

class GachaChestItemData;
struct GachaChestTeaserCategoryData;

/// Shows one kind of prize that a chest may hold. The teaser categories name the layouts.
///
/// Items: "title", "amount", "tooltipOrigin".
class GachaChestTeaserItem : public SpriteBase {
public:
    virtual void setup(const GachaChestItemData& item, const GachaChestTeaserCategoryData& category);
};

/// With a "card.cardBack" in the colour of its rarity. Key: "rarityColors".
class GachaChestTeaserCardItem : public GachaChestTeaserItem {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void setup(const GachaChestItemData& item, const GachaChestTeaserCategoryData& category) override;

private:
    std::map<std::string, Color> _colors; // By teaser type.
};

/// With the category's picture in the AwardIcon "icon".
class GachaChestTeaserIconItem : public GachaChestTeaserItem {
public:
    void setup(const GachaChestItemData& item, const GachaChestTeaserCategoryData& category) override;
};

} // namespace zezuvuro
