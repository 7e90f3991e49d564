#include "zezuvuro/ui/dialog/speedBuy/SpeedBuyDialog.h"

#include "corvex/ui/widget/TextField.h"
#include "corvex/utils/NumberUtils.h"
#include "corvex/utils/TimeUtils.h"
#include "zezuvuro/core/ads/VideoAdManager.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/ui/dialog/speedBuy/SpeedUpEffect.h"
#include "zezuvuro/ui/dialog/upgrade/MaterialListItem.h"
#include "zezuvuro/ui/widget/buttons/PriceButton.h"
#include "zezuvuro/ui/widget/CellInset.h"
#include "zezuvuro/ui/widget/MarkedText.h"

namespace zezuvuro {

namespace {

ScreenHandle openAboveDialogs(const std::string& layout, SpeedBuyDialog::Offer offer)
{
    return openScreen<SpeedBuyDialog>(layout, SCREEN_LAYER_CONFIRMATION,
        [offer = std::move(offer)](SpeedBuyDialog& dialog) { dialog.setupSpeedBuy(offer); });
}

} // namespace

ScreenHandle SpeedBuyDialog::open(Offer offer)
{
    return openAboveDialogs("speedBuyTextDialog", std::move(offer));
}

ScreenHandle SpeedBuyDialog::openPopulationPurchase(Offer offer)
{
    return openAboveDialogs("populationPurchaseDialog", std::move(offer));
}

ScreenHandle SpeedBuyDialog::openVehicleRental(Offer offer)
{
    return openAboveDialogs("vehicleRentalPriceDialog", std::move(offer));
}

void SpeedBuyDialog::init()
{
    _btnYes = _buyButton = requireLayoutItem<PriceButton>("speedBuyButton");
    _effect = requireLayoutItem<SpeedUpEffect>("sparkles");
    if (getLayoutItem("adWatchButton")) {
        _adWatchButton = onTap<TextButtonBase>("adWatchButton", method<&SpeedBuyDialog::playVideo>(this));
        _adWatchButton->setVisible(false);
    }
    bindPaper();
    GenericDialog::init();
}

void SpeedBuyDialog::bindPaper()
{
    _rows = DialogRows(*this, {"content", "timerPill", "itemContainer", "coinsRequired"});
    for (const char* row : {"timerPill", "itemContainer", "coinsRequired"})
        getLayoutItem(row)->setVisible(false);
}

void SpeedBuyDialog::onDispose()
{
    _timer = {};
    _video = {};
    GenericDialog::onDispose();
}

void SpeedBuyDialog::onPopped()
{
    GenericDialog::onPopped();
    _timer.onClosed.callOnce();
}

// The offer

void SpeedBuyDialog::setupSpeedBuy(Offer offer)
{
    showOffer(offer);
    setup({.titleStringId = offer.title,
        .contentStringId = offer.content,
        .btnYesStringId = offer.button,
        .yesCallback = offer.onAccept,
        .noCallback = offer.onCancel});
    _currency = offer.currency;
    updateBuyCost(offer.cost);
}

void SpeedBuyDialog::showOffer(const Offer& offer)
{
    displayItems(offer.itemsRequired);
    displayCoins(offer.missingCoins);
}

void SpeedBuyDialog::displayItems(const std::vector<InputResourceData>& itemsRequired)
{
    const auto inset = requireLayoutItem<CellInset>("itemContainer");
    Ref<MaterialListItem> cell;
    for (const InputResourceData& required : itemsRequired) {
        const Ref<ItemData> item = ItemData::getItemData(required.item);
        if (!item || CoreEngine::playerInfo()->hasInputResource(required))
            continue;
        cell = inset->addCell<MaterialListItem>("materialListItem");
        cell->setItemInfo(*item, toInt32(required.quantity), MaterialListItem::Amount::missing);
    }
    inset->arrange();
    if (inset->cellCount() == 1)
        cell->setIndividual();
}

void SpeedBuyDialog::displayCoins(int missingCoins)
{
    getLayoutItem("coinsRequired")->setVisible(missingCoins > 0);
    requireLayoutItem<MarkedText>("coinsRequired.coinsAmountText")->setText(NumberUtils::formatNumber(missingCoins));
}

void SpeedBuyDialog::updateBuyCost(int cost)
{
    _buyButton->setPrice(cost, _currency);
}

void SpeedBuyDialog::onClick(Event& event)
{
    if (!_isVideoRunning && !isEffectPlaying())
        GenericDialog::onClick(event);
}

// The clock

void SpeedBuyDialog::setupTimer(Timer timer)
{
    _timer = std::move(timer);
    if (const Ref<DisplayObject> pill = getLayoutItem("timerPill"))
        pill->setVisible(true);
    checkResize();
}

Ref<TextField> SpeedBuyDialog::timerText() const
{
    return requireLayoutItem<TextField>("timerPill.timerText");
}

void SpeedBuyDialog::showTimeLeft(double seconds)
{
    timerText()->setText(TimeUtils::countdownText(seconds));
}

void SpeedBuyDialog::onUpdateAfterChildren(double millis)
{
    GenericDialog::onUpdateAfterChildren(millis);
    if (_timer.onUpdate && isOpen() && !_effect->holdsClock())
        _timer.onUpdate();
}

// The video

void SpeedBuyDialog::setupAdWatchButton(Video video)
{
    if (!_adWatchButton)
        return;
    _video = std::move(video);
    _adWatchButton->setVisible(true);
    _adWatchButton->setTextId(
        "AD_WATCH_SPEED_UP_BUTTON", Value::record({{"time", TimeUtils::durationText(_video.secondsSaved)}}));
    VideoAdManager::instance()->listen(
        VideoAdManager::AD_AVAILABLE, method<&SpeedBuyDialog::updateAdWatchButton>(this));
    updateAdWatchButton();
}

void SpeedBuyDialog::updateAdWatchButton()
{
    _adWatchButton->setEnabled(!_isVideoRunning && VideoAdManager::instance()->isAdAvailable(_video.placement));
}

void SpeedBuyDialog::playVideo()
{
    if (_isVideoRunning)
        return;
    _isVideoRunning = true;
    updateAdWatchButton();
    const WeakCallback<void(bool)> tellDialog = method<&SpeedBuyDialog::onVideoEnded>(this);
    const auto onWatched = [reward = _video.onWatched, tellDialog] {
        reward();
        tellDialog(true);
    };
    VideoAdManager::instance()->playAd(
        unowned(onWatched), unowned([tellDialog] { tellDialog(false); }), _video.placement);
}

void SpeedBuyDialog::onVideoEnded(bool wasWatched)
{
    _isVideoRunning = false;
    updateAdWatchButton();
    if (wasWatched && isOpen())
        _effect->play(timerText());
}

bool SpeedBuyDialog::isEffectPlaying() const
{
    return _effect->isPlaying();
}

} // namespace zezuvuro
