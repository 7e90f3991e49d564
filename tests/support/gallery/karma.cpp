#include "tests/support/gallery/tours.h"

#include "base/Json.h"
#include "tests/support/gallery/Shot.h"
#include "tests/support/OtherPlayer.h"
#include "zezuvuro/core/backend/Backend.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/karma/KarmaManager.h"
#include "zezuvuro/ui/screen/karmaScreen/KarmaScreen.h"

namespace zezuvuro::tours {

namespace {

/// Restarts the game: only then it knows the player's name.
void meetRivals(ScreenWorld& world)
{
    Backend::instance()->request("service/addProfileName", Value::record({{"profileName", "myself"}}));
    for (int i = 0; i < 5; ++i)
        OtherPlayer(world.backend, concat({"rival", i}), R"({"level": 12})")
            .save(concat({R"({"karmaInfo": {"contest": {"contestId": 0}}, "karma": )", 2400 - 400 * i, "}"}));
    world.restart();
}

} // namespace

Tour karma()
{
    const auto tab = [](const char* button) {
        return [=](auto& world) {
            world.template open<KarmaScreen>(CoreEngine::currentFarmPlayerInfo());
            world.tap(button);
        };
    };
    const auto result = [](int taps) {
        return [=](auto& world) {
            world.template open<KarmaScreen>(CoreEngine::currentFarmPlayerInfo());
            const Value entry = parseJson(R"({"contestId": 8, "tier": "gold", "rank": 1, "karma": 1200, "actions": [
                {"id": 1, "icon": "HarvestTool", "karmaEarned": 480}, {"id": 2, "icon": "WaterTool", "karmaEarned": 240},
                {"id": 3, "icon": "SpiderMiteTool", "karmaEarned": 120}, {"id": 4, "icon": "water", "karmaEarned": 360}], "rewards": [
                {"type": "currency", "item": "coins", "quantity": 1500}, {"type": "storage", "item": "brick", "quantity": 5}]})");
            KarmaManager::instance()->updateContest(Value::record({{"lastContestEntry", entry}, {"result", entry}}));
            world.pass(3);
            for (int i = 0; i < taps; ++i)
                world.tap("FFButton");
        };
    };
    return tour<MapWorld>("karma", startsWith("level 12"),
        {
            {"karma_actions", tab("karmaTabButton")},
            {"karma_rewards",
                [](auto& world) {
                    if (world.player()->profileName.empty())
                        meetRivals(world);
                    world.template open<KarmaScreen>(CoreEngine::currentFarmPlayerInfo());
                }},
            {"karma_leaderboard", tab("leaderboardTabButton")},
            {"karma_trophies", tab("trophyTabButton")},
            {"karma_result", result(0)},
            {"karma_result_rewards", result(2)},
            {"karma_result_trophy", result(3)},
        });
}

} // namespace zezuvuro::tours
