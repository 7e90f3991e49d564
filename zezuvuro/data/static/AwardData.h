#pragma once

#include "corvex/data/encryption/SecureNumber.h"
#include "zezuvuro/data/rewards/RewardType.h"
#include "zezuvuro/data/static/DataReader.h"

namespace zezuvuro {

/// One reward on its way to the player: 20 coins, a worker, three cards.
struct AwardData : Object {
    /// In code: make<AwardData>(RewardType("card"), …), so that the compiler checks the word.
    AwardData(RewardType type, std::string item, int quantity);
    /// For an item that implies its type: make<AwardData>("coins", 20).
    AwardData(std::string item, int quantity);
    /// From a record of "item", "quantity" and, where the item does not imply it, "type".
    explicit AwardData(const Value& record);

    /// Follows from the item when none was given; "" for an unknown item.
    RewardType type() const;
    int quantity() const { return toInt32(_quantity.value()); }
    void setQuantity(int quantity) { _quantity.setValue(quantity); }
    /// False for something that was withdrawn from the content, or never was in it.
    bool exists() const;
    /// Name of an image; "" for none.
    std::string icon() const;
    /// The name without the amount, but in its number: "Planks" for five of them.
    std::string simpleName() const;
    /// "Decoration", "Card (rare)"; "" for kinds that have no category.
    std::string category() const;

    /// Somebody who cannot wait in the gift box.
    bool isWorker() const;
    bool isAnyOfType(std::initializer_list<RewardType> types) const;

    /// An item's or a definition's key, or a word like "coins", "xp" and "mysterySeed".
    std::string item;
    std::string source;
    std::string subSource;
    bool isJackpot = false;
    /// Asks for delivery to the gift box. After the grant: whether it went there.
    bool sendToGiftBox = false;

private:
    RewardType _type;
    corvex::SecureNumber _quantity;
};

/// The type of a reward or cost that only names its item: "coins" is "currency", "xp" is "experience", a material is
/// "storage", a product "stash". "" for an unknown item.
RewardType typeOfItem(std::string_view item);

} // namespace zezuvuro
