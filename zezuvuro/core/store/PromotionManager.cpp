#include "zezuvuro/core/store/PromotionManager.h"

#include "base/Json.h"
#include "corvex/utils/LogFailure.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/store/PurchasableItemManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/event/Events.h"

#include <cmath>

namespace zezuvuro {

bool PromoData::isAvailable() const
{
    const int level = CoreEngine::playerInfo()->level();
    const double now = CoreEngine::currentTime().millis / 1000;
    return level >= minLevel && (maxLevel == 0 || level <= maxLevel) && now >= startSeconds && now < endSeconds
        && PurchasableItemManager::instance()->getItemByProductKey(product);
}

void PromotionManager::setPromos(const Value& promoData)
{
    if (!promoData.isList() || toJson(promoData) == _lastReply)
        return;
    std::vector<PromoData> promos;
    for (const Value& promo : promoData.items())
        logFailure(this, [&] { // One that only newer games know must not take the others along.
            promos.push_back({.id = toText(promo["id"]),
                .product = textOrThrow(promo, "product"),
                .startSeconds = numberOr(promo, "startTime", 0),
                .endSeconds = numberOr(promo, "endTime", 0),
                .minLevel = toInt(promo["minLevel"]),
                .maxLevel = toInt(promo["maxLevel"]),
                .purchaseLimit = toInt(promo["purchaseLimit"])});
        });
    _promos = std::move(promos);
    _lastReply = toJson(promoData);
    PurchasableItemManager::instance()->updatePromoPurchaseCounts();
    onPromosChanged();
}

void PromotionManager::onPromosChanged()
{
    const double now = CoreEngine::currentTime().millis / 1000;
    double next = std::numeric_limits<double>::infinity();
    for (const PromoData& promo : _promos)
        for (const double time : {promo.startSeconds, promo.endSeconds})
            if (time > now)
                next = std::min(next, time);
    if (!_nextChange)
        _nextChange = own(make<Countdown>(method<&PromotionManager::onPromosChanged>(this)));
    if (std::isfinite(next))
        _nextChange->setEndTimeInSeconds(next);
    globalEvents()->dispatch(Events::REFRESH_STORE_CONTENT);
}

bool PromotionManager::isPromoAvailable() const
{
    return std::ranges::any_of(_promos, &PromoData::isAvailable);
}

std::optional<PromoData> PromotionManager::getPromoDataFromProductKey(std::string_view productKey) const
{
    std::optional<PromoData> found;
    for (const PromoData& promo : _promos)
        if (promo.product == productKey && (!found || promo.isAvailable()))
            found = promo;
    return found;
}

} // namespace zezuvuro
