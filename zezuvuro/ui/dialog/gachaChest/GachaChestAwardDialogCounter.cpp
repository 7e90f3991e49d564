#include "zezuvuro/ui/dialog/gachaChest/GachaChestAwardDialogCounter.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/rewards/ItemObject.h"
#include "zezuvuro/ui/widget/AwardIcon.h"

#include <optional>

namespace zezuvuro {

namespace {

std::optional<double> balanceOf(const AwardData& award)
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    if (award.isAnyOfType({"stash", "storage"}))
        return ItemObject::getOwnedQuantity(award.item);
    if (award.item == PlayerInfo::CURRENCY_COINS)
        return player->coins();
    if (award.item == PlayerInfo::CURRENCY_ZIZAZUVI)
        return player->zizazuvi();
    if (award.type() == "guano")
        return player->guano();
    if (award.type() == "experience")
        return player->experience();
    if (award.type() == "mysterySeed")
        return player->mysterySeedCount();
    return std::nullopt;
}

} // namespace

void GachaChestAwardDialogCounter::init()
{
    SpriteBase::init();
    _count = requireLayoutItem<AnimatedNumber>("countText");
    _count->setFormatting(Value::record({{"decimalSeparator", ""}, {"fractionalDigits", 0}}));
}

void GachaChestAwardDialogCounter::setAward(const AwardData& award)
{
    const std::optional<double> balance = balanceOf(award);
    setVisible(balance.has_value());
    if (!balance)
        return;
    requireLayoutItem<AwardIcon>("typeIcon")->show(award);
    _endCount = *balance + (award.sendToGiftBox ? award.quantity() : 0);
    jumpTo(_endCount - award.quantity());
}

void GachaChestAwardDialogCounter::jumpTo(double count)
{
    _count->setValue(count);
    _count->stop();
}

} // namespace zezuvuro
