#include "zezuvuro/ui/dialog/speedBuy/SpeedUpOffer.h"

#include "zezuvuro/core/ads/AltRevUtils.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/rules/tryPay.h"
#include "zezuvuro/ui/dialog/speedBuy/SpeedBuyDialog.h"

namespace zezuvuro {

void SpeedUpOffer::open(SpeedUp terms, Listeners listeners)
{
    const char* layout = terms.video.isOffered ? "speedBuyAdDialog" : "speedBuyDialog";
    make<SpeedUpOffer>(std::move(terms), std::move(listeners))->show(layout, ScreenManager::SCREEN_LAYER_DIALOG);
}

void SpeedUpOffer::openBuilder(Listeners listeners)
{
    if (!CoreEngine::playerInfo()->upgradeInfo()->hasCurrentUpgrade())
        return listeners.onClosed();
    SpeedUp terms = SpeedUp::ofRunningUpgrade();
    terms.title = "DIALOG_UPGRADE_SPEED_UP_PREVIOUS_TITLE";
    terms.content = "DIALOG_UPGRADE_SPEED_UP_PREVIOUS_CONTENT";
    terms.button = "UPGRADE_DIALOG_UPGRADE";
    const std::string_view layout = AltRevUtils::getSpeedBuyDialogId(terms.upgrade);
    make<SpeedUpOffer>(std::move(terms), std::move(listeners))->show(layout, SCREEN_LAYER_CONFIRMATION);
}

SpeedUpOffer::SpeedUpOffer(SpeedUp terms, Listeners listeners)
    : _terms(std::move(terms)), _listeners(std::move(listeners))
{
}

void SpeedUpOffer::show(std::string_view layout, std::string_view layer)
{
    if (secondsLeft() <= 0)
        return onClosed();
    _terms.countdown->listen(Countdown::COUNTDOWN_FINISHED, method<&SpeedUpOffer::onWaitEnded>(this));
    _screen = openScreen<SpeedBuyDialog>(std::string(layout), layer,
        [self = Ref(this)](SpeedBuyDialog& dialog) { self->fill(dialog); },
        {.onFailed = method<&SpeedUpOffer::onClosed>(this)});
}

/// From here on the dialog's callbacks keep the offer alive, and those of a running video.
void SpeedUpOffer::fill(SpeedBuyDialog& dialog)
{
    _dialog = &dialog;
    dialog.setupSpeedBuy({.title = _terms.title,
        .content = _terms.content,
        .button = _terms.button,
        .cost = _terms.price(),
        .onAccept = method<&SpeedUpOffer::onAccept>(this)});
    dialog.setupTimer(
        {.onUpdate = method<&SpeedUpOffer::followWait>(this), .onClosed = method<&SpeedUpOffer::onClosed>(this)});
    dialog.setupAdWatchButton({.placement = _terms.video.placement,
        .secondsSaved = _terms.secondsPerVideo(),
        .onWatched = method<&SpeedUpOffer::onVideoWatched>(this)});
    dialog.showTimeLeft(secondsLeft());
}

double SpeedUpOffer::secondsLeft() const
{
    return _hasEnded ? 0 : _terms.secondsLeft();
}

void SpeedUpOffer::followWait()
{
    if (const Ref<SpeedBuyDialog> dialog = showPrice())
        dialog->showTimeLeft(secondsLeft());
}

Ref<SpeedBuyDialog> SpeedUpOffer::showPrice()
{
    const Ref<SpeedBuyDialog> dialog = _dialog.lock();
    if (!dialog || !dialog->isOpen())
        return nullptr;
    if (secondsLeft() <= 0 && !dialog->isEffectPlaying()) {
        dialog->dismiss();
        return nullptr;
    }
    dialog->updateBuyCost(_hasEnded ? 0 : _terms.price());
    return dialog;
}

void SpeedUpOffer::onWaitEnded()
{
    _hasEnded = true;
    if (!_dialog)
        _screen.dismiss(); // There is nothing left to offer.
    followWait();          // A dialog that is covered gets no ticks.
}

void SpeedUpOffer::onVideoWatched()
{
    if (!_hasEnded)
        _terms.cutByVideo();
    showPrice();
}

void SpeedUpOffer::onAccept()
{
    if (secondsLeft() <= 0)
        return;
    const int price = _terms.price(); // It only falls while the dialog is open.
    if (!checkFunds(Price::zizazuvi(price)))
        return _listeners.onTooExpensive();
    _terms.buy(price);
    _listeners.onBought();
}

/// At the game's end the dialog closes, too, and then nobody needs the answer.
void SpeedUpOffer::onClosed()
{
    const auto listener = std::exchange(_listeners.onClosed, {});
    if (CoreEngine::playerInfo())
        listener();
}

} // namespace zezuvuro
