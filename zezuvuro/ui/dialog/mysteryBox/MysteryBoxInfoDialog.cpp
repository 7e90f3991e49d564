#include "zezuvuro/ui/dialog/mysteryBox/MysteryBoxInfoDialog.h"

#include "corvex/ui/widget/ScrollingGridContainer.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/data/static/cycleSeconds.h"
#include "zezuvuro/data/static/MysteryBoxData.h"
#include "zezuvuro/data/static/WorkerData.h"
#include "zezuvuro/ui/dialog/DialogRows.h"
#include "zezuvuro/ui/dialog/rewards/OddsListDialog.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/widget/AwardDisplay.h"
#include "zezuvuro/ui/widget/figures/WorkerIcon.h"
#include "zezuvuro/ui/widget/timers/AwardProgressTimer.h"

namespace zezuvuro {

void MysteryBoxInfoDialog::open(std::string_view boxId)
{
    const Ref<MysteryBoxRewardPoolData> pool = choosePool(boxId);
    if (!pool)
        return DialogUtil::instance()->oneButtonConfirmation({.title = "DIALOG_FATAL_ERROR_TITLE",
            .message = "DIALOG_NO_MYSTERY_BOX_REWARD_CONTENT",
            .button = "Close"});
    openScreen<MysteryBoxInfoDialog>("mysteryBoxInfoDialog", SCREEN_LAYER_CONFIRMATION,
        [id = std::string(boxId), pool](MysteryBoxInfoDialog& dialog) { dialog.setup(id, pool); });
}

Ref<MysteryBoxRewardPoolData> MysteryBoxInfoDialog::choosePool(std::string_view boxId)
{
    const Ref<MysteryBoxPoolData> data = MysteryBoxPoolData::getPoolDataById(boxId);
    if (!data)
        return nullptr;
    const auto box = make<MysteryBoxPool>(data);
    const int minLevel = box->getMinLevelForId(boxId);
    if (CoreEngine::playerInfo()->level() >= minLevel)
        return MysteryBoxRewardPoolData::getPoolDataById(box->getRandomEntryId());
    const std::vector<PoolEntry> entries = box->getAllEntriesWithMiniumLevel(minLevel);
    return entries.empty() ? nullptr : MysteryBoxRewardPoolData::getPoolDataById(entries.front().id);
}

void MysteryBoxInfoDialog::setup(const std::string& boxId, const Ref<MysteryBoxRewardPoolData>& pool)
{
    _boxId = boxId;
    onTap("oddsButton", method<&MysteryBoxInfoDialog::onOddsButtonPressed>(this));
    onBackKey(method<&MysteryBoxInfoDialog::onCloseClick>(this));
    requireLayoutItem<TextField>("title")->setTextString(MysteryBoxPoolData::getPoolDataById(boxId)->title());
    const DialogRows rows(*this, {"jackpot", "prizeListContainer"});
    showJackpotItem(*pool);
    showPrizeList(pool);
    rows.fit();
}

void MysteryBoxInfoDialog::showJackpotItem(const MysteryBoxRewardPoolData& pool)
{
    const auto icon = requireLayoutItem<AwardDisplay>("jackpot.rewardIcon");
    const Ref<MysteryBoxRewardData> jackpot = MysteryBoxRewardData::getMysteryBoxRewardData(pool.jackpot);
    requireLayoutItem<TextField>("jackpot.caption")->setVisible(!!jackpot);
    if (!jackpot)
        icon->setupWithItem("mysteryBox", _boxId);
    else if (const auto worker = jackpot->type == "slacker" ? WorkerData::getWorkerById(jackpot->item) : nullptr)
        setupSlackerReward(worker);
    else
        icon->setupWithItem(jackpot->type, jackpot->item, jackpot->mostQuantity());
}

void MysteryBoxInfoDialog::setupSlackerReward(const Ref<WorkerData>& worker)
{
    const auto container = requireLayoutItem<SpriteBase>("jackpot.slackerRewardContainer");
    container->setVisible(true);
    container->requireLayoutItem<WorkerIcon>("slackerIcon")->setWorker(worker, WorkerSprite::ANIM_IDLE);

    const auto stars = container->requireLayoutItem<SpriteBase>("starContainer");
    for (int i = 0; i <= worker->rarity && i < stars->numChildren(); ++i)
        as<SpriteBase>(stars->getChildAt(i))->setImage("star_on");

    const SlackerData& slacker = worker->slackerData;
    const auto timer = container->requireLayoutItem<AwardProgressTimer>("slackerProgressTimer");
    timer->setVisible(slacker.slackerType != "none");
    if (timer->visible()) {
        timer->setBackground(SlackerData::getSlackerTypeIcon(slacker.slackerType));
        timer->setAward(*make<AwardData>(slacker.itemType, slacker.itemId, 1));
        timer->showDuration(cycleSeconds(slacker));
    }
}

void MysteryBoxInfoDialog::showPrizeList(const Ref<MysteryBoxRewardPoolData>& pool)
{
    const std::vector<std::string> prizeIds = make<MysteryBoxRewardPool>(pool)->getAllAvailableEntryIds();
    requireLayoutItem<SpriteBase>("prizeListContainer")->setVisible(!prizeIds.empty());
    const auto list = requireLayoutItem<ScrollingGridContainer>("prizeListContainer.prizeList");
    for (const std::string& id : prizeIds) {
        const Ref<MysteryBoxRewardData> prize = MysteryBoxRewardData::getMysteryBoxRewardData(id);
        if (!prize || !prize->showInPrizeList)
            continue;
        const auto cell = buildLayout<SpriteBase>("mysteryBoxAwardDisplay");
        cell->requireLayoutItem<AwardDisplay>("award")->setupWithItem(prize->type, prize->item, prize->mostQuantity());
        list->addChild(cell);
    }
    const int prizeCount = list->numChildren() - 1; // The first child is the ground.
    if (const double cellsPerRow = list->width() / list->columnWidth(); prizeCount <= cellsPerRow) {
        const double spareWidth = (cellsPerRow - std::max(prizeCount, 1)) * list->columnWidth();
        list->setX(list->x() + spareWidth / 2);
        list->setWidth(list->width() - spareWidth);
        for (const char* id : {"prizeListContainer.bounds", "prizeListContainer.inset", "prizeListContainer.prizeList"})
            getLayoutItem(id)->setHeight(getLayoutItem(id)->height() - list->rowHeight());
    }
    list->invalidate();
}

void MysteryBoxInfoDialog::onOddsButtonPressed()
{
    OddsListDialog::open(OddsListDialog::TYPE_MYSTERY_BOX, _boxId, layerName());
}

} // namespace zezuvuro
