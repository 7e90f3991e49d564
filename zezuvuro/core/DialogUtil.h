#pragma once

#include "corvex/ui/dialog/DialogBase.h"
#include "zezuvuro/core/NotBuilt.h"
#include "zezuvuro/core/SaveManager.h"

#include <string_view>

namespace zezuvuro {

using namespace corvex;

class ConsolidatedAwards;
struct ErrorInfo;
struct GachaChestData;
struct VehicleData;

/// The dialogs that any part of the game may open. Titles, messages and buttons are ids of texts; `inserts` is a record
/// of what goes into the message.
class DialogUtil : public Object {
public:
    static constexpr Life life = Life::process;
    static Ref<DialogUtil> instance() { return Runtime::current().service<DialogUtil>(); }

    virtual void oneButtonDialog(std::string_view title, std::string_view message, const Value& inserts,
        std::string_view button, Callback<> onDone = {});
    /// The same above all other dialogs.
    virtual void oneButtonConfirmation(std::string_view title, std::string_view message, const Value& inserts,
        std::string_view button, Callback<> onDone = {});
    /// A question above all other dialogs.
    virtual void decisionDialog(std::string_view title, std::string_view message, const Value& inserts,
        std::string_view accept, std::string_view cancel, Callback<> onAccept = {}, Callback<> onCancel = {});

    /// The one for a fault that players and support staff know by its code, such as "BACKEND_SAVE_ERROR".
    virtual void errorDialog(std::string_view errorCode);
    /// The state could not be saved: reload or try again. `source` names the class that gave up.
    virtual void fatalSaveErrorDialog(std::string_view title, std::string_view message, std::string_view source);
    virtual void newVersionDialog();
    virtual void maintenanceDialog();
    /// The game has to start again. The message is a text of the backend's, or the id of one.
    virtual void serverErrorDialog(std::string_view message);

    /// Tells that a reward went to the gift box, since this was full: "storage", "stash", "decoration", "slacker" or
    /// "worker". Others show nothing.
    virtual void showGiftBoxOverflowDialog(std::string_view store);

    /// Whether what is on screen lets a chest open over it: the farm, the grow room, the store, the gift box, or a
    /// dialog about chests.
    virtual bool canShowChest() { return false; }
    struct OpenedChest {
        Ref<GachaChestData> chest;
        Ref<ConsolidatedAwards> awards; ///< Granted already.
        std::string productKey;         ///< "" for one that was not bought.
        Callback<void(std::string_view productKey)> buyAgain;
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

    /// A dialog whose buttons lead to a new start, or out of the game. It is the only one of its kind: what fails while
    /// it shows opens no other.
    bool isFatalDialogShowing() const { return _isFatalDialogShowing; }
    /// For a restart, which takes the dialog away with its layer.
    void forgetFatalDialog();
    /// The game came back from the background, which set the loop going: under a fatal dialog it stands still.
    void onGameResumed();

private:
    void open(std::string_view layer, const std::string& layout, DialogBase::Setup setup);
    void showFatalDialog(const ErrorInfo& error, const std::string& title, const std::string& message);
    void showFatalDialog(std::string_view layer, const std::string& layout, DialogBase::Setup setup);
    void holdGame();
    void leaveFatalDialog();
    void restart(bool isFull);

    bool _isFatalDialogShowing = false;
    WeakRef<DialogBase> _fatalDialog; // That holds the game.
    SaveManager::Block _heldSaves;
};

} // namespace zezuvuro
