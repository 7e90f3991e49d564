#include "zezuvuro/ui/dialog/gachaChest/GachaChestAwardDialogCounter.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/rewards/RewardKind.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/ui/widget/AwardIcon.h"

namespace zezuvuro {

void GachaChestAwardDialogCounter::init()
{
    SpriteBase::init();
    _count = requireLayoutItem<AnimatedNumber>("countText");
    _count->setFormatting(Value::record({{"decimalSeparator", ""}, {"fractionalDigits", 0}}));
}

void GachaChestAwardDialogCounter::setAward(const AwardData& award)
{
    const auto owned = award.type()->owned;
    setVisible(owned);
    if (!owned)
        return;
    requireLayoutItem<AwardIcon>("typeIcon")->show(award);
    _endCount = owned(*CoreEngine::playerInfo(), award.item) + (award.sendToGiftBox ? award.quantity() : 0);
    jumpTo(_endCount - award.quantity());
}

void GachaChestAwardDialogCounter::jumpTo(double count)
{
    _count->setValue(count);
    _count->stop();
}

} // namespace zezuvuro
