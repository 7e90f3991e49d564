#pragma once

#include "corvex/ui/SpriteBase.h"

namespace zezuvuro {

using namespace corvex;

struct ItemData;

/// Shows one thing that is required, and whether the player has enough of it at this moment. UpgradeCosts and Shortfall
/// know what that costs. Layouts "materialListItem" and "workshopUpgradeMaterialListItem".
///
/// Items: "itemImage" (an AwardIcon) and "itemAmountText"; optionally "tooltipOrigin", "individual", "short"
/// and "met" (each shown in that state, like "checkmark"). Keys: "shortColor" and "metColor" for the amount (white).
class MaterialListItem : public SpriteBase {
public:
    enum class Amount {
        ownedOfRequired, ///< "2/5"
        missing,         ///< "*3"
    };

    void setupFromLayout(const Value& itemDescriptor) override;

    void setItemInfo(const ItemData& item, int quantityRequired, Amount amount = Amount::ownedOfRequired);
    /// "coins" or "zizazuvi". Shows only the required amount: "9,999", "25k".
    void setCurrencyItemInfo(std::string_view currency, int quantityRequired);
    /// For a cell that is shown alone: its amount stands beside it, in large.
    void setIndividual();

private:
    void show(std::string_view type, std::string_view id, int quantityRequired, bool isMet, const std::string& amount);

    Color _shortColor = white;
    Color _metColor = white;
};

} // namespace zezuvuro
