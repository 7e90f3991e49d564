#pragma once

#include "corvex/ui/dialog/DialogBase.h"
#include "zezuvuro/core/dialogs/ErrorCodes.h"
#include "zezuvuro/core/dialogs/ScreenLayers.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/rewards/RewardType.h"

#include <string_view>

namespace zezuvuro {

using namespace corvex;

/// Changes to a dialog's layout. Zero or empty leaves it as it is.
struct DialogOptions {
    std::string picture = {};   ///< The sprite above the title.
    double activationDelay = 0; ///< Seconds until the buttons appear.
    double widthOverride = 0;   ///< Of the panel, in points.
    double heightOverride = 0;  ///< A longer message still makes it higher.
    bool isNews = false;        ///< It waits for its turn, see Turns.
};

/// A message with one button.
struct Notice {
    std::string title = {};
    std::string message = {};
    Value inserts = {}; ///< A record of values for the message.
    std::string button = "OK";
    Callback<> onDone = {};
    DialogOptions options = {};
};

/// What accepting does. It gives the accept button its colour.
enum class Accepting {
    goesOn,
    spendsCoins,
    spendsZizazuvi, ///< The button has a gem beside its text, which should be the price.
    destroys,
    refuses, ///< The other answer is the main one. For a decisionDialog().
};

/// A message with two answers.
struct Question {
    std::string title = {};
    std::string message = {};
    Value inserts = {}; ///< A record of values for the message.
    std::string accept = "OK";
    std::string cancel = {}; ///< If empty, a cross in the corner cancels.
    Accepting accepting = Accepting::goesOn;
    Callback<> onAccept = {};
    Callback<> onCancel = {};
    DialogOptions options = {};
};

/// For a question in a dialog of its own.
DialogBase::Setup setupOf(const Question& question);

struct DecisionOptions {
    enum ButtonLayout { horizontal, vertical };

    ButtonLayout buttonLayout = horizontal;
    std::string_view screenLayer = ScreenManager::SCREEN_LAYER_DIALOG;
};

/// The standard dialogs, which any part of the game may open:
///
///     DialogUtil::instance()->oneButtonDialog({.title = "SOLD_OUT_TITLE", .message = "SOLD_OUT"});
///
/// Titles, messages and buttons are text ids or finished texts. A button runs its callback, and then the dialog leaves.
class DialogUtil : public Object {
public:
    static constexpr Life life = Life::process;
    static Ref<DialogUtil> instance() { return Runtime::current().service<DialogUtil>(); }

    // Notices and questions. A confirmation is the same dialog on the layer above all other dialogs.

    void oneButtonDialog(const Notice& notice);
    void oneButtonConfirmation(const Notice& notice);
    /// One that may be outdated before the player has read it. Calling the result dismisses it, also before it has
    /// appeared.
    [[nodiscard]] Callback<> passingConfirmation(const Notice& notice);
    void twoButtonDialog(const Question& question);
    void twoButtonConfirmation(const Question& question);
    /// Two answers of equal weight, side by side or one above the other.
    void decisionDialog(const Question& question, const DecisionOptions& options = {});
    /// Asks the player to wait. The result is that of a passingConfirmation().
    [[nodiscard]] Callback<> loadingConfirmation(
        std::string_view message, const Value& inserts, Callback<> onCancelled);

    // Errors (FatalDialogs.cpp)

    /// A preview from the cheat screen shows even over another fatal dialog, and restarts nothing.
    enum class Purpose { real, cheatScreenOverride };
    /// Shows the entry of ErrorCodes with this code, such as "BACKEND_SAVE_ERROR".
    virtual void errorDialog(std::string_view errorCode, Purpose purpose = Purpose::real);
    /// The game cannot go on because of a disk. `failure` names the file and what is wrong with it.
    void storageErrorDialog(std::string_view failure);
    /// The message of that dialog, which is also the one for a save that fails for such a reason.
    static std::string storageErrorText(std::string_view failure);
    /// That the backend has not answered, and what to do about it.
    static std::string noAnswerText();
    struct SaveError {
        std::string_view title;
        std::string_view message;
        ErrorKind kind = ErrorKind::fullRestart;       ///< How "reload" restarts the game.
        std::string_view analyticSource = {};          ///< If empty, no analytics event is sent.
        std::string_view analyticMessageOverride = {}; ///< Sent in place of the message.
    };
    /// Offers to reload or to retry the save. Saving is blocked while it shows.
    virtual void fatalSaveErrorDialog(const SaveError& error);
    /// Opens the app's store page and quits.
    virtual void newVersionDialog();
    virtual void maintenanceDialog();
    /// Leads to a restart. The message is a text from the backend, or a text id.
    virtual void serverErrorDialog(std::string_view message);

    /// A fatal dialog leads to a restart or out of the game. While one shows, further failures open no other.
    bool isFatalDialogShowing() const { return _isFatalDialogShowing || _heldSaves; }
    /// Called by a restart, which removes the dialog with its layer.
    void forgetFatalDialog();
    /// Stops the game loop again if a fatal dialog shows: the return from the background has started it.
    void onGameResumed();

    // Missing currency: see tryPay(). Each leads to the corner store, and all but coins past the starter pack if that
    // was never bought.

    void notEnoughZizazuvi(double requiredAmount, bool showStarterPack = true);
    void notEnoughGuano(bool showStarterPack = true);
    void notEnoughCoins(double requiredAmount);
    /// Calls `onClosed` once, also if there is no pack to offer.
    void showStarterPackPopup(Callback<void(bool isBought)> onClosed);

    // Rewards

    /// True if a reward that is not meant for the gift box has no room in its store.
    static bool needGiftBoxOverflowDialog(bool sendToGiftBox, RewardType type, int quantity);
    /// News that a reward went to the gift box because its store is full, told once for several. It leads to that
    /// building's upgrade. Types other than "storage", "stash", "decoration", "slacker" and "worker" show nothing.
    virtual void showGiftBoxOverflowDialog(RewardType type);

protected:
    /// Opens every notice and question. Calling the result dismisses the dialog.
    virtual Callback<> open(
        std::string_view layer, const std::string& layout, DialogBase::Setup setup, const DialogOptions& options);

private:
    /// `starterPackSource` is for analytics; without one, the pack is not offered.
    void openStore(std::string_view element, std::string_view starterPackSource);

    void showFatalError(const ErrorInfo& error, const std::string& title, const std::string& message, Purpose purpose);
    /// Shows it on the top layer, and stops the game loop once it has come in.
    void showAndHoldGame(const Ref<DialogBase>& dialog);
    void holdGame();
    void releaseGame();
    void restart(ErrorKind kind);
    void reconnect();
    void leaveForNewVersion();

    bool _isFatalDialogShowing = false;
    bool _isGameHeld = false;
    WeakRef<Hold> _heldSaves; // Owned by the lost-connection dialog, so that it ends with it in any case.
};

} // namespace zezuvuro
