#include "zezuvuro/ui/widget/tooltips/TooltipDataSourceAwardDisplay.h"

#include "corvex/utils/Localization.h"
#include "zezuvuro/data/rewards/RewardKind.h"
#include "zezuvuro/ui/flow/rewardLooks.h"

namespace zezuvuro {

std::string TooltipDataSourceAwardDisplay::translatedTitle() const
{
    const RewardLook& look = lookOf(_type);
    return look.title ? look.title(_type, _item, _quantity) : Localization::translate(_type->titleId);
}

std::string TooltipDataSourceAwardDisplay::translatedBody() const
{
    const RewardLook& look = lookOf(_type);
    return look.use ? look.use(_item) : Localization::translate(_type->useId);
}

} // namespace zezuvuro
