#include "zezuvuro/data/serialization/rewards/GiftItemInfo.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/RecordSigning.h"

#include <algorithm>

namespace zezuvuro {

void GiftItemInfo::setupGiftItem(
    RewardType type, std::string_view item, int quantity, std::string_view source, double created, double expiry)
{
    _type = type.word();
    _item = item;
    _quantity = quantity;
    _source = source;
    _created = created;
    _expiry = expiry;
    _hash = createSignature();
}

void GiftItemInfo::keepForever()
{
    _expiry = neverExpires;
    _hash = createSignature();
}

std::string GiftItemInfo::createSignature() const
{
    return sign({_type, _item, _quantity, _source, _created, _expiry});
}

bool GiftItemInfo::verifyGift()
{
    if (signsInsteadOfChecking())
        _hash = createSignature();
    return _hash == createSignature();
}

bool GiftItemInfo::inGiftBox() const
{
    Ref<PlayerInfo> player = CoreEngine::playerInfo();
    return player
        && std::ranges::any_of(player->giftItems(), [&](const Ref<GiftItemInfo>& gift) { return gift == this; });
}

} // namespace zezuvuro
