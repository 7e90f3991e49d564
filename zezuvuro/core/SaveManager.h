#pragma once

#include "base/Callback.h"
#include "base/Events.h"
#include "corvex/core/Runtime.h"
#include "corvex/remote/http/Response.h"

#include <string>

namespace zezuvuro {

using namespace corvex;

class PlayerInfo;

/// Loads the player's state from the backend, and sends it back whole whenever it has changed.
///
/// Whoever changes the state calls flagForSave(); any number of changes between two checks cost one request. An
/// ordinary save waits while someone blocks saving, during the start-up, and while a tutorial holds it back. A forced
/// one does not, but it never cuts an Operation in two.
class SaveManager : public EventDispatcher {
public:
    static constexpr Life life = Life::process;
    static Ref<SaveManager> instance() { return Runtime::current().service<SaveManager>(); }

    // Dispatched on the manager itself.
    static constexpr std::string_view GAME_DATA_LOADED = "GAME_DATA_LOADED"; ///< The whole reply.
    static constexpr std::string_view GAME_DATA_LOAD_FAILED = "GAME_DATA_LOAD_FAILED";
    static constexpr std::string_view GAME_DATA_SAVED = "GAME_DATA_SAVED";
    static constexpr std::string_view GAME_DATA_SAVE_FAILED = "GAME_DATA_SAVE_FAILED"; ///< For good.

    explicit SaveManager(std::string userId = "", std::string platform = "");
    /// For each restart: nothing is flagged, blocked or tried again any more.
    void init(std::string userId, std::string platform);
    void setUser(std::string userId, std::string platform);
    const std::string& userId() const { return _userId; }
    const std::string& platform() const { return _platform; }

    // Saving
    void flagForSave() { _isDirty = true; }
    bool isFlaggedForSave() const { return _isDirty; }
    void save(bool isForced = false);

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

    /// After too many failures: tries again every second, behind a dialog.
    void setFlagReconnectDialog(bool isReconnecting);
    void resetRetryNum();

    // Loading
    /// The own player's state. GAME_DATA_LOADED or GAME_DATA_LOAD_FAILED follows.
    void load();
    void loadFriendData(const std::string& friendId, const std::string& friendPlatform,
        Callback<void(const Ref<PlayerInfo>&)> onSuccess, Callback<void(const Response&)> onFailure);

private:
    std::string _userId;
    std::string _platform;
    bool _isDirty = false;
    int _blocks = 0;
    int _run = 0; // Counts restarts, so that blocks know whether they still count.
    int _operations = 0;
    bool _isForcedSaveWaiting = false;
};

/// The usual way for any part of the game to ask for a save.
inline void flagForSave()
{
    SaveManager::instance()->flagForSave();
}

} // namespace zezuvuro
