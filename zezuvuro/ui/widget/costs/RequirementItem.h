#pragma once

#include "corvex/ui/SpriteBase.h"
#include "zezuvuro/data/serialization/rewards/ItemObject.h"

namespace zezuvuro {

using namespace corvex;

/// One requirement of a job or a production building, green with a check mark once the player has enough.
/// Layout "requirementItem".
///
/// Children: "itemImage" (which may have a "tooltipOrigin"), "amountText", "checkmark"; optionally "itemName" and
/// "debugText". Layout keys: "maxIconWidth" and "maxIconHeight" (100), to which the picture is stretched.
class RequirementItem : public SpriteBase {
public:
    static constexpr Color ENOUGH_COLOR = 0x356600;
    static constexpr Color MISSING_COLOR = 0xB00101;

    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    /// Shows "3/10".
    void setup(const Ref<ItemObject>& item);
    /// For "coins" or "zizazuvi": shows the quantity alone.
    void setupCurrencyRequirement(std::string_view currencyType, int quantity);
    void setDebugText(const std::string& text);
    /// Null for a currency.
    const Ref<ItemObject>& item() const { return _item; }

private:
    void show(const std::string& name, const std::string& icon, const std::string& amount, bool isEnough);

    Ref<ItemObject> _item;
    Ref<SpriteBase> _itemImage;
    double _maxIconWidth = 100;
    double _maxIconHeight = 100;
};

} // namespace zezuvuro
