#pragma once

#include "zezuvuro/data/static/DataReader.h"

namespace zezuvuro {

/// What a building or a worker takes or makes: an item or one of several, in a fixed number or a range.
struct ContraptionItemData : DataReader {
    explicit ContraptionItemData(const Value& record);

    std::vector<std::string> itemIds;
    int minQuantity;
    int maxQuantity;

    /// Where it is a range, another number at each call.
    int quantity() const;
    /// The only item, or a roll among those that the player has unlocked; throws when there are none. "" for no item.
    std::string getItemId() const;
};

} // namespace zezuvuro
