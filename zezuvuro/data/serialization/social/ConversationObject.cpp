#include "zezuvuro/data/serialization/social/ConversationObject.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/social/SocialManager.h"
#include "zezuvuro/data/serialization/asMap.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"

namespace zezuvuro {

void MessageObject::loadMessageData(const Value& record)
{
    user = toInt(record["user"]);
    timestamp = toNumber(record["timestamp"]);
    message = toText(record["message"]);
}

void ConversationObject::loadConversationData(const Value& record)
{
    const Value users = asMap(record["users"]);
    _recipientId = toInt(users[toInt(users["0"]) == CoreEngine::playerInfo()->internalId() ? "1" : "0"]);
    friendData = SocialManager::instance()->getFriendByUid(_recipientId);
    if (!friendData)
        friendData = FriendObject::fromSummary(asMap(record["recipientUserSummary"]));
    refreshConversationData(record, true);
}

void ConversationObject::refreshConversationData(const Value& record, bool isInitialLoad)
{
    _isRead = truthy(record["readStatus"]);
    _latestMessage.loadMessageData(asMap(record["latestMessage"]));
    // The other player may have blocked the own one since, or closed their mail.
    if (const Value summary = record["recipientUserSummary"]; summary.isRecord() && friendData)
        friendData->loadUserData(summary);

    const Value messages = record["messages"];
    if (messages.size() == 0)
        return _messages.clear();
    _isReloadRequired = _messages.empty() || _messages.back().timestamp != _latestMessage.timestamp
        || _messages.back().user != _latestMessage.user;
    if (!_isReloadRequired && !isInitialLoad)
        return;
    _messages.clear();
    for (const Value& message : messages.items())
        _messages.emplace_back().loadMessageData(asMap(message));
}

} // namespace zezuvuro
