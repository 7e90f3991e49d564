// A bot plays the game from its start to the last level, by touches alone. ./play-through --help tells how to run it.

#include "base/Json.h"
#include "playthrough/Recorder.h"
#include "tests/support/farmer/Farmer.h"
#include "tests/support/knownScreens.h"
#include "tests/support/luck.h"
#include "tests/support/ProjectFiles.h"
#include "zezuvuro/core/quests/LimitedTimeQuestManager.h"
#include "zezuvuro/core/quests/QuestManager.h"
#include "zezuvuro/core/save/SavedParts.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/data/static/ItemData.h"
#include "zezuvuro/data/static/PlayerLevelData.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <iomanip>
#include <iostream>
#include <sstream>

using namespace zezuvuro;

namespace {

/// In a week with a chain of quests, on a day with a special offer: 2026-02-02 12:00.
constexpr double startMillis = 1770033600000;
/// For the quests that come with the last level.
constexpr double maxMillisOnLastLevel = 3 * 24 * 60 * 60 * 1000.0;
constexpr int levelOfMarket = 8;

std::string setting(const char* name)
{
    const char* given = std::getenv(name);
    return given ? given : "";
}

Ref<InProcessBackend> makeBackend()
{
    const auto backend = make<InProcessBackend>();
    backend->nowMillis = startMillis;
    return backend;
}

struct Income {
    double coins = 0;
    double fromOrders = 0;

    int percentFromOrders() const { return coins > 0 ? toInt32(100 * fromOrders / coins) : 0; }
};

struct PlayThrough : testing::Test {
    std::set<std::string> rewards; ///< Their types, and the products of buildings.
    Income income;                 ///< Of the present level.
    const Ref<Object> listener = make<Object>();
    Ref<Recorder> recorder;

    std::mt19937 seed{static_cast<std::uint32_t>(std::atoi(setting("SEED").c_str()))};
    const std::unique_ptr<FixedRandom<PlainRandom>> luck = fixLuck(seed, std::make_index_sequence<997>());
    RoomWorld world{ScreenWorld::Options{.playedFarm = setting("FROM"),
        .hasTutorials = true,
        .backend = makeBackend(),
        .beforeStart = [this](ScreenWorld& starting) {
            listenToRewards();
            record(starting.device);
        }}};
    Farmer farmer{world};

    int level = world.player()->level();
    double levelStart = world.backend->nowMillis;
    double lastStep = levelStart;
    double secondsWaited = 0; ///< Since something was done.
    double longestWait = 0;
    Income marketIncome; ///< From the level on at which orders become the best price.
    bool isLevelNew = false;
    std::set<std::string> screens;
    std::ostringstream table;

    void listenToRewards()
    {
        const auto remember = [this](Event& event) {
            const auto award = event.data()["awardData"].as<AwardData>();
            rewards.insert({std::string(award->type()), award->item});
        };
        globalEvents()->listen(Events::RECEIVED_REWARD, {listener, remember});
        const auto count = [this](Event& event) {
            const auto update = event.data().as<PlayerInfoUpdateEventData>();
            if (update->coinsChanged && update->coinsChangedAmount > 0) {
                income.coins += update->coinsChangedAmount;
                income.fromOrders += update->currencyChangeSource == "job" ? update->coinsChangedAmount : 0;
            }
        };
        globalEvents()->listen(Events::PLAYER_INFO_UPDATED, {listener, count});
    }

    void record(device::Device& device)
    {
        if (setting("SOUND").empty())
            return;
        if (!recorder)
            device.sound = recorder = make<Recorder>(device, setting("SOUND"));
        recorder->listenToGame(listener);
    }
    bool isRecorded() const { return recorder && recorder->isFull(); }

    void playTo(int lastLevel)
    {
        table << "level   minutes    coins   % of income from orders   longest wait in minutes\n";
        farmer.afterStep = [this](std::string_view done) { afterStep(done); };
        world.device.frameMillis = 1000.0 / 30;
        farmer.wantsToSee = [this](std::string_view screen) { return !screens.contains(std::string(screen)); };
        if (!setting("VERBOSE").empty())
            farmer.onInterruption = [](std::string_view wanted, const Error& error) {
                std::cout << "could not " << wanted << ": " << error.message().substr(0, 500) << std::endl;
            };
        farmer.playUntil([&] { return (world.player()->level() >= lastLevel && !isLevelNew) || isRecorded(); });
    }

    /// Ends when nothing is left, or after some days.
    void finishQuests()
    {
        const double end = world.backend->nowMillis + maxMillisOnLastLevel;
        farmer.playUntil([&] { return unfinishedQuests().empty() || world.backend->nowMillis > end; });
    }

