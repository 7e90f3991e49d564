// The error dialogs of DialogUtil. They work without any downloaded file.
#include "zezuvuro/core/dialogs/DialogUtil.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaErrorEvent.h"
#include "corvex/core/AutoErrorHandler.h"
#include "corvex/core/GameLoop.h"
#include "corvex/core/LayoutManager.h"
#include "corvex/Corvex.h"
#include "corvex/utils/Debugger.h"
#include "corvex/utils/Localization.h"
#include "device/Device.h"
#include "zezuvuro/core/backend/Backend.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/static/TweakableData.h"

namespace zezuvuro {

namespace {

/// Also before the game's texts are there, and for texts that these lack.
std::string translate(std::string_view id)
{
    return Localization::translateOrEmbedded(id, Corvex::properties().language);
}

bool hasText(std::string_view id)
{
    return Localization::doesKeyExist(id) || Localization::doesKeyExistForEmbeded(id);
}

/// Text fields shrink to fit their longest word, so a path has to be broken into lines: after a slash if possible.
std::string breakLongWords(std::string text)
{
    constexpr std::size_t maxWordBytes = 32;
    for (std::size_t start = 0, i = 0; i < text.size(); ++i) {
        const bool isInsideLetter = (text[i] & 0xC0) == 0x80;
        if (text[i] == ' ' || text[i] == '\n') {
            start = i + 1;
        } else if (i >= start + maxWordBytes && !isInsideLetter) {
            const std::size_t slash = text.rfind('/', i - 1);
            i = slash != text.npos && slash > start ? slash + 1 : i;
            text.insert(i, "\n");
            start = i + 1;
        }
    }
    return text;
}

/// Says what to do about errors of a kind.
std::string_view generalMessage(ErrorKind kind)
{
    switch (kind) {
    case ErrorKind::connection: return "FATAL_DIALOG_CONNECTION";
    case ErrorKind::softRestart: return "FATAL_DIALOG_SOFT_RESTART";
    default: return "FATAL_DIALOG_FULL";
    }
}

/// Those whose usual message blames the internet connection.
bool isAboutConnection(const ErrorInfo& error)
{
    return error.message == "ERROR_DIALOG_CONTENT_LOAD" || error.message == "ERROR_DIALOG_CONTENT_BACKEND";
}

std::string_view buttonOf(ErrorKind kind)
{
    switch (kind) {
    case ErrorKind::connection: return "TRY_AGAIN_BUTTON";
    case ErrorKind::fullRestart: return "RESTART_GAME_BUTTON";
    default: return "SOFT_RESTART_GAME_BUTTON";
    }
}

Ref<DialogBase> build(std::string_view layout, const DialogBase::Setup& setup)
{
    const Ref<DisplayObject> root = LayoutManager::instance()->createLayout(layout);
    try {
        const Ref<DialogBase> dialog = as<DialogBase>(root);
        dialog->setup(setup);
        return dialog;
    } catch (const Error&) {
        if (root)
            root->dispose();
        throw;
    }
}

/// At once, since nothing can be loaded any more: from the downloaded layout if that is there and works, else from the
/// one that the app carries.
Ref<DialogBase> build(std::string_view downloaded, std::string_view embedded, const DialogBase::Setup& setup)
{
    try {
        if (LayoutManager::instance()->isLayoutPreloaded(downloaded))
            return build(downloaded, setup);
    } catch (const Error& error) {
        Debugger::logWarning("DialogUtil", "The layout \"", downloaded, "\" gives no dialog: ", error.message());
    }
    return build(embedded, setup);
}

} // namespace

void DialogUtil::errorDialog(std::string_view errorCode, Purpose purpose)
{
    const ErrorInfo& error = ErrorCodes::find(errorCode);
    if (error.kind == ErrorKind::notice)
        return oneButtonConfirmation({.title = std::string(error.title),
            .message = std::string(error.message),
            .button = std::string(buttonOf(error.kind)),
            .options = {.picture = std::string(error.picture)}});
    const bool hasOwnTexts = hasText(error.title) && hasText(error.message);
    const bool isFriendsFault = isAboutConnection(error) && !Backend::instance()->friendsHost().empty();
    showFatalError(error, translate(hasOwnTexts ? error.title : "WOAH"),
        isFriendsFault ? noAnswerText() : translate(hasOwnTexts ? error.message : generalMessage(error.kind)), purpose);
}

void DialogUtil::maintenanceDialog()
{
    errorDialog("MAINTENANCE_ERROR");
}

void DialogUtil::serverErrorDialog(std::string_view message)
{
    if (message.empty() || message == "BACKEND_ERROR")
        return errorDialog("BACKEND_ERROR");
    const ErrorInfo& error = ErrorCodes::find("BACKEND_ERROR");
    showFatalError(error, translate(hasText(error.title) ? error.title : "WOAH"), translate(message), Purpose::real);
}

void DialogUtil::storageErrorDialog(std::string_view failure)
{
    const ErrorInfo& error = ErrorCodes::find("STORAGE_ERROR");
    showFatalError(error, translate(error.title), storageErrorText(failure), Purpose::real);
}

std::string DialogUtil::storageErrorText(std::string_view failure)
{
    return concat({translate(ErrorCodes::find("STORAGE_ERROR").message), "\n", breakLongWords(std::string(failure))});
}

std::string DialogUtil::noAnswerText()
{
    const std::string& host = Backend::instance()->friendsHost();
    if (host.empty())
        return translate("FATAL_DIALOG_CONNECTION");
    std::string text = translate("FATAL_DIALOG_FRIENDS_BACKEND");
    constexpr std::string_view insert = "{host}";
    if (const std::size_t place = text.find(insert); place != text.npos)
        text.replace(place, insert.size(), host);
    return text;
}

void DialogUtil::showFatalError(
    const ErrorInfo& error, const std::string& title, const std::string& message, Purpose purpose)
{
    const bool isReal = purpose == Purpose::real;
    if (isReal && isFatalDialogShowing())
        return;
    Debugger::logWarning(this, "The game shows the error ", error.id, ".");
    if (!error.source.empty() || error.kind == ErrorKind::connection)
        guard([&] { sendAnalytic(make<QuentaErrorEvent>(error.message, "", error.source)); });

    DialogBase::Setup setup{.titleStringId = title,
        .contentStringId = message,
        .btnYesStringId = translate(buttonOf(error.kind)),
        .yesCallback = {this, [this, isReal, kind = error.kind] { isReal ? restart(kind) : releaseGame(); }},
        .picture = std::string(error.picture)};
    if (TweakableData::getTweakableAsBoolean("errorDialogClearCacheEnabled")) {
        const auto fetchAnew = [this] {
            AutoErrorHandler::instance()->requestClear("Player Request - Error Dialog");
            restart(ErrorKind::fullRestart);
        };
        setup.btnNoStringId = translate("CLEAR_CACHE_BUTTON");
        setup.noCallback = isReal ? Callback<>{this, fetchAnew} : setup.yesCallback;
        showAndHoldGame(build("verticalDecisionDialog", "embededTwoButtonDialog", setup));
    } else {
        showAndHoldGame(build("oneButtonDialog", "embededOneButtonDialog", setup));
    }
    _isFatalDialogShowing |= isReal;
}

// The game stands still

void DialogUtil::showAndHoldGame(const Ref<DialogBase>& dialog)
{
    releaseGame(); // It needs the loop to come in.
    dialog->listen(DialogBase::entered, method<&DialogUtil::holdGame>(this));
    ScreenManager::instance()->pushScreen(ScreenManager::SCREEN_LAYER_SYSTEM, dialog);
}

void DialogUtil::holdGame()
{
    _isGameHeld = true;
    GameLoop::instance()->deactivate();
}

void DialogUtil::releaseGame()
{
    _isGameHeld = false;
    GameLoop::instance()->activate();
}

void DialogUtil::onGameResumed()
{
    const auto holdAgain = [this] {
        if (_isGameHeld)
            holdGame();
    };
    GameLoop::instance()->queueForNextRunLoop({this, holdAgain}); // That tick starts the display.
}

void DialogUtil::forgetFatalDialog()
{
    _isFatalDialogShowing = false;
    _isGameHeld = false;
    if (const Ref<Hold> block = std::exchange(_heldSaves, nullptr).lock())
        block->dispose();
}

void DialogUtil::restart(ErrorKind kind)
{
    releaseGame();
    forgetFatalDialog();
    CoreEngine::setRestarting(false); // The start that has failed is over.
    const bool isPartial = kind == ErrorKind::softRestart && CoreEngine::playerInfo();
    CoreEngine::requestRestart(isPartial ? CoreEngine::Restart::partial : CoreEngine::Restart::full);
}

// Saving

void DialogUtil::fatalSaveErrorDialog(const SaveError& error)
{
    if (isFatalDialogShowing())
        return;
    Debugger::logWarning(this, "The game shows the error ", error.message, ".");
    const Ref<Hold> saveBlock = SaveManager::instance()->blockSaving();
    const Ref<DialogBase> dialog = build("lostConnectionDialog", "embededTwoButtonDialog",
        {.titleStringId = translate(error.title),
            .contentStringId = translate(error.message),
            .btnYesStringId = translate("ERROR_DIALOG_RELOAD_BUTTON"),
            .yesCallback = {this, [this, kind = error.kind] { restart(kind); }},
            .btnNoStringId = translate("ERROR_DIALOG_RECONNECT_BUTTON"),
            .noCallback = {this, [this, saveBlock] { reconnect(); }}});
    _heldSaves = saveBlock;
    // The loop goes on, since saving again needs it.
    ScreenManager::instance()->pushScreen(ScreenManager::SCREEN_LAYER_BLOCKER, dialog);
    if (!error.analyticSource.empty())
        sendAnalytic(make<QuentaErrorEvent>(
            error.analyticMessageOverride.empty() ? error.message : error.analyticMessageOverride, "",
            error.analyticSource));
}

void DialogUtil::reconnect()
{
    forgetFatalDialog();
    const Ref<SaveManager> saves = SaveManager::instance();
    saves->setFlagReconnectDialog(true);
    saves->resetRetryNum();
    saves->save(true);
}

// A game that is too old

void DialogUtil::newVersionDialog()
{
    if (isFatalDialogShowing())
        return;
    Debugger::logWarning(this, "The game shows the error VERSION_OUT_OF_DATE.");
    const device::Alert::Texts texts{
        translate("DIALOG_VERSION_OUT_OF_DATE_TITLE"), translate("VERSION_OUT_OF_DATE"), translate("Ok")};
    const Callback<> leave = method<&DialogUtil::leaveForNewVersion>(this);
    _isFatalDialogShowing = true;
    if (const Ref<device::Alert>& alert = Runtime::current().device().alert; alert->isSupported()) {
        holdGame();
        return alert->show(texts, leave);
    }
    showAndHoldGame(build("oneButtonDialog", "embededOneButtonDialog",
        {.titleStringId = texts.title,
            .contentStringId = texts.message,
            .btnYesStringId = texts.button,
            .yesCallback = leave,
            .picture = "dialog_parcel"}));
}

void DialogUtil::leaveForNewVersion()
{
    device::Device& device = Runtime::current().device();
    if (const std::string& store = Corvex::platformProperties().newVersionUrl; !store.empty())
        guard([&] { device.system->openLink(store); });
    device.quit();
}

} // namespace zezuvuro
