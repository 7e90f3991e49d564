#include "backend/social/Mail.h"

#include "backend/untrusted.h"

namespace backend {

namespace {

using Query = Database::Query;

constexpr std::size_t maxMessageLength = 1000;
constexpr int keptMessages = 100;
/// Of all messages in a reply. Ten times what somebody with a hundred friends has.
constexpr std::size_t maxRetrievedBytes = 4 << 20;

// Who may write to a player. Any other number means everybody.
constexpr int nobody = 0;
constexpr int friendsAndFollowed = 2;
constexpr int byDefault = 3;

int permissionOf(const PublicProfile& profile, const Rules& rules)
{
    const Value saved = profile.card["messagingPermission"];
    return saved.isNothing() || toInt(saved) == byDefault ? rules.defaultMessagingPermission() : toInt(saved);
}

bool isFitToSend(const std::string& text)
{
    return text.find_first_not_of(" \t\r\n") != text.npos && base::toUtf32(text).size() <= maxMessageLength;
}

} // namespace

bool Mail::mayWriteTo(int recipient, const Rules& rules)
{
    const std::optional<PublicProfile> from = _profiles.find(_uid, _uid), to = _profiles.find(recipient, _uid);
    if (rules.isMessagingDisabled() || !to || recipient == _uid || from->profileName.empty())
        return false;
    if (permissionOf(*from, rules) == nobody || permissionOf(*to, rules) == nobody)
        return false;
    if (_profiles.blocks(_uid, recipient) || _profiles.blocks(recipient, _uid))
        return false;
    return permissionOf(*to, rules) != friendsAndFollowed || _profiles.follows(recipient, _uid)
        || _profiles.isFriendOf(recipient, _uid);
}

bool Mail::send(const Message& message, const Rules& rules, double nowMillis)
{
    const int recipient = message.recipient;
    const bool isRepeated = Query(_database,
        "SELECT 1 FROM mail WHERE uid = ?1 AND other = ?2 AND isMine AND text = ?4 AND sentAt IN "
        "(SELECT sentAt FROM mail WHERE uid = ?1 AND other = ?2 AND writtenAt = ?3)",
        _uid, recipient, message.writtenAt, message.text)
                                .next();
    if (isRepeated || !isFitToSend(message.text))
        return true;
    if (!_permissions.contains(recipient))
        _permissions[recipient] = mayWriteTo(recipient, rules);
    if (!_permissions[recipient])
        return false;
    const double latest =
        _database.numberOf("SELECT max(IFNULL((SELECT max(sentAt) FROM mail WHERE uid = ?1 AND other = ?2), 0), "
                           "IFNULL((SELECT max(sentAt) FROM mail WHERE uid = ?2 AND other = ?1), 0))",
            _uid, recipient);
    const double sentAt = std::max(std::floor(nowMillis), latest + 1);
    for (const auto& [owner, other] : {std::pair(_uid, recipient), std::pair(recipient, _uid)}) {
        const bool isMine = owner == _uid;
        _database.run("INSERT INTO mail VALUES (?, ?, ?, ?, ?, ?, ?)", owner, other, sentAt, isMine, message.text,
            isMine, message.writtenAt);
        _database.run("DELETE FROM mail WHERE uid = ?1 AND other = ?2 AND sentAt <= (SELECT sentAt FROM mail "
                      "WHERE uid = ?1 AND other = ?2 ORDER BY sentAt DESC LIMIT 1 OFFSET ?3)",
            owner, other, keptMessages);
    }
    return true;
}

void Mail::trash(int other, double untilMillis)
{
    _database.run("DELETE FROM mail WHERE uid = ? AND other = ? AND sentAt <= ?", _uid, other, untilMillis);
}

void Mail::markRead(int other, double untilMillis)
{
    _database.run("UPDATE mail SET isRead = 1 WHERE uid = ? AND other = ? AND isRead = 0 AND sentAt <= ?", _uid, other,
        untilMillis);
}

std::vector<int> Mail::conversationIds()
{
    std::vector<int> ids;
    for (Query rows(_database, "SELECT other FROM mail WHERE uid = ? GROUP BY other ORDER BY max(sentAt) DESC", _uid);
        rows.next();)
        ids.push_back(rows.integer(0));
    return ids;
}

Value Mail::conversations(const std::vector<int>& ids)
{
    Value all = Value::record();
    std::size_t retrieved = 0;
    for (const PublicProfile& other : _profiles.findAll(ids, _uid)) {
        Value messages = Value::list();
        bool isRead = true;
        Query rows(_database,
            "SELECT isMine, sentAt, text, isRead FROM mail WHERE uid = ? AND other = ? ORDER BY sentAt", _uid,
            other.uid);
        while (rows.next()) {
            const std::string text = rows.text(2);
            retrieved += base::toJson(text).size(); // Some characters take six bytes there.
            messages.push(Value::record(
                {{"user", rows.integer(0) ? _uid : other.uid}, {"timestamp", rows.number(1)}, {"message", text}}));
            isRead &= rows.integer(3) != 0;
        }
        if (messages.size() > 0)
            all.set(std::to_string(other.uid),
                Value::record({{"users", Value::list({_uid, other.uid})}, {"recipientUserSummary", other.summary()},
                    {"readStatus", isRead}, {"latestMessage", messages[messages.size() - 1]}, {"messages", messages}}));
        if (retrieved > maxRetrievedBytes)
            break;
    }
    return all;
}

int Mail::unreadCount()
{
    return static_cast<int>(_database.numberOf("SELECT count(*) FROM mail WHERE uid = ?1 AND NOT isRead "
                                               "AND other NOT IN (SELECT target FROM blocks WHERE uid = ?1)",
        _uid));
}

} // namespace backend
