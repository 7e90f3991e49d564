#include "tests/support/FarmMap.h"

#include "corvex/Corvex.h"
#include "tests/support/FarmScript.h"
#include "tests/support/GameContent.h"
#include "tests/support/ProjectFiles.h"

namespace zezuvuro {

Value farmAfter(std::string_view script)
{
    SmallWorld world(GameContent::read().settings);
    world.load(GameContent::read().newPlayer.copy());
    world.player->setFarmName(""); // The game that loads it gives it the name in its own language.
    FarmScript::run(world, script);
    return parseJson(toJson(world.player->serialize()));
}

Value crowdedFarm()
{
    return farmAfter(device::readFile(projectFile("tools/farms/everything.farm")));
}

void startWithFarm(RunningGame& game, const Value& record)
{
    game.start();
    game.waitForFarm();
    const Value identity = Value::record({{"uid", CoreEngine::playerInfo()->internalId()}});
    CoreEngine::playerInfo()->dispose();
    CoreEngine::setPlayerInfo(make<PlayerInfo>());
    // Its workers and gizmos were signed for somebody else. A developer's game signs them anew, others drop them.
    CoreEngine::playerInfo()->loadIdentityInfo(identity);
    Corvex::platformProperties().environment = "dev";
    CoreEngine::setCountdownsHeld(true);
    CoreEngine::playerInfo()->deserialize(record.copy());
    flagForSave();
    bool isSaved = false;
    SaveManager::instance()->saveThen(unowned([&] { isSaved = true; }));
    game.waitUntil([&] { return isSaved; });
    game.start();
    game.waitForFarm();
}

Ref<HomeScreen> homeScreen()
{
    return HomeScreen::current();
}

double averageOverdraw(const DrawList& list, const Stage& stage)
{
    const double width = stage.stageWidth();
    double painted = 0;
    for (std::size_t i = 0; i < list.quads; ++i) {
        const Vertex* quad = &list.vertices[i * 4];
        const auto [top, bottom] = std::minmax({quad[0].y, quad[1].y, quad[2].y, quad[3].y});
        for (double y = std::max(0.0, std::floor(double(top))) + 0.5; y < std::min<double>(bottom, stage.stageHeight());
            ++y) {
            double left = width, right = 0;
            for (const auto& [from, to] : {std::pair(0, 1), {1, 3}, {3, 2}, {2, 0}}) {
                const Vertex &a = quad[from], &b = quad[to];
                if ((a.y <= y) == (b.y <= y))
                    continue;
                const double x = std::clamp(a.x + (b.x - a.x) * (y - a.y) / (b.y - a.y), 0.0, width);
                left = std::min(left, x);
                right = std::max(right, x);
            }
            painted += std::max(0.0, right - left);
        }
    }
    return painted / (width * stage.stageHeight());
}

} // namespace zezuvuro
