#include "zezuvuro/rules/ProductCollection.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/rules/Staffing.h"

namespace zezuvuro {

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

void ProductCollection::payExperience()
{
    _isUnderWay = false;
    const Ref<AwardData> award = allExperience();
    _experience = _bonusExperience = 0;
    if (award->quantity() == 0)
        return;
    const SaveManager::Operation operation;
    _promise = nullptr;
    CoreEngine::playerInfo()->award(
        award, {.source = ContraptionInfo::SOURCE_COLLECT_CONTRAPTION, .subSource = _contraption->subSourceId()});
}

} // namespace zezuvuro
