#include "corvex/Corvex.h"
#include "corvex/NativeUtils.h"
#include "corvex/ui/widget/TextField.h"
#include "tests/support/RunningGame.h"
#include "tests/support/ScriptedServices.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/start/Environment.h"

#include <gmock/gmock.h>

#include <csignal>
#include <filesystem>

using namespace zezuvuro;
using testing::HasSubstr;

namespace {

std::string inOneLine(std::string text)
{
    std::erase(text, '\n');
    return text;
}

TEST(DiskTrouble, aSaveNamesTheDamagedFileAndReconnectKeepsTheChange)
{
    RunningGame game;
    game.log.allow("Your farm cannot be saved");
    game.start();
    game.waitForFarm();
    ::kill(game.backend.processId(), SIGKILL);
    game.waitUntil([&] { return !game.backend.isRunning(); });
    const std::string players = game.device.folder + "/players";
    std::filesystem::rename(players, players + ".kept");
    device::writeFile(players + "/players.db", std::string(5000, 'x'));

    CoreEngine::playerInfo()->setFarmName("Turnip Hollow");
    const Ref<SaveManager> saves = SaveManager::instance();
    game.waitUntil([&] {
        saves->save();
        return DialogUtil::instance()->isFatalDialogShowing();
    });
    game.player->run(1000);
    const auto dialog = ScreenManager::instance()->getCurrentScreen(ScreenManager::SCREEN_LAYER_BLOCKER);
    EXPECT_THAT(inOneLine(dialog->requireLayoutItem<TextField>("content")->text()),
        HasSubstr(players + "/players.db\": the file is damaged."));

    std::filesystem::remove_all(players);
    std::filesystem::rename(players + ".kept", players);
    game.player->tap("reconnectButton");
    game.waitUntil([&] { return !saves->saveFailure(); });
    EXPECT_NE(device::readFile(players + "/players.db-wal").find("Turnip Hollow"), std::string::npos);
}

TEST(DiskTrouble, aDownloadThatCannotBeWrittenDoesNotBlameTheConnection)
{
    DownloadingGame game;
    game.log.allow("STORAGE_ERROR");
    game.device.cache->write(".cacheTmp", "A file where the folder for downloads belongs.");
    game.start();
    const std::string message = inOneLine(game.waitForDialog());
    EXPECT_THAT(message, HasSubstr("Check your device's storage"));
    EXPECT_THAT(message, HasSubstr(game.device.cache->address(".cacheTmp")));
}

TEST(DiskTrouble, thePlayerKeepsTheirIdWhenTheInstallFileIsLostOrCut)
{
    device::TestDevice device;
    const auto keychain = make<device::ScriptedKeychain>();
    device.keychain = keychain;
    const auto idAtNextStart = [&] {
        Runtime runtime(&device);
        BackendAccess{"http://127.0.0.1:1/", "a", "b"}.use();
        Environment::find("prod").apply("1.0");
        return Corvex::platformProperties().platformUserId;
    };
    const std::string id = idAtNextStart();
    device.storage->write(LocalUUID::INSTALL_FILE_NAME, "c");
    EXPECT_EQ(idAtNextStart(), id);
    device.storage->remove(LocalUUID::INSTALL_FILE_NAME);
    EXPECT_EQ(idAtNextStart(), id);

    keychain->isLocked = true;
    EXPECT_NE(idAtNextStart(), id);
    keychain->isLocked = false;
    EXPECT_EQ(idAtNextStart(), id) << "A start with a locked keychain has replaced its entry.";
}

} // namespace
