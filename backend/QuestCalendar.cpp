#include "backend/QuestCalendar.h"

#include "base/Convert.h"
#include "base/Text.h"

#include <charconv>
#include <cmath>
#include <set>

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

/// Absent if there is none with that key.
Value findChain(const Value& chains, std::string_view key)
{
    for (const Value& chain : chains.items())
        if (textOrThrow(chain, "key") == key)
            return chain;
    return {};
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
    const auto add = [&](const Value& listed, int round) {
        Value chain = listed.copy();
        const double start = firstStart + round * periodSeconds;
        chain.set("startTime", start);
        chain.set("endTime", start + numberOrThrow(calendar, "lengthSeconds"));
        dated.set(concat({textOrThrow(chain, "key"), "_", round}), chain);
    };

    const int currentRound = toInt32(std::floor((nowMillis / 1000 - firstStart) / periodSeconds));
    std::set<int> heldRounds;
    for (const auto& [key, saved] : savedChains.entries()) {
        const int round = roundOf(key.text());
        const Value chain = findChain(chains, key.text().substr(0, key.text().rfind('_')));
        if (round < 0 || round > currentRound + 1 || chain.isAbsent())
            continue;
        add(chain, round);
        heldRounds.insert(round);
    }
    for (const int round : {currentRound, currentRound + 1})
        if (round >= 0 && !heldRounds.contains(round))
            add(chains[static_cast<std::size_t>(round) % chains.size()], round);
    return dated;
}

} // namespace backend
