#include "backend/PlayerStore.h"

#include "base/Error.h"
#include "device/Crypto.h"

namespace backend {

namespace {

constexpr int newestForm = 1;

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
    if (form == newestForm)
        return;
    if (form != 0)
        throw base::Error("The players were stored by a newer version of the backend.");

    _database.run("CREATE TABLE secrets (backend TEXT NOT NULL, giftBox TEXT NOT NULL) STRICT");
    _database.run("INSERT INTO secrets VALUES (?, ?)", newSecret(), newSecret());
    // Player 0 is Zodav, whom the game brings itself.
    _database.run("CREATE TABLE players (uid INTEGER PRIMARY KEY AUTOINCREMENT, platform TEXT NOT NULL, "
                  "platformId TEXT NOT NULL, userData TEXT NOT NULL, UNIQUE (platform, platformId)) STRICT");
    _database.run("CREATE TABLE sessions (uid INTEGER PRIMARY KEY REFERENCES players, sessionKey TEXT NOT NULL, "
                  "savedAt REAL NOT NULL) STRICT");
    _database.run("PRAGMA user_version = 1");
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
    _database.run("INSERT OR IGNORE INTO players (platform, platformId, userData) VALUES (?, ?, ?)", platform,
        platformId, firstUserData);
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

} // namespace backend
