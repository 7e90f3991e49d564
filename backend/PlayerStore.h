#pragma once

#include "backend/Database.h"

namespace backend {

/// What the backend shares with its games and nobody else.
struct Secrets {
    std::string backend; ///< Signs requests.
    std::string giftBox; ///< Signs what players own. With another one, nothing they own would count any more.
};

struct Player {
    int uid = 0;                      ///< Names the player to others. Never used twice.
    std::string platform, platformId; ///< The device's login. It opens the farm, so it is for nobody else.
};

/// The players of this backend, and its secrets: they stand in the same file, since neither is worth anything without
/// the other.
class PlayerStore {
public:
    explicit PlayerStore(const std::string& file);

    const Secrets& secrets() const { return _secrets; }

    /// A login that is new here gets a farm with `firstUserData`.
    Player findOrAdd(std::string_view platform, std::string_view platformId, std::string_view firstUserData);
    /// Returns the new session's key. The player's earlier key stops working.
    std::string startSession(int uid);
    std::optional<Player> findBySession(std::string_view sessionKey);

    /// The saved record as JSON, if there is such a player.
    std::optional<std::string> userData(int uid);
    std::optional<std::string> userData(std::string_view platform, std::string_view platformId);
    /// Replaces the whole record. Two saves may overtake each other on their way: the one that was sent later stays.
    void save(int uid, double sentAt, std::string_view userData);

    /// Erases the player at once. Only the fact that this login was deleted is kept.
    void remove(const Player& player);
    /// True from the deletion until the login begins a new farm.
    bool wasRemoved(std::string_view platform, std::string_view platformId);

private:
    void prepare();
    void addPlayerTables();

    Database _database;
    Secrets _secrets;
};

} // namespace backend
