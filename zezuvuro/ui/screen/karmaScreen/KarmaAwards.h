#pragma once

#include "zezuvuro/ui/widget/AwardDisplay.h"

namespace zezuvuro {

/// An award of a contest. A tap on a mystery box or a chest opens its info dialog in place of the tooltip.
class KarmaAwardDisplay : public AwardDisplay {
public:
    using AwardDisplay::setupWithItem;

    void init() override;
    void setupWithItem(RewardType itemType, std::string_view itemId, int quantity, const Options& options) override;

private:
    bool hasDialog() const { return _type == "mysteryBox" || _type == "gachaChest"; }
    void onTouched(Event& event);

    RewardType _type;
    std::string _item;
};

/// Rewards side by side, centred on the origin. A row that would be too wide shrinks, and a
/// short one may grow.
///
/// Layout keys: "cellLayout", whose item "award" is a KarmaAwardDisplay; "cellWidth"; "maxWidth"; "maxScale" (1).
class KarmaRewardRow : public SpriteBase {
public:
    void setupFromLayout(const Value& itemDescriptor) override;

    /// With a list of {"type", "item", "quantity"}. Returns the width that it takes.
    double show(const Value& rewards);

private:
    std::string _cellLayout;
    double _cellWidth = 0;
    double _maxWidth = 0;
    double _maxScale = 1;
};

} // namespace zezuvuro
