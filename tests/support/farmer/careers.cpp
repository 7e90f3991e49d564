#include "tests/support/farmer/careers.h"

#include "corvex/utils/Rndm.h"
#include "tests/support/farmer/Needs.h"
#include "tests/support/GameContent.h"
#include "tests/support/luck.h"
#include "zezuvuro/core/jobs/JobBoardEffectorManager.h"
#include "zezuvuro/core/karma/KarmaManager.h"
#include "zezuvuro/core/quests/LimitedTimeQuestManager.h"
#include "zezuvuro/data/serialization/karma/KarmaActionInfo.h"
#include "zezuvuro/data/static/PlantData.h"
#include "zezuvuro/data/static/PlayerLevelData.h"
#include "zezuvuro/rules/Staffing.h"

#include <numeric>

namespace zezuvuro {

namespace {

constexpr double hourSeconds = 60 * 60;
constexpr int contestLevels[] = {12, 16};

/// A world with the real content, in which a seed decides all chance.
struct SeededWorld {
    explicit SeededWorld(std::uint32_t seed) : _seed(seed), _luck(fixLuck(_seed, std::make_index_sequence<997>()))
    {
        Rndm::instance()->setSeed(seed);
    }

    SmallWorld world{GameContent::read().settings};

private:
    std::mt19937 _seed;
    std::unique_ptr<FixedRandom<PlainRandom>> _luck;
};

double bonusOfAWorker()
{
    double sum = 0;
    int workers = 0;
    for (const std::string& key : productionBuildings()) {
        const Ref<ContraptionInfo> building = CoreEngine::playerInfo()->getContraption(key);
        sum += calculateBonusValue(*building);
        workers += building->numWorkers();
    }
    return workers > 0 ? sum / workers : 0;
}

} // namespace

std::vector<LevelPlayed> playAllLevels(QuickFarmer::Care care, std::uint32_t seed)
{
    SeededWorld seeded(seed);
    QuickFarmer farmer(seeded.world, care);
    std::vector<LevelPlayed> levels;
    for (int next = 2; next <= PlayerLevelData::getMaxLevel() && farmer.playTo(next); ++next)
        levels.push_back({farmer.takeAccount(), seeded.world.player->coins(), bonusOfAWorker()});
    return levels;
}

std::vector<double> averageMinutes(QuickFarmer::Care care, std::uint32_t games)
{
    std::vector<double> minutes;
    for (std::uint32_t seed = 1; seed <= games; ++seed) {
        const std::vector<LevelPlayed> levels = playAllLevels(care, seed);
        minutes.resize(std::max(minutes.size(), levels.size()));
        for (std::size_t i = 0; i < levels.size(); ++i)
            minutes[i] += levels[i].account.seconds / 60 / games;
    }
    return minutes;
}

std::vector<std::string> newsOf(int level)
{
    std::vector<std::string> keys;
    const SmallWorld world(GameContent::read().settings);
    for (const Ref<IUnlockData>& unlock : world.player->getUnlocksForLevel(level)) {
        const auto plant = as<PlantData>(unlock);
        const auto item = as<ItemData>(unlock);
        if (!(plant && plant->isMysterySeed) && !(item && !item->showInLevelUpUnlocks)
            && std::ranges::count(keys, unlock->key()) == 0)
            keys.push_back(unlock->key());
    }
    return keys;
}

// Contests

const std::vector<Routine> routines{
    {"bronze", {8, 20}, 5},
    {"silver", {8, 13, 18, 22}, 5},
    {"gold", {8, 11, 14, 17, 20}, 10},
    {"emerald", {8, 10, 12, 14, 16, 18, 20, 22}, 15},
};

std::vector<Contestant> trainContestants()
{
    SeededWorld seeded(1);
    QuickFarmer farmer(seeded.world);
    std::vector<Contestant> contestants;
    for (const int level : contestLevels)
        if (farmer.playTo(level))
            contestants.push_back({level, farmer.save()});
    return contestants;
}

Karma playContest(const Contestant& contestant, const Value& contest, double hours, const Routine& routine)
{
    SeededWorld seeded(1);
    QuickFarmer farmer(seeded.world, contestant.farm);
    const auto now = [] { return CoreEngine::currentTime().seconds(); };
    const double start = now();
    const auto karma = KarmaManager::instance();
    JobBoardEffectorManager::instance()->init(karma, LimitedTimeQuestManager::instance());
    Value data = contest.copy();
    data.set("contest", Value::record({{"contestId", 0}}));
    data.set("currentContestEndDate", start + hours * hourSeconds);
    karma->updateContest(data);

    for (int hour = 0; hour < hours; ++hour) {
        const double end = start + (hour + 1) * hourSeconds;
        // It begins at four in the morning.
        if (std::ranges::count(routine.hours, (hour + 4) % 24) > 0) {
            farmer.playFor(routine.minutes * 60);
            if (hour % 24 == 4)
                farmer.visitZodav();
        }
        farmer.rest(std::max(0.0, end - now()));
    }
    Karma earned;
    for (const Ref<KarmaActionInfo>& action : karma->actions())
        earned.push_back(action->karmaEarned());
    return earned;
}

int fairKarma(const std::vector<Karma>& atEachLevel)
{
    constexpr double share = 0.6;
    int least = std::numeric_limits<int>::max();
    for (const Karma& earned : atEachLevel)
        least = std::min(least, std::accumulate(earned.begin(), earned.end(), 0));
    return toInt32(share * least);
}

} // namespace zezuvuro
