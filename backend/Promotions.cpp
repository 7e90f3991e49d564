#include "backend/Promotions.h"

#include "base/Convert.h"
#include "base/Text.h"

#include <cmath>

namespace backend {

using namespace base;

Value datedPromotions(const Value& calendar, double nowMillis)
{
    Value promos = Value::list();
    for (const Value& entry : calendar.items()) {
        const double first = numberOr(entry, "firstStart", 0),
                     period = std::max(1.0, numberOr(entry, "everySeconds", 1));
        const double latest = std::max(0.0, std::floor((nowMillis / 1000 - first) / period));
        for (const double round : {latest, latest + 1}) {
            const double start = first + round * period, end = start + numberOr(entry, "seconds", 0);
            if (end * 1000 > nowMillis)
                promos.push(Value::record({{"id", concat({toText(entry["id"]), "_", round})},
                    {"product", entry["product"]}, {"startTime", start}, {"endTime", end},
                    {"minLevel", numberOr(entry, "minLevel", 0)}, {"maxLevel", numberOr(entry, "maxLevel", 0)},
                    {"purchaseLimit", numberOr(entry, "purchaseLimit", 0)}}));
        }
    }
    return promos;
}

} // namespace backend
