#pragma once

#include "base/Callback.h"
#include "zezuvuro/data/static/InputResourceData.h"

#include <vector>

namespace zezuvuro {

struct Reason;

/// What the player lacks of a list of costs right now, and what that costs in zizazuvi. Make a new one at each tap.
///
/// Zizazuvi themselves are never bought: costs that ask for some raise zizazuviNeeded(), not the price.
/// MissingItemsOffer and DynamicSpeedBuyDialog are the dialogs for it.
class Shortfall {
public:
    explicit Shortfall(const std::vector<InputResourceData>& costs);

    /// One entry for each item or currency.
    const std::vector<InputResourceData>& costs() const { return _costs; }
    /// The same for what is short, zizazuvi too, with the missing quantity.
    const std::vector<InputResourceData>& missing() const { return _missing; }
    bool isEmpty() const { return _missing.empty(); }
    int missingCoins() const;

    int price() const;
    /// The price, and the zizazuvi that the costs themselves ask for.
    int zizazuviNeeded() const { return price() + _zizazuviCost; }

    /// Grants exactly what is missing, and charges price(). The costs themselves remain to be paid: by `onBought`, in
    /// the same step for the saved game. The caller has checked that the player has zizazuviNeeded().
    void buy(const Reason& reason, std::string_view itemSource, const Callback<>& onBought = {}) const;

private:
    std::vector<InputResourceData> _costs;
    std::vector<InputResourceData> _missing;
    int _zizazuviCost = 0;
};

} // namespace zezuvuro
