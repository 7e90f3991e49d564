#pragma once

#include "backend/Database.h"

namespace backend {

/// What the backend shares with its games and nobody else.
struct Secrets {
    std::string backend; ///< Signs requests.
    std::string giftBox; ///< Signs what players own. With another one, nothing they own would count any more.
};

struct Player {
    int uid = 0;
    std::string platform, platformId;
    std::string userData; ///< The saved record, as JSON.
};

/// The players of this backend, and its secrets: they stand in the same file, since neither is worth anything without
/// the other.
class PlayerStore {
public:
    explicit PlayerStore(const std::string& file);

    const Secrets& secrets() const { return _secrets; }

    std::optional<Player> find(std::string_view platform, std::string_view platformId);
    /// With a record for the first time that someone plays.
    Player findOrAdd(std::string_view platform, std::string_view platformId, std::string_view firstUserData);

    /// The player plays here from now on. Games that were started before cannot save any more.
    std::string startSession(int uid);
    std::string sessionKey(int uid);

    enum class Saving { done, unknownPlayer, oldSession };
    /// Replaces the whole record. Two saves may overtake each other on their way: the one that was sent later stays.
    Saving save(std::string_view platform, std::string_view platformId, std::string_view sessionKey, double sentAt,
        std::string_view userData);

    /// Erases the player at once, if this is their latest session. What stays is that they were here.
    Saving remove(std::string_view platform, std::string_view platformId, std::string_view session);
    /// Until they begin a new farm.
    bool wasRemoved(std::string_view platform, std::string_view platformId);

private:
    void prepare();
    void addPlayerTables();

    Database _database;
    Secrets _secrets;
};

} // namespace backend
