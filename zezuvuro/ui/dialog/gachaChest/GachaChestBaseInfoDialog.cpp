#include "zezuvuro/ui/dialog/gachaChest/GachaChestBaseInfoDialog.h"

#include "corvex/ui/widget/GridLayoutSprite.h"
#include "zezuvuro/core/backend/Backend.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/store/ChestOpener.h"
#include "zezuvuro/data/static/GachaChestData.h"
#include "zezuvuro/ui/dialog/gachaChest/GachaChestItemData.h"
#include "zezuvuro/ui/dialog/gachaChest/GachaChestTeaserItem.h"
#include "zezuvuro/ui/dialog/rewards/OddsListDialog.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/widget/figures/PuppetIcons.h"
#include "zezuvuro/ui/widget/timers/WaitingOverlay.h"

namespace zezuvuro {

void GachaChestBaseInfoDialog::open(std::string_view chestId)
{
    openScreen<GachaChestBaseInfoDialog>("gachaChestBaseInfoDialog", SCREEN_LAYER_CONFIRMATION,
        [id = std::string(chestId)](GachaChestBaseInfoDialog& dialog) { dialog.setupBase(id); });
}

void GachaChestBaseInfoDialog::init()
{
    Dialog::init();
    _waitingOverlay = requireLayoutItem<WaitingOverlay>("waitingOverlay");
    onTap("oddsButton", method<&GachaChestBaseInfoDialog::onOddsButtonPressed>(this));
    onBackKey(method<&GachaChestBaseInfoDialog::onCloseClick>(this));
}

void GachaChestBaseInfoDialog::setupBase(std::string_view chestId)
{
    _chest = GachaChestData::getGachaChestData(chestId);
    if (!_chest)
        return markForRemoval();
    requireLayoutItem<GachaChestIcon>("gachaChestIcon")->setGachaChestData(*_chest, "CLOSED");
    requireLayoutItem<TextField>("titleText")->setTextString(_chest->translatedName());
    requireLayoutItem<TextField>("descriptionText")->setTextString(_chest->translatedDescription());
    requireLayoutItem<SpriteBase>("morePrizesContainer")->setVisible(_chest->showMoreItems);

    ChestOpener::instance()->listen(ChestOpener::STARTED, method<&GachaChestBaseInfoDialog::onClaimStarted>(this));
    GachaChestData::getGachaChestSummary(chestId,
        method<&GachaChestBaseInfoDialog::onGetGachaChestSummarySuccess>(this),
        method<&GachaChestBaseInfoDialog::onGetGachaChestSummaryFailure>(this));
    _waitingOverlay->show();
}

void GachaChestBaseInfoDialog::onGetGachaChestSummarySuccess(const Response& response)
{
    if (_isMarkedForRemoval || isDisposed())
        return;
    enableButtons();
    _waitingOverlay->hide();
    const Value summaries = response.params().isRecord() ? response.params()["gachaChestSummaries"] : Value();
    if (summaries.isRecord() && summaries[_chest->key()].isRecord())
        showTeasers(summaries[_chest->key()]);
    else
        markForRemoval();
}

void GachaChestBaseInfoDialog::onGetGachaChestSummaryFailure()
{
    if (isDisposed())
        return;
    _waitingOverlay->hide();
    markForRemoval();
}

void GachaChestBaseInfoDialog::showTeasers(const Value& summary)
{
    const GachaChestItemData::ByType items = GachaChestItemData::fromSummary(*_chest, summary);
    const auto grid = requireLayoutItem<GridLayoutSprite>("guarnateeContainer");
    for (const auto& category : GachaChestTeaserCategoryData::getSortedCategoryTypes()) {
        const auto item = items.find(category->type);
        if (item == items.end() || item->second.headerLocId.empty() || grid->numChildren() >= grid->maxItemsPerRow())
            continue;
        const auto teaser = buildLayout<GachaChestTeaserItem>(category->layout);
        teaser->setup(item->second, *category);
        grid->addChild(teaser);
    }
    grid->invalidate();
}

void GachaChestBaseInfoDialog::markForRemoval()
{
    if (!std::exchange(_isMarkedForRemoval, true))
        DialogUtil::instance()->errorDialog("GACHA_SUMMARY_EMPTY_ERROR");
}

void GachaChestBaseInfoDialog::onInComplete()
{
    Dialog::onInComplete();
    if (_isMarkedForRemoval)
        dismiss();
}

void GachaChestBaseInfoDialog::onCloseClick()
{
    _isMarkedForRemoval = true;
    Dialog::onCloseClick();
}

void GachaChestBaseInfoDialog::onOddsButtonPressed()
{
    if (_chest)
        OddsListDialog::open(OddsListDialog::TYPE_GACHA_CHEST, _chest->chestId(), layerName());
}

void GachaChestBaseInfoDialog::onClaimStarted()
{
    _waitingOverlay->show();
    ChestOpener::instance()->listen(ChestOpener::COMPLETE, method<&GachaChestBaseInfoDialog::onClaimComplete>(this));
}

void GachaChestBaseInfoDialog::onClaimComplete(Event& event)
{
    if (truthy(event.data()["success"]))
        onCloseClick();
    else
        _waitingOverlay->hide();
}

} // namespace zezuvuro
