#include "zezuvuro/ui/screen/homeScreen/isometric/building/contraption/ProductCollection.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/ui/dialog/contraption/Staffing.h"
#include "zezuvuro/ui/hud/FloatingRewards.h"

namespace zezuvuro {

namespace {

constexpr double bonusDelaySeconds = 1;

} // namespace

Ref<AwardData> ProductCollection::collect(std::uint32_t quantity)
{
    _saveBlock = SaveManager::instance()->blockSaving();
    const SlotId slot = _contraption->activeSlotId();
    const Ref<AwardData> goods = _contraption->collect(quantity);
    if (!_contraption->isCompleted()) {
        _experience = _contraption->data()->getXpBonusForProductSlot(slot.value);
        _bonusExperience = calculateBonusValue(*_contraption);
    }
    return goods;
}

void ProductCollection::payExperience(Point from)
{
    const Ref<Hold> saveBlock = std::exchange(_saveBlock, nullptr);
    const int experience = std::exchange(_experience, 0);
    const int bonus = std::exchange(_bonusExperience, 0);
    if (experience + bonus == 0)
        return;
    flyReward({.from = from, .type = "experience", .amount = experience});
    flyReward({.from = from, .type = "experience", .amount = bonus, .delaySeconds = bonusDelaySeconds});
    CoreEngine::playerInfo()->award(make<AwardData>("experience", "xp", experience + bonus),
        {.source = ContraptionInfo::SOURCE_COLLECT_CONTRAPTION, .subSource = _contraption->subSourceId()});
}

} // namespace zezuvuro
