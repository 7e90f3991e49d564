#pragma once

#include "base/Text.h"
#include "corvex/data/encryption/SecureNumber.h"
#include "zezuvuro/data/serialization/Countdown.h"

#include <optional>

namespace zezuvuro {

using namespace base;
using namespace corvex;

/// One place in a dispensary: an item on sale, until another player or, after a while, a character of the game buys it.
/// The coins wait in the slot until the owner collects them.
class DispensarySlotInfo : public EventDispatcher {
public:
    // Dispatched on the slot.
    static constexpr std::string_view CHANGED = "CHANGED";
    static constexpr std::string_view SOLD_TO_NPC = "SOLD_TO_NPC"; ///< No player has bought it in time.

    struct Buyer {
        std::string id;
        std::string name;
        std::string pic;
    };

    DispensarySlotInfo();

    /// "" for an empty slot.
    const std::string& itemId() const { return _itemId; }
    int quantity() const { return _quantity; }
    void setQuantity(int quantity) { _quantity = quantity; }
    /// Coins for all of it.
    int price() const { return toInt32(_price.value()); }
    void setPrice(int price) { _price.setValue(price); }
    int unlockLevel() const { return _unlockLevel; }
    bool isMaterial() const;
    bool isPlant() const;
    bool isItemUnlocked() const;

    bool advertised() const { return _isAdvertised; }
    void setAdvertised(bool isAdvertised) { _isAdvertised = isAdvertised; }
    /// 0 for none.
    int adId() const { return _adId; }
    void setAdId(int id) { _adId = id; }

    const std::optional<Buyer>& soldTo() const { return _soldTo; }
    bool sold() const { return _soldTo.has_value(); }
    const Ref<Countdown>& npcSaleTime() const { return _npcSaleTime; }

    /// Identifies the present sale among all that the slot has held: {"itemId", "quantity", "price", "saleEndTime"}.
    Value batch() const;
    /// True if the slot still holds this batch unsold.
    bool offers(const Value& batch) const;

    void addSaleItem(std::string_view itemId, int quantity, int price, bool isAdvertised, bool enableNpcSale = true);
    void sellTo(std::string_view id, std::string_view name, std::string_view pic);
    /// Empties the slot without dispatching an event.
    void reset();
    void removeSaleItem();

    Value serialize() const;
    void deserialize(const Value& saved);
    /// Takes over a newer record, and dispatches CHANGED.
    void update(const Value& saved);

private:
    /// The end of npcSaleTime(), also after it has passed.
    double saleEndSeconds() const;
    void onNpcSaleTimeFinished();
    void announceNpcSale();

    std::string _itemId;
    int _quantity = 0;
    SecureNumber _price;
    int _unlockLevel = -1;
    bool _isAdvertised = false;
    int _adId = 0;
    std::optional<Buyer> _soldTo;
    Ref<Countdown> _npcSaleTime;
};

} // namespace zezuvuro
