#pragma once

#include "zezuvuro/data/static/InputResourceData.h"
#include "zezuvuro/ui/dialog/DialogRows.h"
#include "zezuvuro/ui/dialog/GenericDialog.h"

namespace corvex {
class TextButtonBase;
}

namespace zezuvuro {

class CellInset;
class PriceButton;
class SpeedUpEffect;

/// Shows a price for finishing or getting something at once, and reports the player's choice. It decides nothing about
/// money: the accept callback checks the balance and charges. SpeedUpOffer and MissingItemsOffer do that for most uses.
///
/// Layouts: "speedBuyDialog", "speedBuyAdDialog", "speedBuyTextDialog", "populationPurchaseDialog" and
/// "vehicleRentalPriceDialog". Each needs a "btnNo", or the back key would buy.
/// Items: "title", "content", "timerPill" with "timerText", "itemContainer" (a CellInset), "coinsRequired" with
/// "coinsAmountText", "speedBuyButton", "sparkles" (a SpeedUpEffect), and optionally "adWatchButton".
class SpeedBuyDialog : public GenericDialog {
public:
    struct Offer {
        // Ids of texts, or finished texts.
        std::string title;
        std::string content;
        std::string button = "SPEEDBUY_DIALOG_BUY_NOW";

        std::string currency = "zizazuvi"; ///< Or "coins", or "guano".
        int cost = 0;
        /// Items of which the player has too few get a cell. Currencies among them are passed over.
        std::vector<InputResourceData> itemsRequired = {};
        int missingCoins = 0;

        // Both run before the dialog closes.
        Callback<> onAccept = {};
        Callback<> onCancel = {};
    };
    /// These open above all other dialogs.
    static ScreenHandle open(Offer offer);
    static ScreenHandle openPopulationPurchase(Offer offer);
    static ScreenHandle openVehicleRental(Offer offer);

    /// For a price that follows a running wait.
    struct Timer {
        /// Called in every tick, except from the end of a video until its effect is at its height.
        Callback<> onUpdate;
        /// Called when the dialog is taken off its layer, for whatever reason.
        Callback<> onClosed = {};
    };
    struct Video {
        std::string placement;
        int secondsSaved = 0;
        /// Called even if the dialog has gone during the video.
        Callback<> onWatched;
    };

    void init() override;
    virtual void setupSpeedBuy(Offer offer);
    void setupTimer(Timer timer);
    /// Does nothing in a layout without the video button.
    void setupAdWatchButton(Video video);

    void updateBuyCost(int cost);
    virtual void showTimeLeft(double seconds);
    /// After a video. The dialog should stay open until the effect is over.
    bool isEffectPlaying() const;

    void onUpdateAfterChildren(double millis) override;
    void onPopped() override;

protected:
    void onDispose() override;
    void onClick(Event& event) override;
    void checkResize() override { _rows.fit(); }

    /// Finds what lies on the paper. A subclass with other contents replaces it, together with the two below.
    virtual void bindPaper();
    virtual void showOffer(const Offer& offer);
    virtual Ref<TextField> timerText() const;

private:
    void displayItems(const std::vector<InputResourceData>& itemsRequired);
    void displayCoins(int missingCoins);

    void updateAdWatchButton();
    void playVideo();
    void onVideoEnded(bool wasWatched);

    DialogRows _rows;
    Ref<PriceButton> _buyButton;
    Ref<TextButtonBase> _adWatchButton; // Null in layouts without one.
    Ref<SpeedUpEffect> _effect;

    std::string _currency;
    Timer _timer;
    Video _video;
    bool _isVideoRunning = false;
};

} // namespace zezuvuro
