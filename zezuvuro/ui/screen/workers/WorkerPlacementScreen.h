#pragma once

#include "zezuvuro/ui/dialog/DialogRows.h"
#include "zezuvuro/ui/flow/NextTouch.h"
#include "zezuvuro/ui/screen/workers/WorkerScreen.h"
#include "zezuvuro/ui/widget/Motion.h"

namespace zezuvuro {

class PriceButton;
class WorkerInfo;
class WorkerProfile;

/// Asks what becomes of a worker: into their building, onto the map as a slacker, into storage, or away for good. A
/// choice that is closed is grey, and a tap on it says why. The rules are in WorkerPlacement.h.
///
/// Layout "workerPlacementScreen". Items: "profile", "supplyMeter"; the rows "contraptionButton", "slackerButton" and
/// "storageButton"; "bootButton", away from the buttons of the screens that lead here; "speedBuyPopulationButton",
/// "unavailableSpeechBubble".
class WorkerPlacementScreen : public WorkerScreen {
public:
    struct Request {
        Ref<WorkerInfo> worker;
        Ref<SpriteBase> opener = {}; ///< The worker's tile.
        Callback<> onBackedOut = {}; ///< The player has closed the screen without a choice.
    };
    /// Opens nothing for a worker who is not in the player's list.
    static void open(Request request);

    void init() override;
    void onStartIn(const Ref<Container>& newParent) override;
    void onUpdateAfterChildren(double millis) override;

private:
    void setup(Request request);
    void showChoices();
    void showContraptionChoice();
    void showSlackerChoice();
    void onCloseClick() override;
    void onDispose() override;

    void onContraptionClick();
    void assign();
    void onSlackerClick();
    void onStorageClick();
    void store();
    void onBootClick();
    void explain(const DisplayObject& button, std::string_view textId);

    void onPopulationBought();
    void onSlackerReady();

    Ref<WorkerInfo> _workerInfo;
    Callback<> _onBackedOut;

    DialogRows _rows;
    Ref<WorkerProfile> _profile;
    Ref<ButtonBase> _contraptionButton;
    Ref<ButtonBase> _slackerButton;
    Ref<ButtonBase> _storageButton;
    Ref<PriceButton> _speedBuyPopulationButton;
    NextTouch _nextTouch;
    Motion _slackerPop;
};

} // namespace zezuvuro
