#pragma once

#include "base/Callback.h"
#include "corvex/core/Runtime.h"
#include "corvex/data/encryption/SecureNumber.h"
#include "zezuvuro/core/GameTime.h"

#include <string>
#include <string_view>
#include <vector>

namespace zezuvuro {

using namespace corvex;

class PlayerInfo;

/// The state of the running game that every part asks for: the player, the farm on screen, the game clock, and how far
/// the start or a restart has come. The start-up road, visits and restarts set it.
class CoreEngine : public Object {
public:
    static constexpr Life life = Life::process;
    static Ref<CoreEngine> instance() { return Runtime::current().service<CoreEngine>(); }

    // Farms

    /// The player's own record, also during a visit. Null until the start-up road has made it.
    static Ref<PlayerInfo> playerInfo() { return instance()->_playerInfo; }
    /// The record of the visited farm. Null at home.
    static Ref<PlayerInfo> visitingFriendInfo() { return instance()->_visitingFriendInfo; }
    /// The visited record during a visit, otherwise the own one.
    static Ref<PlayerInfo> currentFarmPlayerInfo();
    static bool isVisiting() { return visitingFriendInfo() != nullptr; }
    /// A record counts as the own one only while it is set here: set it before restoring it, clear it after disposal.
    static void setPlayerInfo(Ref<PlayerInfo> player);
    static void setVisitingFriendInfo(Ref<PlayerInfo> visited);
    /// Takes ownership of the record and ends an earlier visit. Opens no screen: see visitFriend() in `ui/flow`.
    static void beginVisit(const Ref<PlayerInfo>& visited);
    /// Disposes the visited record, if there is one. Opens no screen.
    static void endVisit();
    /// True if the farm on screen has changed since the home map was built. The map clears it.
    bool rebuildFarm = false;

    // The game clock

    static GameTime currentTime();
    /// Called with the server's time when the settings arrive, and in each tick.
    static void setCurrentTime(GameTime time);
    /// While true, no Countdown ends: the state is being restored or the display stands still. They catch up later.
    static bool areCountdownsHeld() { return instance()->_areCountdownsHeld; }
    static void setCountdownsHeld(bool areHeld) { instance()->_areCountdownsHeld = areHeld; }

    // Start and restart

    /// True from the first step of the start-up road until the farm can be played. No ordinary save is sent meanwhile.
    static bool startupInProgress() { return instance()->_startupInProgress; }
    static void setStartupInProgress(bool isInProgress) { instance()->_startupInProgress = isInProgress; }
    /// True once definitions and tunables are loaded.
    static bool staticDataAvailable() { return instance()->_staticDataAvailable; }
    static void setStaticDataAvailable(bool isAvailable) { instance()->_staticDataAvailable = isAvailable; }

    /// A partial restart reloads only the player; a full one also definitions, texts and assets.
    enum class Restart { none, partial, full };
    /// The restart begins with the next tick. A full request wins over a partial one. Ignored during a restart.
    static void requestRestart(Restart kind = Restart::full);
    static Restart requestedRestart() { return instance()->_requestedRestart; }
    /// Returns the request and clears it.
    static Restart takeRequestedRestart() { return std::exchange(instance()->_requestedRestart, Restart::none); }
    /// True from the beginning of a start until the player's record is requested.
    static bool isRestarting() { return instance()->_isRestarting; }
    static void setRestarting(bool isRestarting) { instance()->_isRestarting = isRestarting; }
    /// False while the game ends or starts anew: what finishes then must neither open nor give anything.
    static bool isPlaying() { return instance()->_playerInfo && !isRestarting(); }

    // From the server's settings

    std::vector<std::string> allowedLanguages; ///< Codes of the languages that the player may choose.
    static bool isAllowedLanguage(std::string_view code);
    double totalAssetsSize = 0; ///< Of all files that the server lists, in bytes.

    // The potbuck pipe: zizazuvi that the backend collects for the player until they buy them out

    int potbuckPipeVersion = 0;
    int potbuckPipeResupplyContraption = 0; ///< Collected for each resupply.
    int potbuckPipeResupplyWorker = 0;
    int potbuckPipeResupplyGizmo = 0;
    SecureNumber potbuckPipeBalance;
    double potbuckPipeLastAccumulationTime = 0;
    /// Reads a reply's "potbuckPipe" and "potbuckPipeUserData". Without the first there is no pipe; without the second
    /// the balance stays.
    void updatePotbuckPipeData(const Value& pipe, const Value& pipeUser);

    /// Queues the starter pack offer as a message.
    static void showStarterPack(bool showImmediately);

    /// Sends an analytics event if this is the player's first action after the tutorial.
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
