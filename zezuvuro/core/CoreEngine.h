#pragma once

#include "base/Callback.h"
#include "corvex/core/Runtime.h"
#include "corvex/data/encryption/SecureNumber.h"
#include "zezuvuro/core/GameTime.h"

#include <string>
#include <string_view>
#include <vector>

namespace corvex {
class ScreenBase;
}

namespace zezuvuro {

using namespace corvex;

class PlayerInfo;

/// What the whole game asks about the game that is running: who plays, whose farm is on screen, what time the server
/// has. It draws nothing. The start-up road, visits and restarts set what it tells.
class CoreEngine : public Object {
public:
    static constexpr Life life = Life::process;
    static Ref<CoreEngine> instance() { return Runtime::current().service<CoreEngine>(); }

    // The farms. The own record has to be set before it is restored, and stays until it has been disposed: being the
    // one set here is what makes a record the own one.
    /// The one who plays, also while they visit someone. Empty before the start-up road has come to it.
    static Ref<PlayerInfo> playerInfo() { return instance()->_playerInfo; }
    /// The farm that is being visited; empty at home.
    static Ref<PlayerInfo> visitingFriendInfo() { return instance()->_visitingFriendInfo; }
    /// The farm on screen.
    static Ref<PlayerInfo> currentFarmPlayerInfo();
    static bool isVisiting() { return visitingFriendInfo() != nullptr; }
    static void setPlayerInfo(Ref<PlayerInfo> player);
    static void setVisitingFriendInfo(Ref<PlayerInfo> visited);
    /// Another farm has come on screen since the home map was built. The map clears it.
    bool rebuildFarm = false;

    // Visits.cpp
    enum class Arrival { homeMap, growOp };
    /// Goes to a farm that SaveManager::loadFriendData() has brought, and takes its record over. Whoever comes from a
    /// dispensary or from Zodav's list arrives in the friend's dispensary. The callback comes before the screen.
    static void visitFriend(const Ref<PlayerInfo>& visited, const Ref<ScreenBase>& fromScreen = nullptr,
        Arrival arrival = Arrival::homeMap, Callback<> onTargetScreenAvailable = {});
    static void returnHome();
    /// Disposes the visited record, if there is one. Opens nothing.
    static void endVisit();

    /// The game clock.
    static GameTime currentTime();
    /// The settings reply sets it, and each tick moves it on.
    static void setCurrentTime(GameTime time);

    // The start
    /// From the first step of the start-up road until the farm can be played. No ordinary save is sent meanwhile.
    static bool startupInProgress() { return instance()->_startupInProgress; }
    static void setStartupInProgress(bool isInProgress) { instance()->_startupInProgress = isInProgress; }
    /// Definitions and tunables are there.
    static bool staticDataAvailable() { return instance()->_staticDataAvailable; }
    static void setStaticDataAvailable(bool isAvailable) { instance()->_staticDataAvailable = isAvailable; }

    /// No Countdown ends while the state is being restored or the display stands still. They catch up afterwards.
    static bool areCountdownsHeld() { return instance()->_areCountdownsHeld; }
    static void setCountdownsHeld(bool areHeld) { instance()->_areCountdownsHeld = areHeld; }

    enum class Restart { none, partial, full };
    /// At the start of the next tick, whoever runs the game loads the player again, or everything. Does nothing while
    /// the game is restarting.
    static void requestRestart(bool isFull = true);
    static Restart requestedRestart() { return instance()->_requestedRestart; }
    /// Gives the request, which is gone then.
    static Restart takeRequestedRestart() { return std::exchange(instance()->_requestedRestart, Restart::none); }
    /// From the beginning of a start until the player is asked for.
    static bool isRestarting() { return instance()->_isRestarting; }
    static void setRestarting(bool isRestarting) { instance()->_isRestarting = isRestarting; }

    /// Languages that the player may choose.
    std::vector<std::string> allowedLanguages;
    static bool isAllowedLanguage(std::string_view code);
    double totalAssetsSize = 0; ///< Of all files that the server lists, in bytes.

    // Zizazuvi that the backend collects for the player until they buy them out.
    int potbuckPipeVersion = 0;
    int potbuckPipeResupplyContraption = 0; ///< Collected for each resupply.
    int potbuckPipeResupplyWorker = 0;
    int potbuckPipeResupplyGizmo = 0;
    SecureNumber potbuckPipeBalance;
    double potbuckPipeLastAccumulationTime = 0;
    /// From a reply's "potbuckPipe" and "potbuckPipeUserData". Without the first there is no pipe; without the second
    /// the balance stays.
    void updatePotbuckPipeData(const Value& pipe, const Value& pipeUser);
    void clearPotbuckPipeBalance() { potbuckPipeBalance.setValue(0); }

    /// Puts the offer among the messages.
    static void showStarterPack(bool showImmediately);

    /// Reports what players do first once the tutorial is over.
    static void logFirstActionAfterTutorial(std::string_view action, bool clearStatus = true);

private:
    Ref<PlayerInfo> _playerInfo;
    Ref<PlayerInfo> _visitingFriendInfo;
    bool _startupInProgress = true;
    bool _staticDataAvailable = false;
    bool _areCountdownsHeld = true;
    Restart _requestedRestart = Restart::none;
    bool _isRestarting = false;
};

} // namespace zezuvuro
