#pragma once

#include "base/Hold.h"
#include "corvex/core/BackendBase.h"
#include "corvex/core/Runtime.h"

#include <string>
#include <string_view>

namespace zezuvuro {

using namespace corvex;

/// Deletes the player's account when they wish so: they confirm it, wait until the backend is done, and begin a new
/// farm. Each start asks the backend how a deletion stands, so the game may be closed while it runs. The
/// player's way begins with AccountDeleteConfirmDialog::open().
class AccountDeletion : public Object {
public:
    static constexpr Life life = Life::process;
    static Ref<AccountDeletion> instance() { return Runtime::current().service<AccountDeletion>(); }
    using Reply = BackendBase::Reply;

    // The "status" of a reply.
    static constexpr std::string_view DELETION_STATUS_UNKNOWN = "STATUS_UNKNOWN"; ///< No deletion was requested.
    static constexpr std::string_view DELETION_STATUS_IDLE = "STATUS_IDLE";
    static constexpr std::string_view DELETION_STATUS_IN_PROGRESS = "STATUS_IN_PROGRESS";
    static constexpr std::string_view DELETION_STATUS_DONE = "STATUS_DONE";
    static constexpr std::string_view DELETION_STATUS_ERROR = "STATUS_ERROR";

    void restartAfterDeleteCheck();
    /// True once, for the start after that restart: the player need not read the same notice again.
    bool takeNoticeWasRead() { return std::exchange(_wasNoticeRead, false); }

    void requestUserDeletion(Reply onSuccess, Reply onFailure);
    /// Only the callbacks of the latest request are called.
    void requestDeletionStatus(Reply onSuccess, Reply onFailure);
    /// True from when the backend has accepted the deletion until the game restarts. It refuses all that the farm on
    /// screen still asks for.
    bool isFarmDeleted() const;
    /// True if a deletion got no answer. If the backend then refuses the farm, a restart shows whether it is gone.
    bool isFarmInDoubt() const;

    /// A text of these dialogs, whose wording can change without a new version: the remote one, else the downloaded
    /// one, else the one that the app carries.
    static std::string getFirebaseRemoteString(std::string_view id);

private:
    struct Asker {
        Reply onSuccess, onFailure;
    };

    void sendDeletion(int triesLeft, Reply onSuccess, Reply onFailure);
    void onStatus(const Response& response);
    void onStatusFailed(const Response& response);

    Asker _statusAsker;
    WeakRef<Object> _deletedPlayer, _doubtedPlayer;
    Ref<Hold> _saveBlock; // From the request until it fails or the game restarts.
    bool _wasNoticeRead = false;
};

} // namespace zezuvuro
