#include "zezuvuro/data/serialization/rewards/ConsolidatedAwards.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaErrorEvent.h"
#include "corvex/utils/Debugger.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/GachaChestData.h"
#include "zezuvuro/data/static/GizmoData.h"
#include "zezuvuro/data/static/ItemData.h"

#include <algorithm>

namespace zezuvuro {

namespace {

/// The item decides, since the backend's type may be missing or out of date.
RewardType typeOf(const Value& reward, const std::string& item)
{
    if (item == "coins" || item == "zizazuvi")
        return "currency";
    if (item == "guano")
        return "guano";
    if (item == "xp")
        return "experience";
    if (ItemData::hasMaterialData(item))
        return "storage";
    if (ItemData::hasProductData(item))
        return "stash";
    const RewardType type = toText(reward["type"]);
    return type == "worker" ? RewardType("slacker") : type; // Nobody in a chest has worked for the player before.
}

/// Coins and zizazuvi have categories of their own, and cards may have one for each rarity.
bool belongsTo(const AwardData& award, std::string_view category)
{
    const RewardType type = award.type();
    if (type == "currency")
        return category == award.item;
    if (type == "card" && category.starts_with("card_"))
        if (Ref<GizmoData> gizmo = GizmoData::getGizmoById(award.item))
            return category == concat({"card_", gizmo->rarity});
    return category == type.word();
}

} // namespace

ConsolidatedAwards::ConsolidatedAwards(const Value& rewards)
{
    std::vector<Ref<AwardData>> all;
    for (const Value& reward : rewards.items()) {
        const std::string item = toText(reward["item"]);
        const int quantity = toInt(reward["quantity"]);
        auto known = std::ranges::find_if(all, [&](const Ref<AwardData>& award) { return award->item == item; });
        if (known != all.end())
            (*known)->setQuantity((*known)->quantity() + quantity);
        else
            all.push_back(make<AwardData>(typeOf(reward, item), item, quantity));
    }
    if (const Ref<PlayerInfo> player = CoreEngine::playerInfo())
        for (Ref<AwardData>& award : all)
            award = player->withoutDuplicate(award);
    for (const auto& category : GachaChestTeaserCategoryData::getSortedCategoryTypes())
        std::erase_if(all, [&](const Ref<AwardData>& award) {
            const bool isNext = belongsTo(*award, category->type);
            if (isNext)
                _awards.push_back(award);
            return isNext;
        });
    for (const Ref<AwardData>& award : all) {
        const std::string reason =
            concat({award->item, " goes to the gift box: \"", award->type().word(), "\" has no category."});
        Debugger::logWarning(this, reason);
        sendAnalytic(make<QuentaErrorEvent>(reason, "", "ConsolidatedAwards"));
    }
    _awardsWithoutCategory = all;
}

} // namespace zezuvuro
