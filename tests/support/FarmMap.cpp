#include "tests/support/FarmMap.h"

#include "corvex/core/ScreenManager.h"
#include "corvex/Corvex.h"
#include "tests/support/FarmScript.h"
#include "tests/support/GameContent.h"
#include "tests/support/ProjectFiles.h"

#include <map>

namespace zezuvuro {

Value farmAfter(std::string_view script)
{
    SmallWorld world(GameContent::read().settings);
    world.load(GameContent::read().newPlayer.copy());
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
    return as<HomeScreen>(ScreenManager::instance()->getCurrentScreen(ScreenManager::SCREEN_LAYER_GAME));
}

Overdraw Overdraw::of(const DrawList& list)
{
    // For each row of points: where quads begin (+1) and end (-1). As on a GPU, it is the middles of points that count.
    std::map<int, std::vector<std::pair<int, int>>> rows;
    const auto firstAfter = [](double edge) { return static_cast<int>(std::ceil(edge - 0.5)); };
    for (std::size_t i = 0; i < list.quads; ++i) {
        const Vertex* quad = &list.vertices[i * 4];
        const auto [top, bottom] = std::minmax({quad[0].y, quad[1].y, quad[2].y, quad[3].y});
        for (int row = firstAfter(top); row < firstAfter(bottom); ++row) {
            const double y = row + 0.5;
            double left = INFINITY, right = -INFINITY;
            for (const auto& [from, to] : {std::pair(0, 1), {1, 3}, {3, 2}, {2, 0}}) {
                const Vertex &a = quad[from], &b = quad[to];
                if ((a.y <= y) == (b.y <= y))
                    continue;
                const double x = a.x + (b.x - a.x) * (y - a.y) / (b.y - a.y);
                left = std::min(left, x);
                right = std::max(right, x);
            }
            if (left < right)
                rows[row].insert(rows[row].end(), {{firstAfter(left), 1}, {firstAfter(right), -1}});
        }
    }
    Overdraw worst;
    for (auto& [row, edges] : rows) {
        std::sort(edges.begin(), edges.end());
        int times = 0;
        for (const auto& [x, change] : edges)
            if ((times += change) > worst.times)
                worst = {times, {double(x), double(row)}};
    }
    return worst;
}

Overdraw Overdraw::onTheMap(RunningGame& game)
{
    const Ref<SpriteBase> map = homeScreen()->scroller()->panel();
    Overdraw worst = of(game.player->display->listQuads(*map));
    worst.place = worst.place - map->position();
    return worst;
}

} // namespace zezuvuro
