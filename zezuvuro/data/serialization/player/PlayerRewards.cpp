#include "zezuvuro/data/serialization/player/PlayerRewards.h"

#include "zezuvuro/core/NotBuilt.h"
#include "zezuvuro/data/static/AwardData.h"

namespace zezuvuro {

void PlayerRewards::award(const Ref<AwardData>&, std::string_view, std::string_view, Granted, bool)
{
    notBuilt();
}

void PlayerRewards::grantItem(const Ref<AwardData>&, std::string_view, std::string_view, Granted, const Ref<Object>&)
{
    notBuilt();
}

void PlayerRewards::addGiftItem(std::string_view, std::string_view, int, std::string_view, std::string_view)
{
    notBuilt();
}

void PlayerRewards::removeGiftItem(const Ref<GiftItemInfo>&)
{
    notBuilt();
}

void PlayerRewards::removeExpiredGifts()
{
    notBuilt();
}

void PlayerRewards::save(Value&) const
{
    notBuilt();
}

void PlayerRewards::restore(const Value&, const RestoreContext&)
{
    notBuilt();
}

} // namespace zezuvuro
