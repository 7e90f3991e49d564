#pragma once

#include "base/Fields.h"
#include "zezuvuro/data/rewards/RewardType.h"

namespace zezuvuro {

using namespace base;

struct ItemObject;

/// One input or output of a product, as it was drawn.
class ContraptionItemInfo : public Object {
public:
    explicit ContraptionItemInfo(std::string_view itemId = "", int quantity = 0, std::string_view itemType = "")
        : _itemId(itemId), _itemType(itemType), _quantity(quantity)
    {
    }

    /// "coins", "zizazuvi" or an item's key.
    const std::string& itemId() const { return _itemId; }
    /// "currency" for the first two, else "".
    RewardType itemType() const { return _itemType; }
    int quantity() const { return _quantity; }
    void setQuantity(int quantity) { _quantity = quantity; }
    /// Creates a new object at each call.
    Ref<ItemObject> itemObject() const;

    Value serialize() const { return writeFields(*this); }
    void deserialize(const Value& saved) { readFields(*this, saved); }

    static void eachField(auto& self, auto&& field)
    {
        field("id", self._itemId);
        field("type", self._itemType);
        field("quantity", self._quantity);
    }

private:
    std::string _itemId;
    std::string _itemType;
    int _quantity;
};

} // namespace zezuvuro
