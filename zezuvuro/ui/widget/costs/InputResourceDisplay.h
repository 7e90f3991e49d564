#pragma once

#include "corvex/ui/SpriteBase.h"
#include "zezuvuro/data/rewards/RewardType.h"
#include "zezuvuro/ui/widget/costs/prices.h"

namespace corvex {
class TextField;
}

namespace zezuvuro {

using namespace corvex;

struct InputResourceData;
class TooltipOrigin;

/// One cost or production input: its icon, and how much of it the player has and needs. A tap says where it comes
/// from. Layouts "inputResourceCell" for items and "inputResourceAmount" for currencies.
///
/// Children: "icon", whose layout size is the square for all icons, and "quantity". Optional: "checkmark",
/// "tooltipOrigin", and "whenEnough" and "whenMissing", of which one is visible.
/// Layout keys: "numberFormat" ("{owned}/{needed}"; also {capped} and {missing}), and the text's colours "coinsColor",
/// "zizazuviColor", "guanoColor", "hasMaterialColor" and "missingMaterialColor"; "checkmarkGap", at which the check
/// mark follows the text.
class InputResourceDisplay : public SpriteBase {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    /// An override that is no loaded picture is ignored.
    void setupWithInputResource(const InputResourceData& inputResource, const std::string& iconOverride = "");
    void setupWithItem(
        RewardType itemType, std::string_view itemId, int quantity = 0, const std::string& iconOverride = "");

private:
    void showIcon(const std::string& imageName);
    void showAmounts(double owned, int needed);

    Ref<SpriteBase> _icon;
    Rectangle _iconBox;
    Ref<TextField> _quantity;
    Ref<TooltipOrigin> _tooltipOrigin;
    double _checkmarkGap = 0;
    std::string _numberFormat;
    CurrencyColors _currencyColors;
    Color _hasMaterialColor = white;
    Color _missingMaterialColor = white;
};

} // namespace zezuvuro
