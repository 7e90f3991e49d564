#include "backend/Chests.h"

#include "base/Convert.h"
#include "base/Error.h"
#include "base/Random.h"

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
    double total = 0;
    for (const Value& prize : prizes.items())
        total += weightOf(prize);
    double ticket = base::PlainRandom::next() * total;
    std::size_t drawn = 0;
    while (drawn + 1 < prizes.size() && ticket >= weightOf(prizes[drawn]))
        ticket -= weightOf(prizes[drawn++]);
    const Value prize = prizes[drawn];
    const int least = intOrThrow(prize, "minQuantity"), most = intOrThrow(prize, "maxQuantity");
    const int quantity = least + static_cast<int>(base::PlainRandom::next() * (most - least + 1));
    return Value::record({{"type", prize["type"]}, {"item", prize["item"]}, {"quantity", quantity}});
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