    std::vector<std::string> unfinishedQuests() const
    {
        std::vector<std::string> ids;
        for (const Ref<QuestData>& quest : QuestManager::instance()->getQuestsWithMaxLevel(world.player()->level()))
            if (!quest->isLimitedTime())
                ids.push_back(quest->id);
        for (const Ref<QuestChainInfo>& chain : LimitedTimeQuestManager::instance()->activeQuestChainList())
            if (chain->isCurrentlyRunning() && !chain->isChainComplete())
                ids.push_back(chain->questChainData()->key());
        return ids;
    }

    void afterStep(std::string_view done)
    {
        const double now = world.backend->nowMillis;
        secondsWaited = done.empty() ? secondsWaited + (now - lastStep) / 1000 : 0;
        longestWait = std::max(longestWait, secondsWaited);
        lastStep = now;
        if (!done.empty() && !setting("VERBOSE").empty())
            std::cout << toInt32((now - levelStart) / 1000) << " s: " << done << ", " << world.player()->coins()
                      << " coins, " << world.player()->experience() << " xp" << std::endl;
        if (done == "finish a quest" && !setting("VERBOSE").empty())
            std::cout << "open quests: " << toJson(toValue(unfinishedQuests())) << std::endl;
        if (world.player()->level() != level)
            endLevel();
        noteScreens();
        if (isLevelNew && done != "answer" && !SaveManager::instance()->areSavesBlocked()) // After the celebration.
            beginLevel();
    }

    void endLevel()
    {
        std::ostringstream row;
        row << std::fixed << std::setprecision(1) << std::setw(5) << level << std::setw(10)
            << (lastStep - levelStart) / 60000 << std::setw(9) << toInt32(world.player()->coins()) << std::setw(26)
            << income.percentFromOrders() << std::setw(26) << longestWait / 60 << "\n";
        std::cout << row.str() << std::flush;
        table << row.str();
        level = world.player()->level();
        levelStart = lastStep;
        longestWait = 0;
        if (level > levelOfMarket) { // The one that has ended counts.
            marketIncome.coins += income.coins;
            marketIncome.fromOrders += income.fromOrders;
        }
        income = {};
        isLevelNew = true;
    }

    void beginLevel()
    {
        isLevelNew = false;
        if (!setting("FARMS").empty()) {
            Value record = world.player()->serialize();
            SavedParts::save(record);
            device::writeFile(concat({setting("FARMS"), "/level", level, ".json"}),
                toJson(Value::record({{"savedMillis", world.backend->nowMillis}, {"record", record}})));
        }
        world.restart(60);
    }

    void noteScreens()
    {
        for (const std::string& screen : screensIn(world.log.text()))
            if (screens.insert(screen).second && !setting("VERBOSE").empty())
                std::cout << "opened " << screen << std::endl;
        world.log.clear(); // These would fill the memory.
        world.backend->forgetRequests();
    }

    /// All but what takes money, videos or much luck: RewardRoadsTest has those.
    void expectAllRewardsSeen()
    {
        for (const char* type : {"currency", "experience", "guano", "stash", "storage", "mysterySeed", "mysteryBox",
                 "decoration", "worker", "slacker", "raccoonContraption", "card"})
            EXPECT_TRUE(rewards.contains(type)) << "There was no reward of the type " << type << ".";
        for (const Ref<ItemData>& item : ItemData::getAllProductData())
            EXPECT_TRUE(item->subtype == 0 || rewards.contains(item->key()))
                << "No building made " << item->key() << ".";
    }

    void expectAllScreensSeen()
    {
        for (const std::string& screen : registeredScreens())
            EXPECT_TRUE(screens.contains(screen) || screensOfOtherTests.contains(screen))
                << screen << " was not opened, and no other test is named for it in tests/support/knownScreens.cpp.";
    }
};

} // namespace

TEST_F(PlayThrough, reachesTheLastLevel)
{
    const int last = PlayerLevelData::getMaxLevel();
    const int goal = setting("LEVEL").empty() ? last : std::atoi(setting("LEVEL").c_str());
    playTo(goal);
    if (goal < last || isRecorded())
        return;
    finishQuests();
    EXPECT_EQ(toJson(toValue(unfinishedQuests())), "[]") << "Quests that the bot did not finish.";
    if (!setting("FROM").empty())
        return;
    expectAllScreensSeen();
    expectAllRewardsSeen();
    EXPECT_GE(marketIncome.percentFromOrders(), 50) << "Orders should bring most coins.";
    if (HasFailure() || !setting("SEED").empty())
        return;
    device::writeFile(projectFile("content/levels.txt"), table.str());
    std::string seen;
    for (const std::string& screen : screens)
        if (registeredScreens().contains(screen))
            seen += screen + "\n";
    device::writeFile(projectFile(screensOfPlayThrough), seen);
}
