#include "zezuvuro/ui/screen/homeScreen/isometric/building/contraption/ProductCollection.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/rules/Staffing.h"
#include "zezuvuro/ui/hud/FloatingRewards.h"

namespace zezuvuro {

namespace {

constexpr double bonusDelaySeconds = 1;

} // namespace

Ref<AwardData> ProductCollection::collect(std::uint32_t quantity)
{
    const SaveManager::Operation operation;
    _isUnderWay = true;
    const SlotId slot = _contraption->activeSlotId();
    const Ref<AwardData> goods = _contraption->collect(quantity);
    if (!_contraption->isCompleted()) {
        _experience = _contraption->data()->getXpBonusForProductSlot(slot.value);
        _bonusExperience = calculateBonusValue(*_contraption);
        if (_experience + _bonusExperience > 0)
            _promise = CoreEngine::playerInfo()->promise(
                {allExperience()}, {.source = ContraptionInfo::SOURCE_COLLECT_CONTRAPTION});
    }
    return goods;
}

Ref<AwardData> ProductCollection::allExperience() const
{
    return make<AwardData>(RewardType("experience"), "xp", _experience + _bonusExperience);
}

void ProductCollection::payExperience(Point from)
{
    _isUnderWay = false;
    const Ref<AwardData> award = allExperience();
    const int experience = std::exchange(_experience, 0);
    const int bonus = std::exchange(_bonusExperience, 0);
    if (award->quantity() == 0)
        return;
    const SaveManager::Operation operation;
    _promise = nullptr;
    flyReward({.from = from, .type = "experience", .amount = experience});
    flyReward({.from = from, .type = "experience", .amount = bonus, .delaySeconds = bonusDelaySeconds});
    CoreEngine::playerInfo()->award(
        award, {.source = ContraptionInfo::SOURCE_COLLECT_CONTRAPTION, .subSource = _contraption->subSourceId()});
}

} // namespace zezuvuro
