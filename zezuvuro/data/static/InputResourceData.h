#pragma once

#include "zezuvuro/data/rewards/RewardType.h"
#include "zezuvuro/data/static/DataReader.h"

namespace zezuvuro {

/// Something that must be paid: coins for an upgrade, wheat for a loaf.
struct InputResourceData {
    InputResourceData(RewardType type, std::string item, double quantity);
    /// For an item that implies its type.
    InputResourceData(std::string item, double quantity);

    /// Follows from the item when none was given; "" for an unknown item.
    RewardType type() const;
    /// Zizazuvi for the whole quantity.
    int speedBuyPotbuckCost() const { return getSpeedBuyPotbuckCost(type(), item, quantity); }

    /// Whole zizazuvi that buy a missing quantity.
    static int getSpeedBuyPotbuckCost(RewardType type, std::string_view item, double quantity);
    /// "" when the item has none.
    static std::string getIconForInputResource(RewardType type, std::string_view item);

    std::string item;
    double quantity;
    std::string source;
    std::string subSource;

private:
    RewardType _type;
};

/// From a record like {"coins": 50, "wood": 3}; empty for none.
std::vector<InputResourceData> readCosts(const Value& amounts);
/// The same for the price in a definition, which leaves out what nobody can pay with.
std::vector<InputResourceData> readPrice(const Value& amounts);
/// False for an item that does not exist, which it reports. Definitions can ask it, since items are read first.
bool canPayWith(std::string_view item);

} // namespace zezuvuro
