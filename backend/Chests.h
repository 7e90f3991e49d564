#pragma once

#include "base/Value.h"

namespace backend {

using base::Value;

/// The chests of surprises. Each has slots, and gives one prize from each slot: a prize of weight 2 twice as often as
/// one of weight 1.
class Chests {
public:
    /// By chest, a list of slots, each a list of {"type", "item", "minQuantity", "maxQuantity", "weight"}.
    explicit Chests(Value contents) : _contents(std::move(contents)) {}

    /// The list of what was in it.
    Value open(std::string_view chestId);
    /// All that could be in it, as the game lists it.
    Value summary(std::string_view chestId) const;
    /// Throws for an unknown chest.
    Value slotsOf(std::string_view chestId) const;
    static double weightOf(const Value& prize);

private:
    Value draw(const Value& prizes);

    const Value _contents;
};

} // namespace backend
