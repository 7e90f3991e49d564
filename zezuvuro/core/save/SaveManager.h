#pragma once

#include "base/Callback.h"
#include "base/Events.h"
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
/// Whoever changes the state calls flagForSave(); any number of changes between two checks cost one request. An
/// ordinary save waits while someone blocks saving, during the start-up, and while a tutorial holds it back. A forced
/// one does not, but it never cuts an Operation in two, and nothing is sent before the loaded state is whole.
///
/// A save that fails is tried again with the next check, first quietly, then every second behind a dialog. When that
/// does not help either, the player chooses between another try and the state that the backend has.
class SaveManager : public EventDispatcher, public IUpdateable {
public:
    static constexpr Life life = Life::process;
    static Ref<SaveManager> instance() { return Runtime::current().service<SaveManager>(); }

    // Dispatched on the manager itself.
    static constexpr std::string_view GAME_DATA_LOADED = "GAME_DATA_LOADED"; ///< The whole reply.
    static constexpr std::string_view GAME_DATA_LOAD_FAILED = "GAME_DATA_LOAD_FAILED";
    static constexpr std::string_view GAME_DATA_SAVED = "GAME_DATA_SAVED";
    static constexpr std::string_view GAME_DATA_SAVE_FAILED = "GAME_DATA_SAVE_FAILED"; ///< For good.

    explicit SaveManager(std::string userId = "", std::string platform = "");
    /// For each restart: nothing is flagged, blocked or tried again any more, and nothing can be saved before the
    /// player was loaded.
    void init(std::string userId, std::string platform);
    void setUser(std::string userId, std::string platform);
    const std::string& userId() const { return _userId; }
    const std::string& platform() const { return _platform; }

    // Loading
    /// The own player's state. GAME_DATA_LOADED or GAME_DATA_LOAD_FAILED follows.
    void load();
    /// After GAME_DATA_LOADED, when every manager has its part of the record: only now the state is whole. Without this
    /// call nothing is ever saved.
    void completeLoad();
    void loadFriendData(const std::string& friendId, const std::string& friendPlatform,
        Callback<void(const Ref<PlayerInfo>&)> onSuccess, Callback<void(const Response&)> onFailure);

    // Saving
    void flagForSave() { _isDirty = true; }
    bool isFlaggedForSave() const { return _isDirty; }
    void save(bool isForced = false);
    /// Saves, and calls when that has been answered or has failed: for whoever restarts or ends the game.
    void saveThen(Callback<> next);

    /// Holds ordinary saves back for as long as it lives: while a dialog shows rewards that are not granted yet, or the
    /// state is being rebuilt. One from before a restart releases nothing.
    class [[nodiscard]] Block {
    public:
        Block() = default;
        Block(Block&& other) noexcept;
        Block& operator=(Block other) noexcept;
        ~Block() { release(); }
        void release();

    private:
        friend class SaveManager;
        explicit Block(SaveManager* manager);

        WeakRef<SaveManager> _manager;
        int _run = 0;
    };
    Block blockSaving() { return Block(this); }
    /// The same by hand, for those who cannot keep a Block.
    void incrementBlockSaving() { ++_blocks; }
    void decrementBlockSaving();
    bool areSavesBlocked() const;

    /// One change of the state in several steps, such as a harvested bud that goes into the stash. Listeners in between
    /// may ask for a forced save: it is sent when the outermost operation has ended.
    class [[nodiscard]] Operation {
    public:
        Operation();
        Operation(const Operation&) = delete;
        ~Operation();

    private:
        Ref<SaveManager> _manager;
    };

    /// After too many failures: tries again every second, behind a dialog. The settings say how often.
    void setFlagReconnectDialog(bool isReconnecting);
    void resetRetryNum() { _retries = 0; }

    // What friends do for the player is loaded again when one of these says so. It is told when that was done last.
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
    /// Dialogs and the start-up listen here, and none of them may keep the others from hearing it.
    bool outlivesFailures() const override { return true; }

private:
    using ReplyHandler = void (SaveManager::*)(const Response&);
    /// Replies to requests from before a restart are not heard.
    Callback<void(const Response&)> inThisRun(ReplyHandler handler);

    // SavingPlayer.cpp
    /// Each save is a whole state, so they have to arrive in their order: one waits for the other.
    struct Sending {
        Value params;
        double timestamp;
        std::vector<int> adverts;
        bool canReconnect;
    };
    void send();
    Value buildRecord() const;
    Sending prepare(const Value& record);
    /// Sends the next one. When there is none, whoever waited for that goes on.
    void proceed();
    Sending takeAnswered();
    void saveHandler(const Response& response);
    void saveErrorHandler(const Response& response);
    void tryAgain();
    void tryAgainWithoutReconnecting();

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
    int _blocks = 0;
    int _operations = 0;
    bool _isForcedSaveWaiting = false;
    std::optional<GameTime> _lastCheck;
    std::deque<Sending> _sendings;
    bool _isWaitingForReply = false; // To the first of them.
    double _lastTimestamp = 0;
    std::vector<Callback<>> _afterSending;
    std::string _buildFailure; // Reported already.

    bool _isReconnecting = false;
    int _retries = 0;
    int _retryLimit = 0;
    double _checkIntervalMillis = 0;

    Value _loadedRecord; // Until completeLoad().
    bool _isStateWhole = false;
    Block _loadBlock;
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
