#include "zezuvuro/core/backend/AccountDeletion.h"

#include "corvex/Corvex.h"
#include "corvex/utils/Debugger.h"
#include "corvex/utils/Localization.h"
#include "device/Device.h"
#include "zezuvuro/core/backend/CachedGameSettings.h"
#include "zezuvuro/core/backend/requestAsPlayer.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/TweakableData.h"

namespace zezuvuro {

namespace {

constexpr int maxTries = 3;
constexpr double millisBetweenTries = 1000;

Value player()
{
    const Ref<SaveManager> saves = SaveManager::instance();
    return Value::record({{"platformId", saves->userId()}, {"platform", saves->platform()}});
}

} // namespace

void AccountDeletion::restartAfterDeleteCheck()
{
    _wasNoticeRead = true;
    CoreEngine::requestRestart();
}

std::string AccountDeletion::getFirebaseRemoteString(std::string_view id)
{
    const std::string& chosen = Corvex::properties().language;
    const std::string language = chosen.empty() ? Localization::getDeviceLocale() : chosen;
    for (std::string_view suffix : {std::string_view(language), std::string_view()})
        if (const auto text = TweakableDataOverrides::instance()->getAccountDeletionString(id, suffix);
            text && !text->empty())
            return *text;
    return Localization::translateOrEmbedded(id, language);
}

// The backend

void AccountDeletion::requestUserDeletion(Reply onSuccess, Reply onFailure)
{
    _saveBlock = SaveManager::instance()->blockSaving();
    sendDeletion(maxTries, std::move(onSuccess), std::move(onFailure));
}

/// When only the reply was lost, the next one says that the farm is gone.
void AccountDeletion::sendDeletion(int triesLeft, Reply onSuccess, Reply onFailure)
{
    const auto onFailed = [=, this](const Response& response) mutable {
        _doubtedPlayer = isUnanswered(response) ? CoreEngine::playerInfo() : nullptr;
        if (isUnanswered(response) && triesLeft > 1) {
            const auto tryAgain = [=, this] { sendDeletion(triesLeft - 1, onSuccess, onFailure); };
            own(Runtime::current().device().timers->after(millisBetweenTries, {this, tryAgain}));
            return;
        }
        _saveBlock = nullptr;
        onFailure.callOnce(response);
    };
    const auto onAccepted = [this, onSuccess](const Response& response) mutable {
        _deletedPlayer = CoreEngine::playerInfo();
        SaveManager::instance()->stopSaving();
        CachedGameSettings::change("supportId", "");
        onSuccess.callOnce(response);
    };
    Backend::instance()->request("service/deleteUser", player(), {this, onAccepted}, {this, onFailed});
}

bool AccountDeletion::isFarmDeleted() const
{
    const Ref<Object> deleted = _deletedPlayer.lock();
    return deleted && deleted == CoreEngine::playerInfo();
}

bool AccountDeletion::isFarmInDoubt() const
{
    const Ref<Object> doubted = _doubtedPlayer.lock();
    return doubted && doubted == CoreEngine::playerInfo();
}

void AccountDeletion::requestDeletionStatus(Reply onSuccess, Reply onFailure)
{
    _statusAsker = {onSuccess, onFailure};
    Backend::instance()->request("service/getUserDeletionStatus", player(), method<&AccountDeletion::onStatus>(this),
        method<&AccountDeletion::onStatusFailed>(this));
}

void AccountDeletion::onStatus(const Response& response)
{
    std::exchange(_statusAsker, {}).onSuccess.callOnce(response);
}

void AccountDeletion::onStatusFailed(const Response& response)
{
    Debugger::logWarning(this, "Error getting deletion status: ", response.error().value_or("no answer"));
    std::exchange(_statusAsker, {}).onFailure.callOnce(response);
}

} // namespace zezuvuro
