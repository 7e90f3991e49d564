#include "base/Doubtful.h"
#include "base/Json.h"
#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaErrorEvent.h"
#include "corvex/utils/Debugger.h"
#include "corvex/utils/LogFailure.h"
#include "zezuvuro/core/backend/requestAsPlayer.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/dialogs/HudLink.h"
#include "zezuvuro/core/dialogs/PopupDialogs.h"
#include "zezuvuro/core/karma/KarmaManager.h"
#include "zezuvuro/core/save/ReplyReaders.h"
#include "zezuvuro/core/save/SavedParts.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/store/PurchasableItemManager.h"
#include "zezuvuro/core/tutorial/TutorialFlags.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/social/SocialActionInfo.h"
#include "zezuvuro/data/static/TweakableData.h"

namespace zezuvuro {

namespace {

void showSaveErrorDialog()
{
    const Ref<DialogUtil> dialogs = DialogUtil::instance();
    const std::string& storageFailure = Backend::instance()->storageFailure();
    const bool isFriends = !Backend::instance()->friendsHost().empty();
    if (storageFailure.empty())
        dialogs->fatalSaveErrorDialog({.title = "SAVE_ERROR_DIALOG_TITLE",
            .message = isFriends ? "SAVE_ERROR_DIALOG_FRIENDS_BACKEND" : "SAVE_ERROR_DIALOG_CONTENT",
            .analyticSource = "SaveManager"});
    else
        dialogs->fatalSaveErrorDialog({.title = "ERROR_DIALOG_TITLE_STORAGE",
            .message = DialogUtil::storageErrorText(storageFailure),
            .analyticSource = "SaveManager",
            .analyticMessageOverride = "ERROR_DIALOG_CONTENT_STORAGE"}); // Leaves out the path on the player's disk.
}

} // namespace

void SaveManager::save(bool isForced)
{
    if (!isForced && (areSavesBlocked() || isTutorialFlagSet(TUTORIAL_FLAG_SAVE_OVERRIDE))) {
        Debugger::log(this, "Saving blocked!");
        return;
    }
    if (_operations > 0) {
        _isForcedSaveWaiting |= isForced;
        _isDirty = true;
        return;
    }
    // Half a state must never replace a whole one, nor ours that of a newer game.
    const bool canSave = _isStateWhole && !CoreEngine::playerInfo()->isFromNewerGame();
    // On a slow connection, whatever changes until the waiting save is sent goes out with the one after it.
    const bool canWait = !isForced && _sendings.size() > 1;
    if (!canSave)
        _isSaveForcedDuringLoad |= isForced;
    else if (!canWait)
        send();
    proceed();
}

void SaveManager::stopSaving()
{
    distrustState();
    _sendings.erase(_sendings.begin() + _isWaitingForReply, _sendings.end());
}

void SaveManager::saveThen(Callback<> next)
{
    _afterSending.push_back(std::move(next));
    save(true);
}

void SaveManager::send()
{
    Debugger::log(this, "Saving game...");
    _isDirty = false;
    try {
        _sendings.push_back(describe(buildRecord()));
        _buildFailure.clear();
    } catch (const Error& error) {
        _isDirty = true;
        _saveFailure = error.message();
        if (std::exchange(_buildFailure, error.message()) != error.message()) {
            Debugger::logError(this, "The player cannot be saved: ", error.message());
            sendAnalytic(make<QuentaErrorEvent>(error, "SaveManager"));
        }
        return;
    }
    _lastTimestamp = _sendings.back().timestamp;
    const Ref<PurchasableItemManager> store = PurchasableItemManager::instance();
    if (store->isLoadComplete() && !store->isPurchaseInProgress())
        logFailure(this, [&] { store->verifyInterruptedPurchases(); });
    CoreEngine::playerInfo()->clearDeruvadazeAdsToUpdate();
    _lastCheck = CoreEngine::currentTime();
    HudLink::instance()->validateCounters();
}

Value SaveManager::buildRecord() const
{
    Value record = CoreEngine::playerInfo()->serialize();
    if (_isStateWhole)
        SavedParts::save(record);
    else
        SavedParts::copy(_loadedRecord, record);
    return record;
}

SaveManager::Sending SaveManager::describe(const Value& record) const
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    Value params = Value::record({{"platform", _platform}, {"platformId", _userId}, {"userData", toJson(record)},
        {"processPendingActions", toValue(player->socialActions()->getCompletedPendingActionIds())},
        {"potbuckPipeVersion", CoreEngine::instance()->potbuckPipeVersion}});
    const std::vector<int> adverts = player->deruvadazeAdsToUpdate();
    if (!adverts.empty())
        params.set("adsToUpdate", toValue(adverts));
    if (KarmaManager::instance()->isNewContest)
        params.set("addToLeaderboard", true);

