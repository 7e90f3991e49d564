#include "backend/PlayerStore.h"

#include "backend/PublicView.h"
#include "backend/Schema.h"
#include "base/Convert.h"
#include "base/Error.h"
#include "base/Json.h"

namespace backend {

PlayerStore::PlayerStore(const std::string& file) : _database(file)
{
    _database.inTransaction([this] { prepareSchema(_database); });
    Database::Query secrets(_database, "SELECT backend, giftBox FROM secrets");
    if (!secrets.next())
        throw base::Error("\"", file, "\" has lost its secrets. Without them, nothing that its players own counts.");
    _secrets = {secrets.text(0), secrets.text(1)};
}

namespace {

/// Of platform and id together. Devices have ids of 36 letters.
constexpr std::size_t maxLoginBytes = 200;

void checkLogin(std::string_view platform, std::string_view platformId)
{
    if (platform.size() + platformId.size() > maxLoginBytes)
        throw base::Error("This id is too long for a player's.");
}

} // namespace

Player PlayerStore::findOrAdd(std::string_view platform, std::string_view platformId, std::string_view firstUserData)
{
    checkLogin(platform, platformId);
    return _database.inTransaction([&] {
        _database.run("DELETE FROM deleted WHERE platform = ? AND platformId = ?", platform, platformId);
        if (!uidOfLogin(platform, platformId)) {
            _database.run("INSERT INTO players (userData) VALUES (?)", firstUserData);
            const double uid = _database.numberOf("SELECT last_insert_rowid()");
            _database.run("INSERT INTO logins VALUES (?, ?, ?)", platform, platformId, uid);
            _database.run("INSERT INTO profiles (uid) VALUES (?)", uid);
        }
        return Player{uidOfLogin(platform, platformId).value(), std::string(platform), std::string(platformId)};
    });
}

std::string PlayerStore::startSession(const Player& player)
{
    const std::string key = newSecret();
    _database.run("INSERT OR REPLACE INTO sessions (uid, sessionKey, savedAt, platform, platformId) "
                  "VALUES (?, ?, 0, ?, ?)",
        player.uid, key, player.platform, player.platformId);
    return key;
}

std::optional<Player> PlayerStore::findBySession(std::string_view sessionKey)
{
    Database::Query found(_database, "SELECT uid, platform, platformId FROM sessions WHERE sessionKey = ?", sessionKey);
    if (!found.next())
        return {};
    return Player{found.integer(0), found.text(1), found.text(2)};
}

std::optional<int> PlayerStore::uidOfLogin(std::string_view platform, std::string_view platformId)
{
    Database::Query found(
        _database, "SELECT uid FROM logins WHERE platform = ? AND platformId = ?", platform, platformId);
    return found.next() ? std::optional(found.integer(0)) : std::nullopt;
}

std::vector<std::pair<std::string, int>> PlayerStore::uidsOfLogins(
    std::string_view platform, const std::vector<std::string>& platformIds, int most)
{
    std::vector<std::pair<std::string, int>> uids;
    Database::Query found(_database,
        "SELECT platformId, uid FROM json_each(?) CROSS JOIN logins ON platform = ? AND platformId = value LIMIT ?",
        toJson(base::toValue(platformIds)), platform, most);
    while (found.next())
        uids.emplace_back(found.text(0), found.integer(1));
    return uids;
}

std::vector<std::string> PlayerStore::loginsOf(int uid, std::string_view platform)
{
    std::vector<std::string> ids;
    Database::Query found(
        _database, "SELECT platformId FROM logins WHERE uid = ? AND +platform = ? ORDER BY rowid", uid, platform);
    while (found.next())
        ids.push_back(found.text(0));
    return ids;
}

void PlayerStore::moveLogin(std::string_view platform, std::string_view platformId, int uid)
{
    checkLogin(platform, platformId);
    _database.inTransaction([&] {
        const int former = uidOfLogin(platform, platformId).value_or(0);
        if (former == uid)
            return;
        _database.run("INSERT OR REPLACE INTO logins VALUES (?, ?, ?)", platform, platformId, uid);
        _database.run(
            "DELETE FROM sessions WHERE uid = ? AND platform = ? AND platformId = ?", former, platform, platformId);
        _database.run(
            "DELETE FROM players WHERE uid = ?1 AND NOT EXISTS (SELECT 1 FROM logins WHERE uid = ?1)", former);
    });
}

std::optional<std::string> PlayerStore::userData(int uid)
{
    Database::Query found(_database, "SELECT userData FROM players WHERE uid = ?", uid);
    return found.next() ? std::optional(found.text(0)) : std::nullopt;
}

void PlayerStore::save(int uid, double sentAt, std::string_view userData, const std::function<void()>& alongside)
{
    _database.inTransaction([&] {
        const bool wasOvertaken =
            Database::Query(_database, "SELECT 1 FROM sessions WHERE uid = ? AND savedAt > ?", uid, sentAt).next();
        if (wasOvertaken)
            return;
        _database.run("UPDATE players SET userData = ? WHERE uid = ?", userData, uid);
        _database.run("UPDATE sessions SET savedAt = ? WHERE uid = ?", sentAt, uid);
        if (alongside)
            alongside();
    });
}

void PlayerStore::remove(int uid)
{
    _database.inTransaction([&] {
        _database.run("INSERT OR IGNORE INTO deleted SELECT platform, platformId FROM logins "
                      "WHERE uid = ? AND platform != ?",
            uid, socialPlatform);
        _database.run("DELETE FROM players WHERE uid = ?", uid);
    });
    _database.run("PRAGMA wal_checkpoint(TRUNCATE)"); // The journal still has their last saves.
}

bool PlayerStore::wasRemoved(std::string_view platform, std::string_view platformId)
{
    return Database::Query(
        _database, "SELECT 1 FROM deleted WHERE platform = ? AND platformId = ?", platform, platformId)
        .next();
}

} // namespace backend
