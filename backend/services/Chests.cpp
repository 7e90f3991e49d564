// Opening chests, listing what they may hold, and the odds of chests and mystery boxes.
#include "backend/Chests.h"
#include "backend/Odds.h"
#include "backend/services/Service.h"
#include "base/Convert.h"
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
    for (const Value& id : call.json("gachaChestIds").items())
        summaries.set(id.text(), chests.summary(id.text()));
    return toJson(Value::record({{"gachaChestSummaries", summaries}}));
}

std::string getOddsCalculations(const Call& call)
{
    const std::string& id = call.form["id"];
    const std::vector<PrizeOdds> odds = call.form["oddsType"] == "chest"
        ? chestOdds(Chests(base::parseJson(call.content.chests())).slotsOf(id))
        : boxOdds(call.content.definitions(), id, toInt(Value(call.form["userLevel"])));
    return toJson(Value::record({{"odds", listOdds(odds)}}));
}

} // namespace

ServiceTable chestServices()
{
    static constexpr Service services[] = {
        {"service/openGachaChest", openGachaChest},
        {"service/getGachaChestSummaries", getGachaChestSummaries},
        {"service/getOddsCalculations", getOddsCalculations},
    };
    return services;
}

} // namespace backend
