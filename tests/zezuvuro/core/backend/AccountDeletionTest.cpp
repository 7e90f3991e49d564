#include "zezuvuro/core/backend/AccountDeletion.h"
#include "base/Json.h"
#include "corvex/Corvex.h"
#include "corvex/ui/widget/ButtonBase.h"
#include "corvex/ui/widget/TextField.h"
#include "tests/support/LocalServer.h"
#include "tests/support/RunningGame.h"
#include "tests/support/ScreenWorld.h"
#include "tests/support/ScriptedServices.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/ScreenLayers.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/dialog/account/AccountDeleteConfirmDialog.h"

#include <gmock/gmock.h>

#include <cstdlib>

using namespace zezuvuro;
using testing::HasSubstr;

namespace {

/// To look at them: PICTURES=folder ./test AccountDeletion
const char* const pictures = std::getenv("PICTURES");

struct AccountDeletionTest : testing::Test {
    /// A farm that has five coins more than a new one.
    void startFarm()
    {
        game.start();
        game.waitForFarm();
        firstCoins = CoreEngine::playerInfo()->coins();
        CoreEngine::playerInfo()->addCurrency(PlayerInfo::CURRENCY_COINS, 5, {.source = "test"});
        bool isSaved = false;
        SaveManager::instance()->saveThen(unowned([&] { isSaved = true; }));
        game.waitUntil([&] { return isSaved; });
    }
    void openAndType(const std::string& word)
    {
        AccountDeleteConfirmDialog::open();
        waitFor("gone for good");
        game.player->tap("deleteInput");
        game.player->type(word);
        game.device.run(100);
    }
    bool canDelete() { return as<ButtonBase>(game.player->find("deleteButton"))->enabled(); }
    void waitFor(const char* message)
    {
        game.waitUntil([&] {
            const auto dialog = ScreenManager::instance()->getCurrentScreen(SCREEN_LAYER_CONFIRMATION);
            const auto content = dialog ? dialog->findLayoutItem<TextField>("content") : nullptr;
            return content && content->text().find(message) != std::string::npos;
        });
        game.device.run(700);
    }
    void look(const char* name)
    {
        if (pictures)
            game.player->savePicture(concat({pictures, "/", name, ".png"}));
    }
    void skipSeconds(int seconds)
    {
        for (; seconds > 0; seconds -= 10) {
            game.device.manualClock->advance(10000);
            game.device.round();
        }
    }

    RunningGame game{pictures ? RunningGame::Graphics::real : RunningGame::Graphics::none};
    double firstCoins = 0;
};

} // namespace

TEST_F(AccountDeletionTest, leadsFromTheTypedWordToANewFarm)
{
    startFarm();
    openAndType("delet");
    EXPECT_FALSE(canDelete());
    look("deleteTyping");
    game.player->type("E");
    game.device.run(100);
    EXPECT_TRUE(canDelete());
    look("deleteTyped");
    game.player->tap("deleteButton");

    waitFor("removing your data");
    look("deleteInProgress");
    EXPECT_TRUE(SaveManager::instance()->areSavesBlocked());
    globalEvents()->dispatch(Events::BACK_PRESSED);
    skipSeconds(10); // The own backend is done at once.
    waitFor("has been deleted");
    look("deleteDone");
    game.player->tap("btnYes");
    game.waitUntil([] { return CoreEngine::isRestarting(); });
    game.waitForFarm();
    EXPECT_EQ(CoreEngine::playerInfo()->coins(), firstCoins);
    EXPECT_FALSE(SaveManager::instance()->areSavesBlocked());
}

TEST_F(AccountDeletionTest, whoLeavesMeanwhileHearsOfItAtTheNextStart)
{
    startFarm();
    openAndType("DELETE");
    as<ButtonBase>(game.player->find("deleteButton"))->simulateTap();
    globalEvents()->dispatch(Events::BACK_PRESSED); // Too late: the request is on its way.
    waitFor("removing your data");

    game.start();
    waitFor("has been deleted");
    game.player->tap("btnYes");
    game.waitForFarm();
    EXPECT_EQ(CoreEngine::playerInfo()->coins(), firstCoins);
}

TEST_F(AccountDeletionTest, whatIsCancelledOrFailsLeavesTheFarmAsItWas)
{
    startFarm();
    openAndType("DELETE ");
    EXPECT_FALSE(canDelete());
    game.player->tap("deleteButton");
    game.player->tap("btnYes");
    game.waitForFarm();
    game.device.run(400);

    openAndType("DELETE");
    Corvex::properties().backendBaseUrl = "http://127.0.0.1:1/";
    game.player->tap("deleteButton");
    waitFor("could not confirm");
    game.player->tap("btnYes");
    game.waitForFarm();
    EXPECT_FALSE(SaveManager::instance()->areSavesBlocked());

    game.start();
    game.waitForFarm();
    EXPECT_EQ(CoreEngine::playerInfo()->coins(), firstCoins + 5);
}

