#include "zezuvuro/ui/dialog/gachaChest/ChestPrize.h"

#include "corvex/ui/widget/TextField.h"
#include "zezuvuro/data/static/AwardableData.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/data/static/WorkerData.h"
#include "zezuvuro/ui/dialog/rewards/celebration.h"
#include "zezuvuro/ui/flow/KitScreen.h"
#include "zezuvuro/ui/flow/rewardLooks.h"
#include "zezuvuro/ui/widget/AwardIcon.h"
#include "zezuvuro/ui/widget/cards/GizmoCard.h"
#include "zezuvuro/ui/widget/figures/WorkerIcon.h"

namespace zezuvuro {

Ref<GizmoCard> ChestPrize::card() const
{
    return requireLayoutItem<GizmoCard>("gizmoCard");
}

void ChestPrize::setup(const Ref<AwardData>& award)
{
    const auto icon = requireLayoutItem<AwardIcon>("award");
    const auto figure = requireLayoutItem<WorkerIcon>("workerIcon");
    const bool isCard = award->isAnyOfType({"card", "gizmo"});
    const auto worker = award->isAnyOfType({"worker", "slacker"}) ? WorkerData::getWorkerById(award->item) : nullptr;
    card()->setVisible(isCard);
    figure->setVisible(!!worker);
    icon->setVisible(!isCard && !worker);
    if (isCard)
        card()->setupWithId(award->item);
    else if (worker)
        figure->setWorker(worker, WorkerSprite::ANIM_IDLE);
    else
        showAsPrize(*icon, *award);

    const auto amount = requireLayoutItem<TextField>("amount");
    amount->setTextString(timesText(award->quantity()));
    amount->setColor(AwardableData::getTextColorForReward(award->type(), award->item));
}

void GachaChestSummaryItemDisplay::setup(const Ref<AwardData>& award)
{
    ChestPrize::setup(award);
    const auto button = onTap(*this, "button", {this, [award] { openAwardInfo(award->type(), award->item); }});
    button->setVisible(award->isAnyOfType({"card", "gizmo", "worker", "slacker"}));
}

} // namespace zezuvuro
