#include "zezuvuro/core/backend/AccountDeletion.h"

#include "corvex/core/LayoutManager.h"
#include "corvex/Corvex.h"
#include "corvex/utils/Debugger.h"
#include "corvex/utils/Localization.h"
#include "zezuvuro/core/backend/Backend.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/tutorial/TutorialManager.h"
#include "zezuvuro/data/static/TweakableData.h"

namespace zezuvuro {

namespace {

Value player()
{
    const Ref<SaveManager> saves = SaveManager::instance();
    return Value::record({{"platformId", saves->userId()}, {"platform", saves->platform()}});
}

template <class Dialog> Dialog& dialogOf(const Ref<ScreenBase>& screen)
{
    if (auto* dialog = dynamic_cast<Dialog*>(screen.get()))
        return *dialog;
    throw Error("A layout for deleting the account has a root of another class.");
}

/// The app carries these, so they need no loading.
void showNotice(std::string_view layout, Callback<> completion)
{
    const auto notice = as<ScreenBase>(LayoutManager::instance()->createLayout(layout));
    dialogOf<IDeletionNotice>(notice).setupDialog(completion);
    ScreenManager::instance()->pushScreen(SCREEN_LAYER_CONFIRMATION, notice);
}

void resumeTutorials()
{
    TutorialManager::instance()->resumeAllActiveTutorials();
}

} // namespace

// What the player sees

void AccountDeletion::showAccountDeleteConfirmationDialog()
{
    const auto fill = [this](const Ref<ScreenBase>& screen) {
        dialogOf<IDeletionQuestion>(screen).setupDeleteCallbacks(method<&AccountDeletion::onDeletionAccepted>(this),
            method<&AccountDeletion::onDeletionFailed>(this), {this, [] { resumeTutorials(); }});
    };
    ScreenManager::instance()->pushScreen(SCREEN_LAYER_CONFIRMATION,
        LayoutManager::instance()->createScreen("deleteConfirmationDialog"), {.onAvailable = {this, fill}});
}

void AccountDeletion::onDeletionAccepted(const Response&)
{
    showAccountDeleteInProgressDialog(method<&AccountDeletion::restartAfterDeleteCheck>(this));
}

void AccountDeletion::onDeletionFailed(const Response&)
{
    _saveBlock = nullptr;
    resumeTutorials();
    // Without a word they would take their account for deleted.
    if (const Ref<DialogUtil> dialogs = DialogUtil::instance(); !dialogs->isFatalDialogShowing())
        dialogs->oneButtonConfirmation(
            {.title = "DIALOG_ERROR", .message = "ACCT_DELETION_FAILED_BODY", .options = {.picture = "dialog_oops"}});
}

void AccountDeletion::showAccountDeleteInProgressDialog(Callback<> completion)
{
    showNotice("embededDeletionInProgressDialog", completion);
}

void AccountDeletion::showAccountDeletedDialog(Callback<> completion)
{
    showNotice("embededAccountDeletedDialog", completion);
}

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
    Backend::instance()->request("service/deleteUser", player(), onSuccess, onFailure);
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
