// Opening chests, and listing what they may hold.
#include "backend/Chests.h"
#include "backend/services/Service.h"
#include "base/Json.h"

namespace backend {

namespace {

std::string openGachaChest(const Call& call)
{
    const Value rewards = Chests(base::parseJson(call.content.chests())).open(call.form["gachaChestId"]);
    return toJson(Value::record({{"rewards", rewards}}));
}

std::string getGachaChestSummaries(const Call& call)
{
    const Chests chests(base::parseJson(call.content.chests()));
    Value summaries = Value::record();
    for (const Value& id : base::parseJson(call.form["gachaChestIds"]).items())
        summaries.set(id.text(), chests.summary(id.text()));
    return toJson(Value::record({{"gachaChestSummaries", summaries}}));
}

} // namespace

ServiceTable chestServices()
{
    static constexpr Service services[] = {
        {"service/openGachaChest", openGachaChest},
        {"service/getGachaChestSummaries", getGachaChestSummaries},
    };
    return services;
}

} // namespace backend
