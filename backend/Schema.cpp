#include "backend/Schema.h"

#include "backend/social/Profiles.h"
#include "base/Json.h"
#include "device/Crypto.h"

namespace backend {

namespace {

void runAll(Database& database, std::initializer_list<const char*> statements)
{
    for (const char* statement : statements)
        database.run(statement);
}

void addPlayers(Database& database)
{
    database.run("CREATE TABLE secrets (backend TEXT NOT NULL, giftBox TEXT NOT NULL) STRICT");
    database.run("INSERT INTO secrets VALUES (?, ?)", newSecret(), newSecret());
    // Player 0 is Zodav, who has no row.
    database.run("CREATE TABLE players (uid INTEGER PRIMARY KEY AUTOINCREMENT, platform TEXT NOT NULL, "
                 "platformId TEXT NOT NULL, userData TEXT NOT NULL, UNIQUE (platform, platformId)) STRICT");
    database.run("CREATE TABLE sessions (uid INTEGER PRIMARY KEY REFERENCES players, sessionKey TEXT NOT NULL, "
                 "savedAt REAL NOT NULL) STRICT");
}

void addDeletions(Database& database)
{
    database.run("CREATE TABLE deleted (platform TEXT NOT NULL, platformId TEXT NOT NULL, "
                 "PRIMARY KEY (platform, platformId)) STRICT");
}

void indexSessions(Database& database)
{
    database.run("CREATE UNIQUE INDEX sessionsByKey ON sessions (sessionKey)");
}

/// A farm may have several logins: devices, and an account on the social platform.
void separateLogins(Database& database)
{
    runAll(database,
        {
            "DROP TABLE sessions",
            "ALTER TABLE players RENAME TO oldPlayers",
            "CREATE TABLE players (uid INTEGER PRIMARY KEY AUTOINCREMENT, userData TEXT NOT NULL) STRICT",
            R"(CREATE TABLE logins (platform TEXT NOT NULL, platformId TEXT NOT NULL,
                uid INTEGER NOT NULL REFERENCES players ON DELETE CASCADE, PRIMARY KEY (platform, platformId)) STRICT)",
            "CREATE INDEX loginsByPlayer ON logins (uid)",
            R"(CREATE TABLE sessions (uid INTEGER PRIMARY KEY REFERENCES players ON DELETE CASCADE,
                sessionKey TEXT NOT NULL UNIQUE, savedAt REAL NOT NULL, platform TEXT NOT NULL,
                platformId TEXT NOT NULL) STRICT)",
            "INSERT INTO players SELECT uid, userData FROM oldPlayers",
            "INSERT INTO logins SELECT platform, platformId, uid FROM oldPlayers",
            // The uids of deleted players stay used.
            "DELETE FROM sqlite_sequence WHERE name = 'players'",
            "UPDATE sqlite_sequence SET name = 'players' WHERE name = 'oldPlayers'",
            "DROP TABLE oldPlayers",
        });
}

#define OWNER "INTEGER NOT NULL REFERENCES players ON DELETE CASCADE"

/// Each table is explained at the class in social/ that keeps it.
void addSocialTables(Database& database)
{
    runAll(database,
        {
            "CREATE TABLE profiles (uid " OWNER R"( PRIMARY KEY, name TEXT UNIQUE, playedAt REAL NOT NULL DEFAULT 0,
                card TEXT NOT NULL DEFAULT '{}') STRICT)",
            "CREATE TABLE follows (uid " OWNER ", target " OWNER ", PRIMARY KEY (uid, target)) STRICT",
            "CREATE INDEX followsByTarget ON follows (target)",
            "CREATE TABLE friends (uid " OWNER ", target " OWNER ", PRIMARY KEY (uid, target)) STRICT",
            "CREATE INDEX friendsByTarget ON friends (target)",
            "CREATE TABLE blocks (uid " OWNER ", target " OWNER
            ", reason TEXT, comment TEXT, PRIMARY KEY (uid, target)) STRICT",
            "CREATE INDEX blocksByTarget ON blocks (target)",

            "CREATE TABLE mail (uid " OWNER ", other " OWNER R"(, sentAt REAL NOT NULL, isMine INTEGER NOT NULL,
                text TEXT NOT NULL, isRead INTEGER NOT NULL, writtenAt REAL NOT NULL,
                PRIMARY KEY (uid, other, sentAt)) STRICT, WITHOUT ROWID)",
            "CREATE INDEX mailByOther ON mail (other)",

            "CREATE TABLE offers (uid " OWNER R"(, slot INTEGER NOT NULL, batch TEXT NOT NULL, endsAt REAL NOT NULL,
                adId INTEGER NOT NULL, PRIMARY KEY (uid, slot)) STRICT)",
            R"(CREATE TABLE actions (id INTEGER PRIMARY KEY AUTOINCREMENT,
                farm INTEGER REFERENCES players ON DELETE CASCADE, actor INTEGER REFERENCES players ON DELETE SET NULL,
                checkId TEXT NOT NULL, batch TEXT, details TEXT NOT NULL, madeAt REAL NOT NULL, keptUntil REAL NOT NULL,
                isOpen INTEGER NOT NULL) STRICT)",
            "CREATE UNIQUE INDEX oneBuyer ON actions (farm, checkId, batch)",
            "CREATE UNIQUE INDEX oneHelper ON actions (farm, checkId) WHERE batch IS NULL AND isOpen",
            "CREATE INDEX actionsByActor ON actions (actor)",
            "CREATE TABLE adverts (id INTEGER PRIMARY KEY AUTOINCREMENT, uid " OWNER
            ", level INTEGER NOT NULL, created REAL NOT NULL, expiry REAL NOT NULL) STRICT",
            "CREATE INDEX advertsByPlayer ON adverts (uid)",
            "CREATE INDEX advertsByExpiry ON adverts (expiry)",

            "CREATE TABLE entries (contestId INTEGER NOT NULL, uid " OWNER R"(, cohortId INTEGER NOT NULL,
                karma REAL NOT NULL DEFAULT 0, reachedAt REAL NOT NULL, actions TEXT NOT NULL DEFAULT '[]',
                isDelivered INTEGER NOT NULL DEFAULT 0, PRIMARY KEY (uid, contestId)) STRICT)",
            "CREATE INDEX entriesByGroup ON entries (contestId, cohortId)",

            "INSERT INTO profiles (uid) SELECT uid FROM players", // fillProfiles() does the rest.
        });
}

