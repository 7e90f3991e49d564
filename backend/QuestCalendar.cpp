#include "backend/QuestCalendar.h"

#include "base/Convert.h"
#include "base/Text.h"

#include <charconv>
#include <cmath>

namespace backend {

using namespace base;

namespace {

/// 12 for "tea_12"; -1 for a key that does not end in a number.
int roundOf(std::string_view key)
{
    const std::string_view number = key.substr(key.rfind('_') + 1);
    int round = -1;
    std::from_chars(number.data(), number.data() + number.size(), round);
    return round;
}

} // namespace

Value datedQuestChains(const Value& calendar, double nowMillis, const Value& savedChains)
{
    Value dated = Value::record();
    if (!calendar.isRecord() || calendar["chains"].size() == 0)
        return dated;
    const Value chains = calendar["chains"];
    const double firstStart = numberOrThrow(calendar, "firstStart");
    const double periodSeconds = numberOrThrow(calendar, "periodSeconds");
    const auto add = [&](int round) {
        if (round < 0)
            return;
        Value chain = chains[static_cast<std::size_t>(round) % chains.size()].copy();
        const double start = firstStart + round * periodSeconds;
        chain.set("startTime", start);
        chain.set("endTime", start + numberOrThrow(calendar, "lengthSeconds"));
        dated.set(concat({textOrThrow(chain, "key"), "_", round}), chain);
    };

    const int currentRound = toInt32(std::floor((nowMillis / 1000 - firstStart) / periodSeconds));
    for (const auto& [key, saved] : savedChains.entries())
        if (const int round = roundOf(key.text()); round < currentRound)
            add(round);
    add(currentRound);
    add(currentRound + 1);
    return dated;
}

} // namespace backend
