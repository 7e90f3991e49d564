#include "zezuvuro/ui/dialog/gachaChest/GachaChestSummaryDialog.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/ScrollingGridContainer.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/store/ChestOpener.h"
#include "zezuvuro/core/store/PurchasableItemManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/rewards/ConsolidatedAwards.h"
#include "zezuvuro/data/serialization/rewards/GachaChestInfo.h"
#include "zezuvuro/data/static/GachaChestData.h"
#include "zezuvuro/ui/dialog/gachaChest/chestPrice.h"
#include "zezuvuro/ui/dialog/gachaChest/ChestPrize.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/hud/element/CollectionButton.h"
#include "zezuvuro/ui/hud/Hud.h"
#include "zezuvuro/ui/widget/figures/PuppetIcons.h"
#include "zezuvuro/ui/widget/timers/WaitingOverlay.h"

namespace zezuvuro {

namespace {

constexpr double secondsBeforeBuyingAgain = 0.8;

} // namespace

void GachaChestSummaryDialog::open(PopupDialogs::OpenedChest opened, Callback<> onOpened)
{
    guard([&] {
        openScreen<GachaChestSummaryDialog>("gachaChestSummaryDialog", ScreenManager::SCREEN_LAYER_DIALOG,
            [opened](GachaChestSummaryDialog& dialog) { dialog.setup(opened); },
            {.onFailed = unowned([opened]() mutable { finishOpening(opened); })});
    });
    onOpened.callOnce();
}

void GachaChestSummaryDialog::finishOpening(PopupDialogs::OpenedChest& opened)
{
    const Ref<Hold> levelUpBlock = std::exchange(opened, {}).levelUpBlock;
    const Ref<Hud> hud = Hud::current();
    if (!levelUpBlock || !hud || !CoreEngine::isPlaying())
        return;
    hud->collectionButton()->updateNotifications();
    ChestOpener::instance()->showInventoryFullDialog();
    levelUpBlock->dispose();
}

void GachaChestSummaryDialog::setupFromLayout(const Value& itemDescriptor)
{
    _cellsPerRow = LayoutUtil::getIntValue(itemDescriptor, "cellsPerRow", _cellsPerRow);
    _cellSpacing = LayoutUtil::getNumberValue(itemDescriptor, "cellSpacing");
    Dialog::setupFromLayout(itemDescriptor);
}

void GachaChestSummaryDialog::init()
{
    Dialog::init();
    _waitingOverlay = requireLayoutItem<WaitingOverlay>("waitingOverlay");
    _collectButton = onTap("collectButton", method<&GachaChestSummaryDialog::onCloseClick>(this));
    onBackKey(method<&GachaChestSummaryDialog::onCloseClick>(this));
    nameForTutorials("gachaChestSummaryDialog", this);
}

void GachaChestSummaryDialog::setup(const PopupDialogs::OpenedChest& opened)
{
    _opened = opened;
    requireLayoutItem<TextField>("title")->setTextString(opened.chest->translatedName());
    requireLayoutItem<GachaChestIcon>("gachaChestIcon")->setGachaChestData(*opened.chest, "OPENED");
    showAwards(opened.awards->getAwards());
    offerToBuyAgain();
}

void GachaChestSummaryDialog::showAwards(const std::vector<Ref<AwardData>>& awards)
{
    const auto list = requireLayoutItem<ScrollingGridContainer>("background.rewardContainer");
    const int count = static_cast<int>(awards.size());
    int rows = 0;
    for (int first = 0; first < count; first += _cellsPerRow, ++rows) {
        const int inRow = std::min(_cellsPerRow, count - first);
        const auto row = make<SpriteBase>();
        for (int i = 0; i < inRow; ++i) {
            const auto cell = buildLayout<ChestPrize>("gachaChestSummaryAwardItem");
            cell->setup(awards[first + i]);
            row->addChild(cell)->setX(((_cellsPerRow - inRow) / 2.0 + i) * _cellSpacing);
        }
        list->addChild(row);
    }

    const Ref<DisplayObject> background = getLayoutItem("background");
    const double spareHeight = std::max(0.0, list->height() - std::max(rows, 1) * list->rowHeight());
    background->setHeight(background->height() - spareHeight);
    refreshLayout();
    list->invalidate();
}

void GachaChestSummaryDialog::offerToBuyAgain()
{
    const Ref<PurchasableItemData> product =
        PurchasableItemManager::instance()->getItemByProductKey(_opened.productKey);
    if (!product || CoreEngine::playerInfo()->gachaChest()->isFreeGachaChest(product))
        return;
    if (product->clientData->category == "promoPack") {
        if (PurchasableItemManager::instance()->isPurchasePending(_opened.productKey))
            PurchasableItemManager::instance()->trackVerifiedPurchase(product);
        return;
    }

    const auto buttons = requireLayoutItem<SpriteBase>("buyAgainButton");
    onTap(*showPrice(*buttons, *product), method<&GachaChestSummaryDialog::onBuyAgainClick>(this));
    buttons->setTouchable(false); // The last taps on the chest may still come.
    delayCall(secondsBeforeBuyingAgain, {this, [buttons = own(buttons)] { buttons->setTouchable(true); }});
    const Ref<DisplayObject> placeBeside = getLayoutItem("collectBesideBuyAgain");
    _collectButton->setX(placeBeside->x());
    _collectButton->setWidth(placeBeside->width());
}

void GachaChestSummaryDialog::onBuyAgainClick()
{
    ChestOpener::instance()->listen(ChestOpener::STARTED, method<&GachaChestSummaryDialog::onClaimStarted>(this));
    const PopupDialogs::OpenedChest opened = _opened; // The purchase may close this dialog.
    opened.buyAgain(opened.productKey);
}

void GachaChestSummaryDialog::onClaimStarted()
{
    _waitingOverlay->show();
    ChestOpener::instance()->listen(ChestOpener::COMPLETE, method<&GachaChestSummaryDialog::onClaimComplete>(this));
}

void GachaChestSummaryDialog::onClaimComplete(Event& event)
{
    if (truthy(event.data()["success"]))
        onCloseClick();
    else
        _waitingOverlay->hide();
}

void GachaChestSummaryDialog::onCloseClick()
{
    answer({this, [this] { finishOpening(_opened); }});
}

void GachaChestSummaryDialog::onDispose()
{
    Dialog::onDispose();
    finishOpening(_opened);
}

} // namespace zezuvuro
