#include "zezuvuro/data/serialization/dispensary/ZeziriDispensary.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaErrorEvent.h"
#include "corvex/utils/Debugger.h"
#include "corvex/utils/NumberUtils.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/social/DeruvaDazeInfo.h"
#include "zezuvuro/data/static/ItemData.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/data/static/UpgradeData.h"

#include <algorithm>

namespace zezuvuro {

namespace {

constexpr double longestWaitSeconds = 1.5 * 86400;
constexpr int maxSlots = 100;

Ref<ItemData> pickItem()
{
    const bool isMaterial =
        NumberUtils::randomRange(0, 99) < TweakableData::getTweakableAsInt("zodavDispensaryMaterialChance");
    Ref<ItemData> material = isMaterial ? ItemData::getRandomMaterialDataAvailableToPlayer() : nullptr;
    return material ? material : ItemData::getRandomAvailableProduct(true);
}

} // namespace

ZeziriDispensary::ZeziriDispensary(PlayerInfo& player)
    : _dispensary(own(make<DispensaryInfo>(player)))
    , _refresh(own(make<Countdown>(method<&ZeziriDispensary::refill>(this))))
{
}

void ZeziriDispensary::deserialize(const Value& saved)
{
    if (saved.isRecord() && saved["dispensaryInfo"].isRecord()) {
        _dispensary->deserialize(saved["dispensaryInfo"]);
        _refresh->deserialize(saved["refresh"]);
    } else {
        const int levels = UpgradeData::getTypeCount("dispensary");
        while (_dispensary->upgradeLevel() < levels - 1)
            _dispensary->upgrade(true);
    }

    const int wantedSlots = std::clamp(TweakableData::getZeziriDispensarySlots(), 0, maxSlots);
    const bool isSlotMissing = static_cast<int>(_dispensary->slots().size()) < wantedSlots;
    while (static_cast<int>(_dispensary->slots().size()) < wantedSlots)
        _dispensary->addSlot();
    _dispensary->removeSlotsFrom(wantedSlots);

    const double wait = _refresh->timeLeftInSeconds();
    if (wait > longestWaitSeconds)
        sendAnalytic(
            make<QuentaErrorEvent>(concat({"zeziriDispensaryRefresh more than 1.5 days in the future: ", wait}), "",
                "PlayerInfo", "deserialize"));
    if (isSlotMissing || _refresh->finished() || wait > longestWaitSeconds)
        _refresh->setCountdownInMillis(0);
}

Value ZeziriDispensary::serialize() const
{
    return Value::record({{"dispensaryInfo", _dispensary->serialize()}, {"refresh", _refresh->serialize()}});
}

void ZeziriDispensary::refill()
{
    Debugger::log(this, "Refreshing Zeziri Dispensary");
    for (const Ref<DispensarySlotInfo>& slot : _dispensary->slots()) {
        slot->removeSaleItem();
        if (Ref<ItemData> item = pickItem())
            slot->addSaleItem(item->key(), 1, item->coinSaleValue, false, false);
    }
    isVisited = false;
    _refresh->setCountdownInSeconds(PlayerRollovers::secondsToRollover("zodavRolloverTime"));
    const Ref<DeruvaDazeInfo>& adverts = CoreEngine::playerInfo()->deruvaDazeInfo();
    adverts->refreshGuarantees();
    adverts->refreshCostIndex = 0;
    flagForSave();
}

} // namespace zezuvuro
