#pragma once

#include "base/Fields.h"
#include "zezuvuro/data/rewards/RewardType.h"

namespace zezuvuro {

using namespace base;

/// A reward that waits in the gift box. Everything about it is signed.
class GiftItemInfo : public Object {
public:
    static constexpr double neverExpires = -1;

    /// Times are in milliseconds of the game clock.
    void setupGiftItem(
        RewardType type, std::string_view item, int quantity, std::string_view source, double created, double expiry);
    void keepForever();

    RewardType type() const { return _type; }
    const std::string& item() const { return _item; }
    int quantity() const { return _quantity; }
    const std::string& source() const { return _source; }
    double created() const { return _created; }
    double expiry() const { return _expiry; }
    const std::string& hash() const { return _hash; }

    /// True if the signature matches. Development builds sign the gift anew instead.
    bool verifyGift();
    /// True if this very object is in the own player's gift box.
    bool inGiftBox() const;
    std::string createSignature() const;

    /// The player has sent it to the map. It stays in the box until it has its place there.
    bool isOnItsWay = false;

    Value serialize() const { return writeFields(*this); }
    void deserialize(const Value& saved) { readFields(*this, saved); }

    static void eachField(auto& self, auto&& field)
    {
        field("type", self._type);
        field("item", self._item);
        field("quantity", self._quantity);
        field("source", self._source);
        field("created", self._created);
        field("expiry", self._expiry);
        field("hash", self._hash);
    }

private:
    std::string _type;
    std::string _item;
    int _quantity = 0;
    std::string _source;
    double _created = 0;
    double _expiry = neverExpires;
    std::string _hash;
};

} // namespace zezuvuro
