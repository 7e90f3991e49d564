#include "tests/support/LogRecorder.h"
#include "tests/support/SmallWorld.h"
#include "zezuvuro/core/store/ChestOpener.h"
#include "zezuvuro/data/serialization/rewards/GachaChestInfo.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"

// A reported failure is the fatal dialog in play, and fails a test in a SmallWorld. These ones are only logged.

namespace zezuvuro {

namespace {

struct BrokenDialogs : RecordedDialogs {
    Callback<> open(std::string_view, const std::string&, DialogBase::Setup, const DialogOptions&) override
    {
        throw Error("No dialog.");
    }
};

struct BrokenPopups : RecordedPopups {
    void gachaChestAwardDialog(const OpenedChest&, Callback<void(bool)>) override { throw Error("No chest dialog."); }
};

struct QuietFailures : testing::Test {
    QuietFailures()
    {
        Runtime::current().provide<DialogUtil>(make<BrokenDialogs>());
        Runtime::current().provide<PopupDialogs>(make<BrokenPopups>());
    }

    SmallWorld world;
    LogRecorder log;
};

} // namespace

TEST_F(QuietFailures, anUpgradeEndsThoughItsDialogFails)
{
    const Ref<UpgradeInfo> upgrades = world.player->upgradeInfo();
    world.count(Events::UPGRADE_COMPLETE);
    upgrades->instantUpgrade(make<UpgradeBuildingIdentifier>("stash"));
    const auto next = make<UpgradeBuildingIdentifier>("storage");
    upgrades->upgrade(*next->nextLevelData(), next);
    world.pass(30 * 86400);
    EXPECT_EQ(world.count(Events::UPGRADE_COMPLETE), 2);
    EXPECT_TRUE(log.has("No dialog."));
}

TEST_F(QuietFailures, aChestPaysWhatItCanThoughAnAwardAndItsDialogsFail)
{
    world.player->gachaChest()->addPendingGachaChests("trunk", 2);
    world.backend->requests.at(0).answer(parseJson(
        R"({"rewards": [{"type": "slacker", "item": "removed", "quantity": 1}, {"item": "coins", "quantity": 100}]})"));
    EXPECT_EQ(world.player->coins(), 100);
    EXPECT_TRUE(log.has("No chest dialog."));

    ChestOpener::instance()->openNext();
    world.backend->requests.at(1).fail();
    EXPECT_TRUE(log.has("No dialog."));
}

} // namespace zezuvuro
