#pragma once

#include "base/Callback.h"
#include "base/Events.h"
#include "base/Hold.h"
#include "corvex/core/IUpdateable.h"
#include "corvex/core/Runtime.h"
#include "corvex/remote/http/Response.h"
#include "device/Clock.h"
#include "zezuvuro/core/GameTime.h"

#include <deque>
#include <optional>
#include <string>
#include <vector>

namespace zezuvuro {

using namespace corvex;

class PlayerInfo;

/// Loads the player's state from the backend, and sends it back whole whenever it has changed.
///
/// Code that changes the state calls flagForSave(); all changes between two periodic checks cost one request. An
/// ordinary save is deferred while saving is blocked, during the start-up, and while a tutorial sets SAVE_OVERRIDE. A
/// forced save is not, but it waits for a running Operation to end. Nothing is sent before completeLoad().
///
/// A failed save is retried at the next check, whatever holds saves back by then: first silently, then every second
/// behind a dialog. If that fails too, the player chooses between retrying and reloading the backend's state.
class SaveManager : public EventDispatcher, public IUpdateable {
public:
    static constexpr Life life = Life::process;
    static Ref<SaveManager> instance() { return Runtime::current().service<SaveManager>(); }

    // Dispatched on the manager itself.
    static constexpr std::string_view GAME_DATA_LOADED = "GAME_DATA_LOADED"; ///< Data: the backend's reply.
    static constexpr std::string_view GAME_DATA_LOAD_FAILED = "GAME_DATA_LOAD_FAILED";
    static constexpr std::string_view GAME_DATA_SAVED = "GAME_DATA_SAVED";
    static constexpr std::string_view GAME_DATA_SAVE_FAILED = "GAME_DATA_SAVE_FAILED"; ///< After the last retry.

    explicit SaveManager(std::string userId = "", std::string platform = "");
    /// Called at each restart. Drops the save flag, blocks and retries; nothing is saved until the next completeLoad().
    void init(std::string userId, std::string platform);
    void setUser(std::string userId, std::string platform);
    const std::string& userId() const { return _userId; }
    const std::string& platform() const { return _platform; }

    // Loading
    /// Requests the own player's record. GAME_DATA_LOADED or GAME_DATA_LOAD_FAILED follows.
    void load();
    /// Enables saving. Call after GAME_DATA_LOADED, once every manager has restored its part of the record.
    void completeLoad();
    void loadFriendData(const std::string& friendId, const std::string& friendPlatform,
        Callback<void(const Ref<PlayerInfo>&)> onSuccess, Callback<void(const Response&)> onFailure);

    // Saving
    void flagForSave() { _isDirty = true; }
    bool isFlaggedForSave() const { return _isDirty; }
    /// A save is on its way, or has failed and will be tried again.
    bool isSaving() const { return !_sendings.empty() || _isReconnecting || _isRetryDue; }
    void save(bool isForced = false);
    /// Forces a save and calls `next` when it has succeeded or failed. For restarting or quitting.
    void saveThen(Callback<> next);
    /// What the game holds may be half a state, since a step has failed. Not even a forced save is made of it until the
    /// player is loaded again. Those that wait are older, and still go out.
    void distrustState() { _isStateWhole = false; }
    /// The backend has erased the farm. The waiting saves are dropped, too.
    void stopSaving();
    /// Why the latest save failed. Nothing if it succeeded, or if there has been none since the start.
    const std::optional<std::string>& saveFailure() const { return _saveFailure; }

    /// Defers ordinary saves until the hold ends, as while a dialog shows rewards that are not granted yet. A restart
    /// ends all blocks.
    [[nodiscard]] Ref<Hold> blockSaving() { return _blocks.take(); }
    bool areSavesBlocked() const;

    /// Marks a change of several steps, such as moving a harvested bud into the stash. A save forced by a listener in
    /// between is sent when the outermost operation ends, unless it ends with an exception.
    class [[nodiscard]] Operation {
    public:
        Operation();
        Operation(const Operation&) = delete;
        ~Operation();

    private:
        Ref<SaveManager> _manager;
        int _exceptionsBefore;
    };

    /// While true, a failed save is retried every second behind the reconnect dialog.
    void setFlagReconnectDialog(bool isReconnecting);
    bool isReconnecting() const { return _isReconnecting; }
    void resetRetryNum() { _retries = 0; }

    /// Receives the time of the last load of friends' pending actions, and returns true to have them loaded again.
    using ReloadDelegate = Callback<bool(device::WallTime)>;
    void addDynamicPlayerDataReloadDelegate(ReloadDelegate delegate) { _reloadDelegates.push_back(delegate); }
    void removeDynamicPlayerDataReloadDelegate(const ReloadDelegate& delegate)
    {
        std::erase(_reloadDelegates, delegate);
    }

    void update(double millis) override;

protected:
    void onConstruct() override;
    void onSentToBackground();
    /// A listener that throws must not keep the event from the others.
    bool outlivesFailures() const override { return true; }

private:
    using ReplyHandler = void (SaveManager::*)(const Response&);
    /// Wraps a handler so that it ignores replies to requests from before a restart.
    Callback<void(const Response&)> inThisRun(ReplyHandler handler);

    // SavingPlayer.cpp
    /// A queued save. Each replaces the whole record, so they are sent one at a time, in order.
    struct Sending {
        Value params;
        double timestamp;
        int lastPipeAction;
        std::vector<int> adverts;
        bool canReconnect;
    };
    void send();
    Value buildRecord() const;
    Sending describe(const Value& record) const;
    /// Sends the next queued save; if there is none, calls the saveThen() callbacks.
    void proceed();
    Sending takeAnswered();
    void saveHandler(const Response& response);
    void saveErrorHandler(const Response& response);
    // Both return false when the player has to decide what comes next.
    bool tryAgain();
    bool tryAgainWithoutReconnecting();

    // LoadingPlayer.cpp
    void loadHandler(const Response& response);
    void loadErrorHandler(const Response& response);
    void applyLoadedPlayer(const Value& reply);
    void welcomeNewPlayer();
    void failLoad(const std::string& reason);
    void reloadDynamicPlayerData();

    std::string _userId;
    std::string _platform;
    int _run = 0; // Counts restarts.

    bool _isDirty = false;
    HoldCounter _blocks;
    int _operations = 0;
    bool _isForcedSaveWaiting = false;
    std::optional<GameTime> _lastCheck;
    std::deque<Sending> _sendings;
    bool _isWaitingForReply = false; // To _sendings.front().
    double _lastTimestamp = 0;
    std::vector<Callback<>> _afterSending;
    std::string _buildFailure; // The last one reported, so that it is not reported again.
    std::optional<std::string> _saveFailure;

    bool _isReconnecting = false;
    bool _isRetryDue = false;
    int _retries = 0;
    int _retryLimit = 0;
    double _checkIntervalMillis = 0;

    Value _loadedRecord; // Until completeLoad().
    bool _isStateWhole = false;
    bool _isSaveForcedDuringLoad = false; // completeLoad() makes up for it.
    Ref<Hold> _loadBlock;
    Callback<> _onFriendsUpdated;
    std::vector<ReloadDelegate> _reloadDelegates;
    std::optional<device::WallTime> _lastReload;
};

/// The usual way for any part of the game to ask for a save.
inline void flagForSave()
{
    SaveManager::instance()->flagForSave();
}

} // namespace zezuvuro
