#include "zezuvuro/core/backend/AccountDeletion.h"

#include "corvex/Corvex.h"
#include "corvex/utils/Debugger.h"
#include "corvex/utils/Localization.h"
#include "zezuvuro/core/backend/Backend.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/TweakableData.h"

namespace zezuvuro {

namespace {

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
    const auto onFailed = [this, onFailure](const Response& response) mutable {
        _saveBlock = nullptr;
        onFailure.callOnce(response);
    };
    const auto onAccepted = [this, onSuccess](const Response& response) mutable {
        _deletedPlayer = CoreEngine::playerInfo();
        SaveManager::instance()->stopSaving();
        onSuccess.callOnce(response);
    };
    Backend::instance()->request("service/deleteUser", player(), {this, onAccepted}, {this, onFailed});
}

bool AccountDeletion::isFarmDeleted() const
{
    const Ref<Object> deleted = _deletedPlayer.lock();
    return deleted && deleted == CoreEngine::playerInfo();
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
    Debugger::logError(this, "Error getting deletion status: ", response.error().value_or("no answer"));
    std::exchange(_statusAsker, {}).onFailure.callOnce(response);
}

} // namespace zezuvuro
