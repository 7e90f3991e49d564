#pragma once

#include "zezuvuro/ui/widget/buttons/SingleTapButton.h"
#include "zezuvuro/ui/widget/buttons/ZeZuvuroButton.h"

namespace zezuvuro {

using namespace corvex;

/// A button with a price in it. Its text stands before the price: "Now", a gem, "3".
///
///     {"classType": "PriceButton", "id": "buyButton", "layout": "kitButtonPurple", "locId": "NOW"}
class PriceButton : public SingleTapButton<ZeZuvuroButton> {
public:
    void init() override;

    /// In "coins", "zizazuvi" or "guano". 0 reads "Free".
    void setPrice(double price, std::string_view currency);
    void setPrice(const PurchasableItemData& product);
    /// Shows the text alone again.
    void clearPrice();
    void setTextString(const std::string& text) override;

private:
    bool _hasPrice = false;
};

} // namespace zezuvuro
