// Mail between players. One request sends, trashes, marks and retrieves, in that order.
#include "backend/services/Service.h"
#include "backend/social/Mail.h"
#include "backend/untrusted.h"
#include "base/Json.h"

#include <limits>

namespace backend {

namespace {

/// `asked` is an id, "all", "-1" for the conversation that this request has begun, or anything else for none.
std::vector<int> idsToRetrieve(const Value& batch, const std::vector<int>& allIds)
{
    const Value asked = member(batch, "getConversations"), sent = member(batch, "sendMessages");
    if (toText(asked) == "all")
        return allIds;
    if (toInt(asked) == -1)
        return {toInt(member(element(sent, static_cast<int>(sent.size()) - 1), "recipientId"))};
    return {toInt(asked)};
}

/// Far more than anybody writes, or can delete, between two requests.
Value changes(const Value& batch, std::string_view key, std::size_t most)
{
    const Value list = member(batch, key);
    if (list.size() > most)
        throw base::Error("There are too many \"", key, "\" at once.");
    return list;
}

/// Returns the messages that their recipients do not take: {"recipientId", "timestamp"}.
Value apply(const Call& call, const Value& batch, Mail& mail)
{
    const Rules rules(call.content);
    Value refused = Value::list();
    for (const Value& message : changes(batch, "sendMessages", 100).items()) {
        const int recipient = toInt(member(message, "recipientId"));
        const double writtenAt = finiteNumber(member(message, "timestamp"));
        const std::string text = toText(member(message, "message"));
        if (!mail.send({.recipient = recipient, .text = text, .writtenAt = writtenAt}, rules, call.nowMillis))
            refused.push(Value::record({{"recipientId", recipient}, {"timestamp", writtenAt}}));
    }
    for (const Value& deletion : changes(batch, "deleteConversations", 1000).items())
        mail.trash(toInt(member(deletion, "conversationId")), finiteNumber(member(deletion, "timestamp")));
    for (const Value& mark : changes(batch, "markConversationsRead", 1000).items())
        if (mark.isRecord())
            mail.markRead(toInt(member(mark, "conversationId")), finiteNumber(member(mark, "timestamp")));
        else
            mail.markRead(toInt(mark), std::numeric_limits<double>::max()); // As older games do.
    return refused;
}

/// Who they are, so that the sender learns the reason.
Value withSummaries(const Call& call, const Value& refused)
{
    Profiles profiles(call.database());
    for (Value message : refused.items())
        if (const auto recipient = profiles.find(toInt(message["recipientId"]), call.caller().uid))
            message.set("recipientUserSummary", recipient->summary());
    return refused;
}

std::string updateConversations(const Call& call)
{
    const Value batch = call.json("conversations");
    const int uid = call.caller().uid;
    Mail mail(call.database(), uid);
    const Value refused = call.database().inTransaction([&] {
        Profiles(call.database()).notePlaying(uid, call.nowMillis);
        return apply(call, batch, mail);
    });

    const std::vector<int> allIds = mail.conversationIds();
    Value idsByUser = Value::record();
    for (const int id : allIds)
        idsByUser.set(std::to_string(id), id);
    return toJson(Value::record({{"conversations",
        Value::record({{"retrievedConversations", mail.conversations(idsToRetrieve(batch, allIds))},
            {"conversationIds", idsByUser}, {"unreadCount", mail.unreadCount()},
            {"refusedMessages", withSummaries(call, refused)}})}}));
}

} // namespace

ServiceTable conversationServices()
{
    static constexpr Service services[] = {
        {"service/updateConversations", updateConversations},
    };
    return services;
}

} // namespace backend
