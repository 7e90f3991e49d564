#include "zezuvuro/ui/screen/karmaScreen/FeaturedReward.h"

#include "corvex/ui/widget/TextField.h"
#include "corvex/utils/NumberUtils.h"
#include "corvex/utils/TimeUtils.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/gizmos/GizmoInfoList.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/AwardableData.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/data/static/cycleSeconds.h"
#include "zezuvuro/data/static/GizmoData.h"
#include "zezuvuro/data/static/WorkerData.h"
#include "zezuvuro/ui/widget/AwardDisplay.h"
#include "zezuvuro/ui/widget/cards/GizmoCard.h"
#include "zezuvuro/ui/widget/figures/WorkerSprite.h"
#include "zezuvuro/ui/widget/MarkedText.h"

namespace zezuvuro {

namespace {

constexpr int STAR_COUNT = 5;

} // namespace

bool FeaturedReward::show(const AwardData& reward)
{
    return (reward.type() == "slacker" && showWorker(reward)) || (reward.type() == "card" && showCard(reward));
}

bool FeaturedReward::showWorker(const AwardData& reward)
{
    const Ref<WorkerData> worker = WorkerData::getWorkerById(reward.item);
    if (!worker)
        return false;
    const SlackerData& slacker = worker->slackerData;
    showFigure(true);
    requireLayoutItem<WorkerSprite>("worker")->setupWithWorker(worker, {.pooled = true});
    requireLayoutItem<TextField>("featureItemName")->setText(worker->translatedName());
    requireLayoutItem<TextField>("featureItemDescription")->setTextId(worker->descriptionTextId());
    const auto type = requireLayoutItem<MarkedText>("featureItemType");
    type->setTextId("SLACKER_TYPE_" + toUpperCase(slacker.slackerType));
    type->setMark(SlackerData::getSlackerTypeIcon(slacker.slackerType));
    for (int star = 0; star < STAR_COUNT; ++star)
        requireLayoutItem<SpriteBase>(concat({"starContainer.star", star + 1}))
            ->setImage(star <= worker->rarity ? "star_on" : "star_off");
    showOutput(slacker.itemId.empty() ? nullptr : make<AwardData>(slacker.itemType, slacker.itemId, slacker.itemAmount),
        cycleSeconds(slacker));
    return true;
}

bool FeaturedReward::showCard(const AwardData& reward)
{
    const Ref<GizmoData> gizmo = GizmoData::getGizmoById(reward.item);
    if (!gizmo)
        return false;
    showFigure(false);
    requireLayoutItem<GizmoCard>("card")->setupWithId(reward.item);
    requireLayoutItem<TextField>("cardAwardAmount")->setText(concat({"*", reward.quantity()}));
    requireLayoutItem<TextField>("featureItemName")->setText(gizmo->translatedName());
    requireLayoutItem<TextField>("featureItemDescription")->setTextId(gizmo->descriptionTextId());
    const auto type = requireLayoutItem<MarkedText>("featureItemType");
    type->setTextId("GIZMO_CARD");
    type->setMark("mark_cards");
    const Ref<GizmoInfo> owned = CoreEngine::playerInfo()->gizmos()->getByDataId(reward.item);
    const Ref<GizmoLevelData> level = owned ? owned->currentLevelData() : gizmo->getLevelData(1);
    showOutput(level ? level->output() : nullptr, level ? level->collectDelay : 0);
    return true;
}

void FeaturedReward::showFigure(bool isWorker)
{
    for (const char* id : {"worker", "starContainer"})
        requireLayoutItem<DisplayObject>(id)->setVisible(isWorker);
    for (const char* id : {"card", "cardAwardAmount"})
        requireLayoutItem<DisplayObject>(id)->setVisible(!isWorker);
}

void FeaturedReward::showOutput(const Ref<AwardData>& output, int seconds)
{
    const auto info = requireLayoutItem<SpriteBase>("featureItemOutputInfo");
    info->setVisible(output != nullptr);
    if (!output)
        return;
    info->requireLayoutItem<AwardDisplay>("outputDisplay")->setupWithItem(output->type(), output->item);
    const auto amount = info->requireLayoutItem<TextField>("itemOutputAmount");
    amount->setText(NumberUtils::formatNumber(output->quantity()));
    amount->setColor(AwardableData::getTextColorForReward(output->type(), output->item));
    info->requireLayoutItem<MarkedText>("itemTimer")->setText(TimeUtils::durationText(seconds));
}

} // namespace zezuvuro
