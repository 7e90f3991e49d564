#pragma once

#include "backend/Database.h"

#include <functional>
#include <vector>

namespace backend {

/// Secrets shared by the backend and its games.
struct Secrets {
    std::string backend; ///< Signs requests.
    std::string giftBox; ///< Signs what players own. With another one, nothing they own would count any more.
};

struct Player {
    int uid = 0;                      ///< Names the player to others. Never used twice.
    std::string platform, platformId; ///< The device's login. It opens the farm, so it is never shown to other players.
};

/// The players of this backend, and its secrets: they stand in the same file, since neither is worth anything without
/// the other.
class PlayerStore {
public:
    explicit PlayerStore(const std::string& file);

    const Secrets& secrets() const { return _secrets; }
    /// For the classes in social/, which keep their own tables.
    Database& database() { return _database; }

    /// A login that is new here gets a farm with `firstUserData`.
    Player findOrAdd(std::string_view platform, std::string_view platformId, std::string_view firstUserData);
    /// Returns the new session's key. The player's earlier key stops working.
    std::string startSession(const Player& player);
    std::optional<Player> findBySession(std::string_view sessionKey);

    std::optional<int> uidOfLogin(std::string_view platform, std::string_view platformId);
    /// The farms of these logins, at most `most`: id and uid. Ids that are unknown here are left out.
    std::vector<std::pair<std::string, int>> uidsOfLogins(
        std::string_view platform, const std::vector<std::string>& platformIds, int most);
    std::vector<std::string> loginsOf(int uid, std::string_view platform);
    /// Lets a login, new or not, lead to this farm. A farm whose last login it was is erased.
    void moveLogin(std::string_view platform, std::string_view platformId, int uid);

    /// The saved record as JSON, if there is such a player.
    std::optional<std::string> userData(int uid);
    /// Replaces the whole record. Two saves may overtake each other on their way: the one that was sent later stays.
    /// `alongside` runs in the same transaction, unless the save was overtaken.
    void save(int uid, double sentAt, std::string_view userData, const std::function<void()>& alongside = {});

    /// Erases the player at once, with all their rows in other tables. Only the fact that it was deleted is kept, for
    /// each device that led to the farm.
    void remove(int uid);
    /// True from the deletion until the login begins a new farm.
    bool wasRemoved(std::string_view platform, std::string_view platformId);

private:
    Database _database;
    Secrets _secrets;
};

} // namespace backend
