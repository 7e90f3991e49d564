#include "backend/PlayerStore.h"

#include "base/Error.h"
#include "device/Crypto.h"

namespace backend {

namespace {

constexpr int newestForm = 3;

std::string newSecret()
{
    return device::toHex(device::randomBytes(16));
}

} // namespace

PlayerStore::PlayerStore(const std::string& file) : _database(file)
{
    _database.inTransaction([this] { prepare(); });
    Database::Query secrets(_database, "SELECT backend, giftBox FROM secrets");
    if (!secrets.next())
        throw base::Error("\"", file, "\" has lost its secrets. Without them, nothing that its players own counts.");
    _secrets = {secrets.text(0), secrets.text(1)};
}

void PlayerStore::prepare()
{
    const double form = _database.numberOf("PRAGMA user_version");
    if (form > newestForm)
        throw base::Error("\"", _database.file(), "\" was written by a newer version of the game.");
    if (form < 1)
        addPlayerTables();
    if (form < 2) {
        _database.run("CREATE TABLE deleted (platform TEXT NOT NULL, platformId TEXT NOT NULL, "
                      "PRIMARY KEY (platform, platformId)) STRICT");
        _database.run("PRAGMA user_version = 2");
    }
    if (form < 3) {
        _database.run("CREATE UNIQUE INDEX sessionsByKey ON sessions (sessionKey)");
        _database.run("PRAGMA user_version = 3");
    }
}

void PlayerStore::addPlayerTables()
{
    _database.run("CREATE TABLE secrets (backend TEXT NOT NULL, giftBox TEXT NOT NULL) STRICT");
    _database.run("INSERT INTO secrets VALUES (?, ?)", newSecret(), newSecret());
    // Player 0 is Zodav, whom the game brings itself.
    _database.run("CREATE TABLE players (uid INTEGER PRIMARY KEY AUTOINCREMENT, platform TEXT NOT NULL, "
                  "platformId TEXT NOT NULL, userData TEXT NOT NULL, UNIQUE (platform, platformId)) STRICT");
    _database.run("CREATE TABLE sessions (uid INTEGER PRIMARY KEY REFERENCES players, sessionKey TEXT NOT NULL, "
                  "savedAt REAL NOT NULL) STRICT");
}

Player PlayerStore::findOrAdd(std::string_view platform, std::string_view platformId, std::string_view firstUserData)
{
    return _database.inTransaction([&] {
        _database.run("DELETE FROM deleted WHERE platform = ? AND platformId = ?", platform, platformId);
        const auto findUid = [&] {
            Database::Query found(
                _database, "SELECT uid FROM players WHERE platform = ? AND platformId = ?", platform, platformId);
            return found.next() ? static_cast<int>(found.number(0)) : 0;
        };
        if (findUid() == 0)
            _database.run("INSERT INTO players (platform, platformId, userData) VALUES (?, ?, ?)", platform, platformId,
                firstUserData);
        return Player{findUid(), std::string(platform), std::string(platformId)};
    });
}

std::string PlayerStore::startSession(int uid)
{
    const std::string key = newSecret();
    _database.run("INSERT OR REPLACE INTO sessions VALUES (?, ?, 0)", uid, key);
    return key;
}

std::optional<Player> PlayerStore::findBySession(std::string_view sessionKey)
{
    Database::Query found(_database,
        "SELECT uid, platform, platformId FROM sessions JOIN players USING (uid) WHERE sessionKey = ?", sessionKey);
    if (!found.next())
        return {};
    return Player{static_cast<int>(found.number(0)), found.text(1), found.text(2)};
}

std::optional<std::string> PlayerStore::userData(int uid)
{
    Database::Query found(_database, "SELECT userData FROM players WHERE uid = ?", uid);
    return found.next() ? std::optional(found.text(0)) : std::nullopt;
}

std::optional<std::string> PlayerStore::userData(std::string_view platform, std::string_view platformId)
{
    Database::Query found(
        _database, "SELECT userData FROM players WHERE platform = ? AND platformId = ?", platform, platformId);
    return found.next() ? std::optional(found.text(0)) : std::nullopt;
}

void PlayerStore::save(int uid, double sentAt, std::string_view userData)
{
    _database.inTransaction([&] {
        const bool wasOvertaken =
            Database::Query(_database, "SELECT 1 FROM sessions WHERE uid = ? AND savedAt > ?", uid, sentAt).next();
        if (wasOvertaken)
            return;
        _database.run("UPDATE players SET userData = ? WHERE uid = ?", userData, uid);
        _database.run("UPDATE sessions SET savedAt = ? WHERE uid = ?", sentAt, uid);
    });
}

void PlayerStore::remove(const Player& player)
{
    _database.inTransaction([&] {
        _database.run("DELETE FROM sessions WHERE uid = ?", player.uid);
        _database.run("DELETE FROM players WHERE uid = ?", player.uid);
        _database.run("INSERT INTO deleted VALUES (?, ?)", player.platform, player.platformId);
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
