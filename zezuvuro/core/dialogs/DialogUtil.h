#pragma once

#include "corvex/ui/dialog/DialogBase.h"
#include "zezuvuro/core/dialogs/ErrorCodes.h"
#include "zezuvuro/core/dialogs/ScreenLayers.h"
#include "zezuvuro/core/NotBuilt.h"
#include "zezuvuro/core/save/SaveManager.h"

#include <string_view>

namespace zezuvuro {

using namespace corvex;

class ConsolidatedAwards;
struct GachaChestData;
struct VehicleData;

/// What most dialogs leave as their layouts have it.
struct DialogOptions {
    std::string picture = {};   ///< The sprite above the title.
    double activationDelay = 0; ///< Seconds until the buttons appear.
    double widthOverride = 0;   ///< Of the panel, in points.
    double heightOverride = 0;  ///< A longer message still makes it higher.
};

struct DecisionOptions {
    enum ButtonLayout { horizontal, vertical };

    ButtonLayout buttonLayout = horizontal;
    std::string_view screenLayer = ScreenManager::SCREEN_LAYER_DIALOG;
    DialogOptions dialog = {};
};

/// The dialogs that any part of the game may open. Titles, messages and buttons are ids of texts, or finished texts;
/// `inserts` is a record of what goes into the message. A button runs its callback, and then the dialog leaves.
class DialogUtil : public Object {
public:
    static constexpr Life life = Life::process;
    static Ref<DialogUtil> instance() { return Runtime::current().service<DialogUtil>(); }

    // Notices and questions. A confirmation is the same as its dialog, above all other dialogs.

    void oneButtonDialog(std::string_view title, std::string_view message, const Value& inserts,
        std::string_view button, Callback<> onDone = {}, const DialogOptions& options = {});
    void oneButtonConfirmation(std::string_view title, std::string_view message, const Value& inserts,
        std::string_view button, Callback<> onDone = {}, const DialogOptions& options = {});
    /// With an empty `cancel` only `accept` is left, and a cross in the corner cancels.
    void twoButtonDialog(std::string_view title, std::string_view message, const Value& inserts,
        std::string_view accept, std::string_view cancel, Callback<> onAccept = {}, Callback<> onCancel = {},
        const DialogOptions& options = {});
    void twoButtonConfirmation(std::string_view title, std::string_view message, const Value& inserts,
        std::string_view accept, std::string_view cancel, Callback<> onAccept = {}, Callback<> onCancel = {},
        const DialogOptions& options = {});
    void decisionDialog(std::string_view title, std::string_view message, const Value& inserts, std::string_view accept,
        std::string_view cancel, Callback<> onAccept = {}, Callback<> onCancel = {},
        const DecisionOptions& options = {});
    /// Asks the player to wait. The result takes it away, also before it has appeared.
    [[nodiscard]] Callback<> loadingConfirmation(
        std::string_view message, const Value& inserts, Callback<> onCancelled);

    // FatalDialogs.cpp: what has gone wrong

    /// One that is only looked at, from the cheat screen, shows beside any other and restarts nothing.
    enum class Purpose { real, cheatScreenOverride };
    /// The one for a fault that players and support staff know by its code, such as "BACKEND_SAVE_ERROR".
    virtual void errorDialog(std::string_view errorCode, Purpose purpose = Purpose::real);
    /// The state could not be saved: reload, as `kind` says, or try again. With a source, analytics hear of it.
    virtual void fatalSaveErrorDialog(std::string_view title, std::string_view message,
        ErrorKind kind = ErrorKind::fullRestart, std::string_view analyticSource = {},
        std::string_view analyticMessageOverride = {});
    /// Leads to the store, and ends the game.
    virtual void newVersionDialog();
    virtual void maintenanceDialog();
    /// The game has to start again. The message is a text of the backend's, or the id of one.
    virtual void serverErrorDialog(std::string_view message);

    /// A dialog whose buttons lead to a new start, or out of the game. It is the only one of its kind: what fails while
    /// it shows opens no other.
    bool isFatalDialogShowing() const { return _isFatalDialogShowing; }
    /// For a restart, which takes the dialog away with its layer.
    void forgetFatalDialog();
    /// The game came back from the background, which set the loop going: under a fatal dialog it stands still.
    void onGameResumed();

    // What the player lacks. Each leads to the corner store; who never bought the starter pack is offered that first.

    void notEnoughZizazuvi(double requiredAmount, bool showStarterPack = true);
    void notEnoughGuano(bool showStarterPack = true);
    void notEnoughCoins(double requiredAmount);
    /// Calls once, also when there is nothing to offer.
    void showStarterPackPopup(Callback<void(bool isBought)> onClosed);

    // Rewards

    /// Whether a reward of this type, meant for its own store, finds no room there.
    static bool needGiftBoxOverflowDialog(bool sendToGiftBox, std::string_view type, int quantity);
    /// Tells that a reward went to the gift box, since this was full: "storage", "stash", "decoration", "slacker" or
    /// "worker". Leads to that building's upgrade. Other types show nothing.
    virtual void showGiftBoxOverflowDialog(std::string_view type);

    /// Whether what is on screen lets a chest open over it: the farm, the grow room, the store, the gift box, or a
    /// dialog about chests.
    virtual bool canShowChest() { return false; }
    struct OpenedChest {
        Ref<GachaChestData> chest;
        Ref<ConsolidatedAwards> awards; ///< Granted already.
        std::string productKey;         ///< "" for one that was not bought.
        Callback<void(std::string_view productKey)> buyAgain;
        Ref<Hold> levelUpBlock; ///< The dialogs keep it until the player has seen all rewards.
    };
    /// Shows them one by one and then together; with that dialog it lifts the block on level-ups. Tells once whether
    /// the dialog is there.
    virtual void gachaChestAwardDialog(const OpenedChest& /*opened*/, Callback<void(bool isShown)> /*onReady*/)
    {
        notBuilt();
    }

    /// The rental is over; what its jobs paid.
    virtual void vehicleExpiryDialog(const Ref<VehicleData>& /*vehicle*/, int /*coins*/, int /*experience*/)
    {
        notBuilt();
    }

protected:
    /// Every notice and question comes through here. Gives what takes the dialog away.
    virtual Callback<> open(
        std::string_view layer, const std::string& layout, DialogBase::Setup setup, const DialogOptions& options);

private:
    /// `starterPackSource` is for analytics; without one, the pack is not offered.
    void openStore(std::string_view element, std::string_view starterPackSource);

    void showFatalError(const ErrorInfo& error, const std::string& title, const std::string& message, Purpose purpose);
    /// Above everything. Once it has come in, the game stands still.
    void showAndHoldGame(const Ref<DialogBase>& dialog);
    void holdGame();
    void releaseGame();
    void restart(ErrorKind kind);
    void reconnect();
    void leaveForNewVersion();

    bool _isFatalDialogShowing = false;
    bool _isGameHeld = false;
    Ref<Hold> _heldSaves;
};

} // namespace zezuvuro
