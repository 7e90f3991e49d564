#include "zezuvuro/data/serialization/social/ConversationInfo.h"

#include "zezuvuro/core/backend/requestAsPlayer.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/social/SocialManager.h"
#include "zezuvuro/data/serialization/asMap.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/social/UnsentMessages.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/event/Events.h"

#include <algorithm>

namespace zezuvuro {

namespace {

constexpr int maxTries = 4;
constexpr double retrySeconds = 3;

template <class T> void prepend(std::vector<T>& queue, const std::vector<T>& older)
{
    queue.insert(queue.begin(), older.begin(), older.end());
}

} // namespace

ConversationInfo::ConversationInfo()
    : _retry(own(make<Countdown>(method<&ConversationInfo::updateConversations>(this))))
{
}

std::string ConversationInfo::getMessagingEnabled(const FriendObject& target)
{
    if (TweakableData::getRedorovMessagingDisabled())
        return "REDOROV_MESSAGING_DISABLED";
    if (target.isGone())
        return "FARM_IS_GONE";
    if (target.outOfDate())
        return "REDOROV_MESSAGING_TARGET_OUT_OF_DATE";
    if (CoreEngine::playerInfo()->messagingPermission() == PlayerInfo::MESSAGING_PERMISSION_NONE)
        return "REDOROV_MESSAGING_OPTED_OUT";
    if (target.messagingPermission() == PlayerInfo::MESSAGING_PERMISSION_NONE)
        return "REDOROV_MESSAGING_TARGET_OPTED_OUT";
    if (target.messagingPermission() == PlayerInfo::MESSAGING_PERMISSION_FRIEND
        && !SocialManager::instance()->isFriendOrFollower(target.uid()))
        return "REDOROV_MESSAGING_TARGET_FRIENDS_ONLY";
    if (target.blockedMe())
        return "REDOROV_MESSAGING_TARGET_BLOCKING";
    return target.blocked() ? "REDOROV_MESSAGING_TARGET_BLOCKED" : "";
}

int ConversationInfo::unreadCount() const
{
    const bool isOff = TweakableData::getRedorovMessagingDisabled()
        || CoreEngine::playerInfo()->messagingPermission() == PlayerInfo::MESSAGING_PERMISSION_NONE;
    return isOff ? 0 : _unreadCount;
}

int ConversationInfo::getConversationIdForUser(int userId) const
{
    const auto found = _conversationIds.find(userId);
    return found == _conversationIds.end() || found->second == 0 ? -1 : found->second;
}

Ref<ConversationObject> ConversationInfo::getConversationForUser(int userId) const
{
    const auto found = _conversations.find(getConversationIdForUser(userId));
    return found == _conversations.end() ? nullptr : found->second;
}

// What the player asks for

void ConversationInfo::retrieveConversations(int userId)
{
    if (userId <= 0)
        _queued.retrieval = "all";
    else if (const int id = getConversationIdForUser(userId); id != -1)
        _queued.retrieval = numberToText(id);
    updateConversations();
}

void ConversationInfo::retrieveUnreadCount()
{
    _queued.retrieval = "count";
    updateConversations();
}

void ConversationInfo::sendNewMessage(int recipientId, const std::string& text)
{
    _lastSendMillis = std::max(_lastSendMillis + 1, std::floor(CoreEngine::currentTime().millis));
    const Value message =
        Value::record({{"timestamp", _lastSendMillis}, {"recipientId", recipientId}, {"message", text}});
    takeUpUnsentMessages();
    _queued.messages.push_back(message);
    _unsent.push_back(message);
    UnsentMessages::write(CoreEngine::playerInfo()->internalId(), _unsent);
    _queued.retrieval = numberToText(getConversationIdForUser(recipientId));
    _failedTries = 0;
    updateConversations();
}

void ConversationInfo::addConversationToDelete(int recipientId)
{
    const int id = getConversationIdForUser(recipientId);
    if (id == -1)
        return;
    markConversationAsRead(recipientId);
    // What has come since then is not thrown away unread.
    const Ref<ConversationObject> held = getConversationForUser(recipientId);
    const double until = held ? held->latestMessage().timestamp : CoreEngine::currentTime().millis;
    _queued.deletions.push_back(Value::record({{"conversationId", id}, {"timestamp", until}}));
    _queued.retrieval = "all";
    _failedTries = 0;
}

void ConversationInfo::markConversationAsRead(int recipientId)
{
    const Ref<ConversationObject> held = getConversationForUser(recipientId);
    if (held && !held->messages().empty())
        _queued.readMarks.push_back(Value::record({{"conversationId", getConversationIdForUser(recipientId)},
            {"timestamp", held->messages().back().timestamp}}));
}

// What the device keeps

void ConversationInfo::takeUpUnsentMessages()
{
    if (std::exchange(_isUnsentKnown, true))
        return;
    _unsent = UnsentMessages::read(CoreEngine::playerInfo()->internalId());
    prepend(_queued.messages, _unsent);
}

void ConversationInfo::forgetMessages(const std::vector<Value>& answered)
{
    const auto isAnswered = [&](const Value& message) { return std::ranges::count(answered, message) > 0; };
    if (std::erase_if(_unsent, isAnswered) > 0)
        UnsentMessages::write(CoreEngine::playerInfo()->internalId(), _unsent);
}

// The request

Value ConversationInfo::Batch::serialize() const
{
    return Value::record(
        {{"sendMessages", toValue(messages)}, {"getConversations", retrieval ? Value(*retrieval) : Value(nullptr)},
            {"deleteConversations", toValue(deletions)}, {"markConversationsRead", toValue(readMarks)}});
}

void ConversationInfo::updateConversations()
{
    _retry->stop();
    takeUpUnsentMessages();
    const Batch sent = std::exchange(_queued, {.retrieval = ""});
    const auto onSuccess = [this, sent](const Response& response) {
        if (!isDisposed())
            onUpdated(sent, asMap(response.params()));
    };
    const auto onFailure = [this, sent](const Response& response) {
        if (isDisposed())
            return;
        if (isUnanswered(response))
            queueAgain(sent);
        else if (!DialogUtil::instance()->isFatalDialogShowing()) // Else they are sent after the restart.
            forgetMessages(sent.messages);
        dispatch(CONVERSATIONS_FAILED);
    };
    requestAsPlayer("service/updateConversations", Value::record({{"conversations", sent.serialize()}}),
        {this, onSuccess}, {this, onFailure});
}

void ConversationInfo::onUpdated(const Batch& sent, const Value& reply)
{
    _failedTries = 0;
    forgetMessages(sent.messages);
    for (const Value& deletion : sent.deletions)
        _conversations.erase(toInt(deletion["conversationId"]));
    loadAllConversationData(reply["conversations"]);
    reportRefused(sent, asMap(reply["conversations"])["refusedMessages"]);
    dispatch(CONVERSATIONS_UPDATED);
}

void ConversationInfo::reportRefused(const Batch& sent, const Value& refused)
{
    for (const Value& refusal : refused.items()) {
        const auto message = std::ranges::find_if(sent.messages, [&](const Value& each) {
            return looseEquals(each["recipientId"], refusal["recipientId"])
                && looseEquals(each["timestamp"], refusal["timestamp"]);
        });
        if (message == sent.messages.end())
            continue;
        const Value recipient = refusal["recipientUserSummary"];
        const std::string reason = recipient.isRecord()
            ? getMessagingEnabled(*SocialManager::instance()->readUser(recipient))
            : "FARM_IS_GONE";
        globalEvents()->dispatch(Events::MESSAGE_REFUSED,
            Value::record({{"message", (*message)["message"]},
                {"reason", reason.empty() ? "REDOROV_MESSAGE_UNWANTED" : reason}}));
    }
}

void ConversationInfo::queueAgain(const Batch& unanswered)
{
    if (unanswered.messages.empty() && unanswered.deletions.empty() && unanswered.readMarks.empty())
        return;
    prepend(_queued.messages, unanswered.messages);
    prepend(_queued.deletions, unanswered.deletions);
    prepend(_queued.readMarks, unanswered.readMarks);
    if (_queued.retrieval == "")
        _queued.retrieval = unanswered.retrieval;
    if (++_failedTries < maxTries)
        _retry->setCountdownInSeconds(retrySeconds);
}

// The reply

void ConversationInfo::loadAllConversationData(const Value& record)
{
    if (!record.isRecord())
        return;
    loadConversations(record["retrievedConversations"]);
    if (!record["conversationIds"].isNothing()) {
        _conversationIds.clear();
        for (const auto& [userId, id] : asMap(record["conversationIds"]).entries())
            _conversationIds[toInt(userId)] = toInt(id);
        // The letters of a player who has deleted their farm go with it.
        std::erase_if(_conversations,
            [this](const auto& held) { return getConversationIdForUser(held.second->recipientId()) != held.first; });
    }
    _unreadCount = intOr(record, "unreadCount", _unreadCount);
}

void ConversationInfo::loadConversations(const Value& map)
{
    for (const auto& [id, record] : asMap(map).entries()) {
        if (!record.isRecord())
            continue;
        if (Ref<ConversationObject>& held = _conversations[toInt(id)]) {
            held->refreshConversationData(record);
        } else {
            held = make<ConversationObject>();
            held->loadConversationData(record);
        }
    }
}

} // namespace zezuvuro
