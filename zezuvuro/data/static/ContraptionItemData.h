#pragma once

#include "zezuvuro/data/static/DataReader.h"

namespace zezuvuro {

/// What a building or a worker takes or makes: an item or one of several, in a fixed number or a range.
struct ContraptionItemData : DataReader {
    explicit ContraptionItemData(const Value& record);

    std::vector<std::string> itemIds;
    int minQuantity;
    int maxQuantity;
};

} // namespace zezuvuro