/// See class Purchases. A token outlives the player who paid, so that it cannot be credited again.
void addPurchases(Database& database)
{
    runAll(database,
        {
            R"(CREATE TABLE purchases (messageId INTEGER PRIMARY KEY AUTOINCREMENT, token TEXT NOT NULL UNIQUE,
                uid INTEGER REFERENCES players ON DELETE SET NULL, product TEXT NOT NULL, goods TEXT NOT NULL,
                isDelivered INTEGER NOT NULL) STRICT)",
            "CREATE INDEX purchasesByPlayer ON purchases (uid)",
            "CREATE TABLE pipes (uid " OWNER " PRIMARY KEY, balance INTEGER NOT NULL, filledAt REAL NOT NULL) STRICT",
        });
}

#undef OWNER

/// Whether a buyer has the goods of another player. What was bought before counts as received.
void addReceipts(Database& database)
{
    database.run("ALTER TABLE actions ADD COLUMN isReceived INTEGER NOT NULL DEFAULT 1");
}

/// See class FarmClock.
void addClock(Database& database)
{
    database.run("CREATE TABLE clock (aheadMillis REAL NOT NULL) STRICT");
    database.run("INSERT INTO clock VALUES (0)");
}

void indexEndedActions(Database& database)
{
    database.run("CREATE INDEX actionsByEnd ON actions (keptUntil) WHERE NOT isOpen AND isReceived");
}

/// For what games ask every minute, and for repeated messages, without reading the messages themselves.
void indexMail(Database& database)
{
    database.run("CREATE INDEX mailByState ON mail (uid, other, isRead, sentAt)");
    database.run("CREATE INDEX mailByWriting ON mail (uid, other, writtenAt)");
}

/// See class Contests.
void addContestDefinitions(Database& database)
{
    database.run("CREATE TABLE contests (contestId INTEGER PRIMARY KEY, definition TEXT NOT NULL) STRICT");
}

/// See class Purchases. How many of a session's actions the potbuck pipe has counted.
void addPipeCounts(Database& database)
{
    database.run("CREATE TABLE IF NOT EXISTS pipeCounts (sessionKey TEXT PRIMARY KEY "
                 "REFERENCES sessions (sessionKey) ON DELETE CASCADE, actions INTEGER NOT NULL) STRICT");
}

/// A database's "user_version" is the number of these that it has been through. Only ever add at the end, and tables
/// rather than columns: an older backend may be running on the same file. (The twelfth was such a column.)
constexpr void (*steps[])(Database&) = {addPlayers, addDeletions, indexSessions, separateLogins, addSocialTables,
    addPurchases, addReceipts, addClock, indexEndedActions, indexMail, addContestDefinitions, addPipeCounts,
    addPipeCounts};

/// For players who have not been here since there are profiles. It needs today's tables, so it is no step.
void fillProfiles(Database& database)
{
    Database::Query players(
        database, "SELECT uid, userData FROM players JOIN profiles USING (uid) WHERE card = '{}' AND playedAt = 0");
    while (players.next()) {
        try {
            Profiles(database).noteRecord(players.integer(0), base::parseJson(players.text(1)), 0);
        } catch (const StorageError&) {
            throw;
        } catch (const base::Error&) {
            // An unreadable record has an empty profile until its next save.
        }
    }
}

} // namespace

void prepareSchema(Database& database)
{
    const auto done = static_cast<std::size_t>(database.numberOf("PRAGMA user_version"));
    if (done > std::size(steps))
        throw base::Error("\"", database.file(), "\" was written by a newer version of the game.");
    for (std::size_t step = done; step < std::size(steps); ++step) {
        steps[step](database);
        database.run(("PRAGMA user_version = " + std::to_string(step + 1)).c_str());
    }
    if (done < std::size(steps))
        fillProfiles(database);
}

std::string newSecret()
{
    return device::toHex(device::randomBytes(16));
}

} // namespace backend
