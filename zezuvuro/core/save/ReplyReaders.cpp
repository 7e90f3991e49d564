#include "zezuvuro/core/save/ReplyReaders.h"

#include "corvex/utils/LogFailure.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/karma/KarmaManager.h"
#include "zezuvuro/core/messages/MessageManager.h"
#include "zezuvuro/core/messages/NewsItemManager.h"
#include "zezuvuro/core/store/PromotionManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/social/SocialActionInfo.h"

namespace zezuvuro {

namespace {

void queueMessages(const Value& reply)
{
    MessageManager::instance()->appendMessages(reply["messages"]);
}

void showMessages(const Value& reply)
{
    MessageManager::instance()->appendMessages(reply["messages"], true);
}

void readNews(const Value& reply)
{
    NewsItemManager::instance()->deserialize(reply["messageOfTheDay"]);
}

void readFriendsActions(const Value& reply)
{
    CoreEngine::playerInfo()->socialActions()->loadPendingActions(reply["pendingActions"]);
}

void readMvp(const Value& reply)
{
    CoreEngine::playerInfo()->isMVP = truthy(reply["mvp"]);
}

void readContest(const Value& reply)
{
    if (const Value contest = reply["contestData"]; truthy(contest))
        KarmaManager::instance()->updateContest(contest);
}

void readPotbuckPipe(const Value& reply)
{
    CoreEngine::instance()->updatePotbuckPipeData(reply["potbuckPipe"], reply["potbuckPipeUserData"]);
}

void readPromotions(const Value& reply)
{
    PromotionManager::instance()->setPromos(reply["promoData"]);
}

using Read = void (*)(const Value& reply);

constexpr struct {
    Read afterLoad;
    Read afterSave;
} readers[] = {
    {.afterLoad = queueMessages, .afterSave = showMessages},
    {.afterLoad = readNews},
    {.afterLoad = readFriendsActions, .afterSave = readFriendsActions},
    {.afterLoad = readMvp, .afterSave = readMvp},
    {.afterLoad = readContest, .afterSave = readContest},
    {.afterLoad = readPromotions, .afterSave = readPromotions},
    {.afterSave = readPotbuckPipe},
};

void run(Read read, const Value& reply)
{
    if (read)
        logFailure("ReplyReaders", [&] { read(reply); });
}

} // namespace

void readLoadReply(const Value& reply)
{
    for (const auto& reader : readers)
        run(reader.afterLoad, reply);
}

void readSaveReply(const Value& reply)
{
    for (const auto& reader : readers)
        run(reader.afterSave, reply);
}

} // namespace zezuvuro
