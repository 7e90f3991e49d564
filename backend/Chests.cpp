#include "backend/Chests.h"

#include "base/Convert.h"
#include "base/Error.h"

namespace backend {

Value Chests::slotsOf(std::string_view chestId) const
{
    const Value slots = _contents[chestId];
    if (!slots.isList())
        throw base::Error("There is no chest \"", chestId, "\".");
    return slots;
}

double Chests::weightOf(const Value& prize)
{
    return numberOr(prize, "weight", 1);
}

Value Chests::open(std::string_view chestId)
{
    Value rewards = Value::list();
    for (const Value& prizes : slotsOf(chestId).items())
        rewards.push(draw(prizes));
    return rewards;
}

Value Chests::draw(const Value& prizes)
{
    std::vector<double> weights;
    for (const Value& prize : prizes.items())
        weights.push_back(weightOf(prize));
    const Value prize = prizes[std::discrete_distribution<std::size_t>(weights.begin(), weights.end())(_random)];
    std::uniform_int_distribution quantity(intOrThrow(prize, "minQuantity"), intOrThrow(prize, "maxQuantity"));
    return Value::record({{"type", prize["type"]}, {"item", prize["item"]}, {"quantity", quantity(_random)}});
}

Value Chests::summary(std::string_view chestId) const
{
    // A slot of the game's list may have several groups. Ours have one.
    Value slots = Value::list();
    for (const Value& prizes : slotsOf(chestId).items())
        slots.push(Value::list({prizes}));
    return Value::record({{"slots", slots}});
}

} // namespace backend
