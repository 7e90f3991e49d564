// Mail between players. One request sends, trashes, marks and retrieves, in that order.
#include "backend/services/Service.h"
#include "backend/social/Mail.h"
#include "backend/untrusted.h"
#include "base/Json.h"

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

void apply(const Call& call, const Value& batch, Mail& mail)
{
    for (const Value& message : member(batch, "sendMessages").items())
        mail.send({.recipient = toInt(member(message, "recipientId")),
                      .text = toText(member(message, "message")),
                      .writtenAt = finiteNumber(member(message, "timestamp"))},
            Rules(call.content), call.nowMillis);
    for (const Value& deletion : member(batch, "deleteConversations").items())
        mail.trash(toInt(member(deletion, "conversationId")), finiteNumber(member(deletion, "timestamp")));
    for (const Value& id : member(batch, "markConversationsRead").items())
        mail.markRead(toInt(id));
}

std::string updateConversations(const Call& call)
{
    const Value batch = call.json("conversations");
    Mail mail(call.database(), call.caller().uid);
    call.database().inTransaction([&] { apply(call, batch, mail); });

    const std::vector<int> allIds = mail.conversationIds();
    Value idsByUser = Value::record();
    for (const int id : allIds)
        idsByUser.set(std::to_string(id), id);
    return toJson(Value::record({{"conversations",
        Value::record({{"retrievedConversations", mail.conversations(idsToRetrieve(batch, allIds))},
            {"conversationIds", idsByUser}, {"unreadCount", mail.unreadCount()}})}}));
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
