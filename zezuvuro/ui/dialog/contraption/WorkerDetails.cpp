#include "zezuvuro/ui/dialog/contraption/WorkerDetails.h"

#include "corvex/ui/widget/TextField.h"
#include "zezuvuro/data/serialization/secondsLeft.h"
#include "zezuvuro/data/serialization/worker/WorkerInfo.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/data/static/cycleSeconds.h"
#include "zezuvuro/ui/dialog/contraption/BonusExperienceLabel.h"
#include "zezuvuro/ui/widget/timers/AwardProgressTimer.h"

namespace zezuvuro {

void WorkerDetails::init()
{
    SpriteBase::init();
    _timer = requireLayoutItem<AwardProgressTimer>("slackerProgressTimer");
}

void WorkerDetails::show(const Ref<WorkerInfo>& worker)
{
    _worker = worker;
    const WorkerData& data = *worker->data();
    requireLayoutItem<TextField>("workerName")->setTextId(data.nameId());
    requireLayoutItem<BonusExperienceLabel>("bonusExperienceLabel")->setBonus(worker->bonusValue());
    showRarityStars(*requireLayoutItem<SpriteBase>("starContainer"), data.rarity);

    const SlackerData& slacker = data.slackerData;
    const auto personality = requireLayoutItem<TextField>("personality");
    personality->setTextId(data.personalityTextId());
    personality->setVisible(slacker.slackerType == "none");
    _timer->setVisible(!personality->visible());
    if (!_timer->visible())
        return;
    _timer->setBackground(SlackerData::getSlackerTypeIcon(slacker.slackerType));
    _timer->setAward(*make<AwardData>(slacker.itemType, slacker.itemId, slacker.itemAmount));
    showSlackerTime();
}

void WorkerDetails::onUpdateBeforeChildren(double millis)
{
    SpriteBase::onUpdateBeforeChildren(millis);
    if (_worker && _timer->visible())
        showSlackerTime();
}

void WorkerDetails::showSlackerTime()
{
    const SlackerData& slacker = _worker->data()->slackerData;
    const int total = cycleSeconds(slacker);
    if (_worker->isSlackerCollectReady())
        _timer->complete();
    else if (_worker->slackerTime()->finished())
        _timer->showDuration(total);
    else
        _timer->setSecondsRemaining(secondsLeft(_worker->slackerTime()), total);
}

void showRarityStars(const SpriteBase& starContainer, int rarity)
{
    for (int star = 0; star < starContainer.numChildren(); ++star)
        as<SpriteBase>(starContainer.getChildAt(star))->setImage(star <= rarity ? "star_on" : "star_off");
}

} // namespace zezuvuro
