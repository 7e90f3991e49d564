#pragma once

#include "zezuvuro/data/static/InputResourceData.h"
#include "zezuvuro/rules/askToPay.h"

#include <vector>

namespace zezuvuro {

/// The id of the message that offers to buy them.
std::string missingThingsTextId(bool lacksCoins, bool lacksItems);

/// Offers to buy what the player lacks of some costs, and then goes on with what they were for. If nothing is missing,
/// it goes on at once.
///
/// With too few zizazuvi the player is told so and nothing changes; if zizazuvi are all that is missing, they are told
/// at once and no offer opens.
struct MissingItemsOffer {
    /// In a SpeedBuyDialog, above all other dialogs: for recipes, orders and quest steps. DynamicSpeedBuyDialog::open()
    /// shows the same offer in its own way.
    static void open(MissingItemsOffer offer);

    /// For the dialogs.
    Deal deal(StarterPack starterPack) const;

    std::vector<InputResourceData> costs;
    /// Whether what they are for can still be had.
    std::function<bool()> isOpen;
    // What the zizazuvi went for.
    std::string source = "speedBuy";
    std::string subSource = {};
    std::string itemName = {};
    /// Where the bought items came from, if that has a name of its own. That of bought coins is their cost's `source`.
    std::string itemSource = {};
    /// The player holds all costs now; this takes them and starts the work. It is saved together with the purchase.
    Callback<> onBought = {};
    /// Id of the message, in place of the one that fits what is missing.
    std::string content = {};
};

} // namespace zezuvuro