TEST(AccountDeletion, aLostReplyIsAskedForAgain)
{
    ScreenWorld world;
    world.backend->setTrouble("service/deleteUser", InProcessBackend::Trouble::replyLost);
    bool isAccepted = false;
    AccountDeletion::instance()->requestUserDeletion(
        unowned([&] { isAccepted = true; }), unowned([] { FAIL() << "The farm is gone."; }));
    world.pass(0.5);
    EXPECT_FALSE(isAccepted);
    world.backend->setTrouble("service/deleteUser", InProcessBackend::Trouble::none);
    world.waitUntil([&] { return isAccepted; });
}

TEST(AccountDeletion, aFarmThatIsGoneWithoutAnAnswerWasNotOpenedElsewhere)
{
    ScreenWorld world;
    world.backend->setTrouble("service/deleteUser", InProcessBackend::Trouble::replyLost);
    bool hasFailed = false;
    AccountDeletion::instance()->requestUserDeletion({}, unowned([&] { hasFailed = true; }));
    world.waitUntil([&] { return hasFailed; });
    SaveManager::instance()->save(true);
    world.waitUntil([&] { return world.showsText("has been deleted"); });
}

TEST(AccountDeletion, aSaveThatIsTriedAgainMeanwhileBlamesNobodyElse)
{
    ScreenWorld world;
    world.log.allow("");
    world.backend->setTrouble("service/saveUserData", InProcessBackend::Trouble::noConnection);
    SaveManager::instance()->save(true);
    world.pass(4.2);
    world.backend->setTrouble("service/saveUserData", InProcessBackend::Trouble::none);
    world.backend->setTrouble("service/deleteUser", InProcessBackend::Trouble::replyLost);
    AccountDeletion::instance()->requestUserDeletion({}, {});
    for (int i = 0; i < 40; ++i) {
        world.pass(0.1);
        ASSERT_FALSE(world.showsText("somewhere else"));
    }
}

TEST_F(AccountDeletionTest, aStartWaitsForASlowBackendAndAsksAgainAfterFailures)
{
    constexpr const char* path = "/service/getUserDeletionStatus";
    device::LocalServer server;
    server.answer(path, {.body = R"({"status": "STATUS_IN_PROGRESS"})"});
    BackendAccess access = game.ownBackend();
    access.address = server.url("/");
    game.start(access);
    waitFor("removing your data");

    int leastSeconds = 0;
    for (const char* reply : {R"({"status": "STATUS_ERROR"})", "garbage", R"({"status": "STATUS_DONE"})"}) {
        server.answer(path, {.body = reply});
        const std::size_t asked = server.requests().size();
        int seconds = 0;
        game.waitUntil([&] {
            skipSeconds(10);
            seconds += 10;
            return server.requests().size() > asked;
        });
        EXPECT_GE(seconds, std::exchange(leastSeconds, 250));
    }
    waitFor("has been deleted");
    game.ownBackend().use();
    game.player->tap("btnYes");
    game.waitForFarm();
}

TEST_F(AccountDeletionTest, remoteTextsWinOnceTheyHaveComeAndOutlastARestart)
{
    const auto firebase = make<device::ScriptedFirebase>();
    game.device.firebase = firebase;
    game.start();
    const auto text = AccountDeletion::getFirebaseRemoteString;
    EXPECT_EQ(text("ACCT_DELETION_CONFIRM_INPUT_CHECK"), "DELETE");
    firebase->deliverRemoteTexts(parseJson(R"({"secondsPerSaveCheck": "77", "A": "any", "A_en": "English",
        "B": "any", "B_en": "", "B_de": "deutsch", "ACCT_DELETION_CONFIRM_INPUT_CHECK": "BYE", "YES": ""})"));
    game.waitForFarm();
    CoreEngine::requestRestart();
    game.waitUntil([] { return CoreEngine::isRestarting(); });
    game.waitForFarm();

    EXPECT_EQ(TweakableData::getSecondsPerSaveCheck(), 77);
    for (const auto& [id, expected] : {std::pair{"A", "English"}, {"B", "any"}, {"YES", "Yes"}, {"NOWHERE", "NOWHERE"}})
        EXPECT_EQ(text(id), expected);
    openAndType("bye");
    EXPECT_TRUE(canDelete());
}
