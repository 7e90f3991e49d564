#include "backend/PlayerStore.h"

#include "base/Error.h"
#include "device/Crypto.h"

namespace backend {

namespace {

constexpr int newestForm = 2;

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
        throw base::Error("The players were stored by a newer version of the backend.");
    if (form < 1)
        addPlayerTables();
    if (form < 2) {
        _database.run("CREATE TABLE deleted (platform TEXT NOT NULL, platformId TEXT NOT NULL, "
                      "PRIMARY KEY (platform, platformId)) STRICT");
        _database.run("PRAGMA user_version = 2");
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

std::optional<Player> PlayerStore::find(std::string_view platform, std::string_view platformId)
{
    Database::Query found(
        _database, "SELECT uid, userData FROM players WHERE platform = ? AND platformId = ?", platform, platformId);
    if (!found.next())
        return {};
    return Player{static_cast<int>(found.number(0)), std::string(platform), std::string(platformId), found.text(1)};
}

Player PlayerStore::findOrAdd(std::string_view platform, std::string_view platformId, std::string_view firstUserData)
{
    _database.inTransaction([&] {
        _database.run("DELETE FROM deleted WHERE platform = ? AND platformId = ?", platform, platformId);
        _database.run("INSERT OR IGNORE INTO players (platform, platformId, userData) VALUES (?, ?, ?)", platform,
            platformId, firstUserData);
    });
    return *find(platform, platformId);
}

std::string PlayerStore::startSession(int uid)
{
    const std::string key = newSecret();
    _database.run("INSERT OR REPLACE INTO sessions VALUES (?, ?, 0)", uid, key);
    return key;
}

std::string PlayerStore::sessionKey(int uid)
{
    Database::Query session(_database, "SELECT sessionKey FROM sessions WHERE uid = ?", uid);
    return session.next() ? session.text(0) : "";
}

PlayerStore::Saving PlayerStore::save(std::string_view platform, std::string_view platformId,
    std::string_view sessionKey, double sentAt, std::string_view userData)
{
    return _database.inTransaction([&] {
        int uid = 0;
        {
            Database::Query session(_database,
                "SELECT uid, sessionKey, savedAt FROM players JOIN sessions USING (uid) "
                "WHERE platform = ? AND platformId = ?",
                platform, platformId);
            if (!session.next())
                return Saving::unknownPlayer;
            if (session.text(1) != sessionKey)
                return Saving::oldSession;
            if (sentAt < session.number(2))
                return Saving::done;
            uid = static_cast<int>(session.number(0));
        }
        _database.run("UPDATE players SET userData = ? WHERE uid = ?", userData, uid);
        _database.run("UPDATE sessions SET savedAt = ? WHERE uid = ?", sentAt, uid);
        return Saving::done;
    });
}

PlayerStore::Saving PlayerStore::remove(
    std::string_view platform, std::string_view platformId, std::string_view session)
{
    const Saving outcome = _database.inTransaction([&] {
        const std::optional<Player> player = find(platform, platformId);
        if (!player) // Who has missed the reply asks again.
            return wasRemoved(platform, platformId) ? Saving::done : Saving::unknownPlayer;
        if (session.empty() || session != sessionKey(player->uid))
            return Saving::oldSession;
        _database.run("DELETE FROM sessions WHERE uid = ?", player->uid);
        _database.run("DELETE FROM players WHERE uid = ?", player->uid);
        _database.run("INSERT INTO deleted VALUES (?, ?)", platform, platformId);
        return Saving::done;
    });
    if (outcome == Saving::done)
        _database.run("PRAGMA wal_checkpoint(TRUNCATE)"); // The journal still has their last saves.
    return outcome;
}

bool PlayerStore::wasRemoved(std::string_view platform, std::string_view platformId)
{
    return Database::Query(
        _database, "SELECT 1 FROM deleted WHERE platform = ? AND platformId = ?", platform, platformId)
        .next();
}

} // namespace backend
