#pragma once

#include "zezuvuro/ui/widget/AwardIcon.h"
#include "zezuvuro/ui/widget/costs/prices.h"

namespace corvex {
class TextField;
}

namespace zezuvuro {

class TooltipOrigin;

/// Any award as an icon in a square, with its quantity and a tooltip. Start from the layout "awardDisplay".
///
/// Children: "bounds", "icon" (an AwardIcon), "quantity", and optionally "tooltipOrigin".
/// Keys: "size" (100); "showSingleItemQuantity"; "numberFormat" ("*{count}"); "coinsColor", "zizazuviColor" and
/// "guanoColor" for the quantity of these items.
class AwardDisplay : public SpriteBase {
public:
    struct Options {
        std::string iconOverride = {}; ///< An image to show instead, if it is loaded.
        bool deferIconLoading = false; ///< No icon is built until setupIcon().
    };

    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    void setupWithAward(const AwardData& award) { setupWithAward(award, {}); }
    void setupWithAward(const AwardData& award, const Options& options);
    void setupWithItem(RewardType itemType, std::string_view itemId, int quantity = 0)
    {
        setupWithItem(itemType, itemId, quantity, {});
    }
    virtual void setupWithItem(RewardType itemType, std::string_view itemId, int quantity, const Options& options);

    // A long list drops the icons that are out of view, and builds them again when they come back.
    void setupIcon();
    void clearIconImage();
    bool showingIcon() const { return _showingIcon; }

    const Ref<AwardIcon>& icon() const { return _icon; }
    double size() const { return _size; }
    void setSize(double size);
    /// The square. A long quantity may reach beyond its left edge.
    Rectangle getBounds(const Space& space) const override;

protected:
    Ref<TooltipOrigin> _tooltipOrigin; ///< Null if the layout has none.

private:
    void showQuantity(int quantity);
    Color quantityColor() const;

    double _size = AwardIcon::DEFAULT_SIZE;
    bool _showSingleItemQuantity = false;
    std::string _numberFormat;
    CurrencyColors _currencyColors;

    RewardType _itemType;
    std::string _itemId;
    std::string _iconOverride;
    bool _showingIcon = false;

    Ref<SpriteBase> _bounds;
    Ref<AwardIcon> _icon;
    Ref<TextField> _quantity;
};

} // namespace zezuvuro