    // The backend refuses a save that is older than the last one.
    const double timestamp = std::max(_lastTimestamp, CoreEngine::currentTime().millis);
    return {.params = params,
        .timestamp = timestamp,
        .lastPipeAction = player->pendingAccumulations()->lastNumber(),
        .adverts = adverts,
        .canReconnect = TweakableData::getNewReconnectFlowEnabled()};
}

void SaveManager::proceed()
{
    if (_isWaitingForReply)
        return;
    if (_sendings.empty()) {
        for (Callback<>& next : std::exchange(_afterSending, {}))
            guard([&] { next.callOnce(); });
        return;
    }
    _isWaitingForReply = true;
    Sending next = _sendings.front();
    // Among them those of an earlier save that has failed meanwhile.
    const Ref<PotbuckPipeAccumulationInfo> pipe = CoreEngine::playerInfo()->pendingAccumulations();
    next.params.set("potbuckPipeActions", toValue(pipe->getAccumulationList(next.lastPipeAction)));
    next.params.set("potbuckPipeLastAction", next.lastPipeAction);
    Backend::instance()->request("service/saveUserData", next.params, inThisRun(&SaveManager::saveHandler),
        inThisRun(&SaveManager::saveErrorHandler), next.timestamp);
}

SaveManager::Sending SaveManager::takeAnswered()
{
    Sending answered = std::move(_sendings.front());
    _sendings.pop_front();
    _isWaitingForReply = false;
    return answered;
}

void SaveManager::saveHandler(const Response& response)
{
    Debugger::log(this, "Game saved");
    _saveFailure.reset();
    const Sending saved = takeAnswered();
    CoreEngine::playerInfo()->pendingAccumulations()->confirm(saved.lastPipeAction);
    if (saved.params.has("addToLeaderboard")) // Else the contest began after this save was made.
        KarmaManager::instance()->isNewContest = false;
    readSaveReply(response.params().isRecord() ? response.params() : Value::record());
    resetRetryNum();
    _isRetryDue = false;
    if (_isReconnecting)
        setFlagReconnectDialog(false);
    dispatch(GAME_DATA_SAVED);
    proceed();
}

void SaveManager::saveErrorHandler(const Response& response)
{
    const std::string& storageFailure = Backend::instance()->storageFailure();
    _saveFailure = !storageFailure.empty() ? storageFailure
        : isUnanswered(response)           ? DialogUtil::noAnswerText()
                                           : response.error().value_or("");
    const Sending failed = takeAnswered();
    for (const int advert : failed.adverts)
        CoreEngine::playerInfo()->addDeruvadazeAdToUpdate(advert);
    // A game whose session has ended can only restart. A retry would be refused, too, and its dialog would stop that.
    const bool canRetry = !truthy(member(response.params(), "needRefresh"));
    guard([&] { _isRetryDue = canRetry && (failed.canReconnect ? tryAgain() : tryAgainWithoutReconnecting()); });
    proceed();
}

bool SaveManager::tryAgain()
{
    if (_retries < _retryLimit) {
        Debugger::logWarning(this, "Game save failed. Retrying...");
        ++_retries;
        _isDirty = true;
        if (_isReconnecting)
            PopupDialogs::instance()->reconnectDialog();
        return true;
    }
    if (!_isReconnecting) {
        resetRetryNum();
        setFlagReconnectDialog(true);
        _isDirty = true;
        return true;
    }
    // The dialog's buttons go on from here: they save again, or load the backend's state.
    dispatch(GAME_DATA_SAVE_FAILED);
    showSaveErrorDialog();
    return false;
}

bool SaveManager::tryAgainWithoutReconnecting()
{
    if (_retries < TweakableData::getNumServiceCallRetries()) {
        Debugger::logWarning(this, "Game save failed. Retrying...");
        ++_retries;
        _isDirty = true;
        return true;
    }
    if (const std::string& storageFailure = Backend::instance()->storageFailure(); !storageFailure.empty())
        DialogUtil::instance()->storageErrorDialog(storageFailure);
    else
        DialogUtil::instance()->errorDialog("BACKEND_SAVE_ERROR");
    return false;
}

} // namespace zezuvuro
