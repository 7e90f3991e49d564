#include "zezuvuro/core/DialogUtil.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaErrorEvent.h"
#include "corvex/core/AutoErrorHandler.h"
#include "corvex/core/GameLoop.h"
#include "corvex/core/LayoutManager.h"
#include "corvex/core/ScreenManager.h"
#include "corvex/Corvex.h"
#include "corvex/utils/Debugger.h"
#include "corvex/utils/Localization.h"
#include "device/Device.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/ErrorCodes.h"
#include "zezuvuro/core/ScreenLayers.h"
#include "zezuvuro/data/static/TweakableData.h"

namespace zezuvuro {

namespace {

/// Longer than the dialog takes to come in: until then it needs the loop.
constexpr double millisBeforeHold = 500;

/// Also before the game's texts are there, and for texts that these lack.
std::string translate(std::string_view id)
{
    if (Localization::doesKeyExist(id))
        return Localization::translate(id);
    return Localization::translateEmbedded(id, Corvex::properties().language, "en");
}

bool hasText(std::string_view id)
{
    return Localization::doesKeyExist(id) || Localization::doesKeyExistForEmbeded(id);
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

std::string_view buttonOf(ErrorKind kind)
{
    switch (kind) {
    case ErrorKind::connection: return "TRY_AGAIN_BUTTON";
    case ErrorKind::softRestart: return "SOFT_RESTART_GAME_BUTTON";
    default: return "RESTART_GAME_BUTTON";
    }
}

/// The downloaded layout, or before it is there the one that the app carries.
std::string layoutFor(const char* downloaded, const char* embedded)
{
    return LayoutManager::instance()->isLayoutPreloaded(downloaded) ? downloaded : embedded;
}

} // namespace

void DialogUtil::open(std::string_view layer, const std::string& layout, DialogBase::Setup setup)
{
    ScreenManager::instance()->pushScreen(layer, LayoutManager::instance()->createScreen(layout),
        {.onAvailable = {
             this, [setup](const Ref<ScreenBase>& screen) { Ref<DialogBase>(as<DialogBase>(screen))->setup(setup); }}});
}

void DialogUtil::oneButtonDialog(
    std::string_view title, std::string_view message, const Value& inserts, std::string_view button, Callback<> onDone)
{
    open(ScreenManager::SCREEN_LAYER_DIALOG, "oneButtonDialog",
        {.titleStringId = std::string(title),
            .contentStringId = std::string(message),
            .contentData = inserts,
            .btnYesStringId = std::string(button),
            .yesCallback = onDone});
}

void DialogUtil::oneButtonConfirmation(
    std::string_view title, std::string_view message, const Value& inserts, std::string_view button, Callback<> onDone)
{
    open(SCREEN_LAYER_CONFIRMATION, "oneButtonDialog",
        {.titleStringId = std::string(title),
            .contentStringId = std::string(message),
            .contentData = inserts,
            .btnYesStringId = std::string(button),
            .yesCallback = onDone});
}

void DialogUtil::decisionDialog(std::string_view title, std::string_view message, const Value& inserts,
    std::string_view accept, std::string_view cancel, Callback<> onAccept, Callback<> onCancel)
{
    open(SCREEN_LAYER_CONFIRMATION, "decisionDialog",
        {.titleStringId = std::string(title),
            .contentStringId = std::string(message),
            .contentData = inserts,
            .btnYesStringId = std::string(accept),
            .yesCallback = onAccept,
            .btnNoStringId = std::string(cancel),
            .noCallback = onCancel});
}

// Errors

void DialogUtil::errorDialog(std::string_view errorCode)
{
    const ErrorInfo& error = ErrorCodes::find(errorCode);
    if (error.kind == ErrorKind::notice)
        return oneButtonConfirmation(error.title, error.message, {}, "OK");
    const bool hasOwnTexts = hasText(error.title) && hasText(error.message);
    showFatalDialog(error, translate(hasOwnTexts ? error.title : "WOAH"),
        translate(hasOwnTexts ? error.message : generalMessage(error.kind)));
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
    showFatalDialog(error, translate(hasText(error.title) ? error.title : "WOAH"), translate(message));
}

void DialogUtil::showFatalDialog(const ErrorInfo& error, const std::string& title, const std::string& message)
{
    if (_isFatalDialogShowing)
        return;
    Debugger::logWarning(this, "The game shows the error ", error.id, ".");
    if (!error.source.empty() || error.kind == ErrorKind::connection)
        sendAnalytic(make<QuentaErrorEvent>(error.message, "", error.source));

    const bool isFull = error.kind != ErrorKind::softRestart;
    DialogBase::Setup setup{.titleStringId = title,
        .contentStringId = message,
        .btnYesStringId = translate(buttonOf(error.kind)),
        .yesCallback = {this, [this, isFull] { restart(isFull); }}};
    std::string layout = layoutFor("oneButtonDialog", "embededOneButtonDialog");
    constexpr std::string_view clearCache = "errorDialogClearCacheEnabled";
    if (TweakableData::hasTweakable(clearCache) && TweakableData::getTweakableAsBoolean(clearCache)) {
        layout = layoutFor("verticalDecisionDialog", "embededTwoButtonDialog");
        setup.btnNoStringId = translate("CLEAR_CACHE_BUTTON");
        setup.noCallback = {this, [this] {
                                AutoErrorHandler::instance()->requestClear("Player Request - Error Dialog");
                                restart(true);
                            }};
    }
    showFatalDialog(ScreenManager::SCREEN_LAYER_SYSTEM, layout, std::move(setup));
}

void DialogUtil::showFatalDialog(std::string_view layer, const std::string& layout, DialogBase::Setup setup)
{
    // Built at once: nothing can be loaded any more.
    Ref<DialogBase> dialog = as<DialogBase>(LayoutManager::instance()->createLayout(layout));
    dialog->setup(std::move(setup));
    _isFatalDialogShowing = true;
    _fatalDialog = dialog;
    GameLoop::instance()->activate();
    ScreenManager::instance()->pushScreen(layer, dialog);
    holdGame();
}

void DialogUtil::holdGame()
{
    if (!_fatalDialog)
        return;
    // Not by the loop's own time, of which one tick may bring a lot.
    own(Runtime::current().device().timers->after(millisBeforeHold, {this, [this, dialog = _fatalDialog] {
                                                                         if (dialog && _fatalDialog == dialog)
                                                                             GameLoop::instance()->deactivate();
                                                                     }}));
}

void DialogUtil::onGameResumed()
{
    holdGame();
}

void DialogUtil::leaveFatalDialog()
{
    GameLoop::instance()->activate();
    forgetFatalDialog();
}

void DialogUtil::forgetFatalDialog()
{
    _isFatalDialogShowing = false;
    _fatalDialog = nullptr;
    _heldSaves.release();
}

void DialogUtil::restart(bool isFull)
{
    leaveFatalDialog();
    CoreEngine::setRestarting(false); // The start that has failed is over.
    CoreEngine::requestRestart(isFull || !CoreEngine::playerInfo());
}

void DialogUtil::fatalSaveErrorDialog(std::string_view title, std::string_view message, std::string_view source)
{
    if (_isFatalDialogShowing)
        return;
    if (!source.empty())
        sendAnalytic(make<QuentaErrorEvent>(message, "", source));
    _isFatalDialogShowing = true;
    _heldSaves = SaveManager::instance()->blockSaving();
    // The loop goes on, since saving again needs it.
    open(ScreenManager::SCREEN_LAYER_BLOCKER, layoutFor("lostConnectionDialog", "embededTwoButtonDialog"),
        {.titleStringId = translate(title),
            .contentStringId = translate(message),
            .btnYesStringId = translate("ERROR_DIALOG_RECONNECT_BUTTON"),
            .yesCallback = {this,
                [this] {
                    const Ref<SaveManager> saves = SaveManager::instance();
                    forgetFatalDialog();
                    saves->setFlagReconnectDialog(true);
                    saves->resetRetryNum();
                    saves->save(true);
                }},
            .btnNoStringId = translate("ERROR_DIALOG_RELOAD_BUTTON"),
            .noCallback = {this, [this] { restart(true); }}});
}

void DialogUtil::newVersionDialog()
{
    if (_isFatalDialogShowing)
        return;
    showFatalDialog(SCREEN_LAYER_CONFIRMATION, layoutFor("oneButtonDialog", "embededOneButtonDialog"),
        {.titleStringId = translate("DIALOG_VERSION_OUT_OF_DATE_TITLE"),
            .contentStringId = translate("VERSION_OUT_OF_DATE"),
            .btnYesStringId = translate("OK"),
            .yesCallback = {this, [this] {
                                leaveFatalDialog();
                                device::Device& device = Runtime::current().device();
                                const std::string& store = Corvex::platformProperties().newVersionUrl;
                                if (!store.empty())
                                    guard([&] { device.system->openLink(store); });
                                device.quit();
                            }}});
}

void DialogUtil::showGiftBoxOverflowDialog(std::string_view store)
{
    const bool isWorker = store == "slacker" || store == "worker";
    if (!isWorker && store != "storage" && store != "stash" && store != "decoration")
        return;
    const std::string_view name = isWorker ? "WORKER_STORAGE"
        : store == "decoration"            ? "DECORATION_STORAGE"
        : store == "stash"                 ? "STASH"
                                           : "STORAGE";
    oneButtonConfirmation(concat({"DIALOG_", name, "_FULL_TITLE"}), concat({"OVERFLOW_", name, "_MESSAGE"}), {}, "OK");
}

} // namespace zezuvuro
