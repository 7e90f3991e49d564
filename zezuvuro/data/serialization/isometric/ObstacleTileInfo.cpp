#include "zezuvuro/data/serialization/isometric/ObstacleTileInfo.h"

#include "corvex/utils/Rndm.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/rewards/ItemObject.h"
#include "zezuvuro/data/serialization/upgrade/RemoveObstacleIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/data/static/AwardableData.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/event/UpgradeCompleteEventData.h"

#include <algorithm>

namespace zezuvuro {

namespace {

bool isCurrency(std::string_view reward)
{
    static constexpr std::string_view currencies[] = {"coins", "guano", "zizazuvi", "mysterySeed", "xp"};
    return std::ranges::count(currencies, reward) > 0;
}

/// Goods, materials and mystery boxes may have been withdrawn.
bool canBeFound(std::string_view reward)
{
    return isCurrency(reward) || AwardableData::exists(ItemObject(reward).type(), reward);
}

} // namespace

void ObstacleTileInfo::onConstruct()
{
    ZeIsometricTileInfo::onConstruct();
    globalEvents()->listen(Events::UPGRADE_COMPLETE, method<&ObstacleTileInfo::onUpgradeComplete>(this));
}

void ObstacleTileInfo::announceRemoval()
{
    if (!std::exchange(_isRemovalAnnounced, true))
        globalEvents()->dispatch(Events::OBSTACLE_REMOVED, this);
}

void ObstacleTileInfo::onUpgradeComplete(Event& event)
{
    Ref<UpgradeCompleteEventData> upgrade = event.data().as<UpgradeCompleteEventData>();
    if (upgrade->type != IUpgradeIdentifier::TYPE_OBSTACLE || upgrade->row != row() || upgrade->column != column()
        || upgrade->staticDataKey != staticDataKey())
        return;
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    player->upgradeInfo()->removeRecentUpgrade(*make<RemoveObstacleIdentifier>(row(), column(), staticDataKey()));
    if (std::exchange(_hasJustBeenCleared, false)) // Not the same obstacle on a visited farm.
        announceRemoval();
}

void ObstacleTileInfo::generateReward(const ObstacleData& obstacle)
{
    _state = STATE_DESTROYED;
    _hasJustBeenCleared = true;
    _rewardItem = obstacle.removalReward;
    _rewardQuantity =
        toInt32(Rndm::instance()->randomRange(obstacle.removalRewardQuantityMin, obstacle.removalRewardQuantityMax));
    flagForSave();
    dispatch(STATE_CHANGED);
}

Ref<AwardData> ObstacleTileInfo::collect(std::uint32_t quantity)
{
    static constexpr std::string_view source = "collectObstacleReward";
    const auto left = static_cast<std::uint32_t>(std::max(0, _rewardQuantity));
    const int collected = static_cast<int>(std::min(quantity, left));
    SaveManager::Operation operation;
    Ref<AwardData> award;
    if (isCurrency(_rewardItem)) {
        award = make<AwardData>(_rewardItem, collected);
        CoreEngine::playerInfo()->award(award, {.source = source, .subSource = staticDataKey()});
    } else {
        award = make<ItemObject>(_rewardItem, collected)->award(source, staticDataKey());
    }
    _rewardQuantity -= award->quantity();
    return award;
}

Value ObstacleTileInfo::serialize() const
{
    Value record = ZeIsometricTileInfo::serialize();
    record.set("classType", savedName("ObstacleTileInfo"));
    record.set("state", _state);
    record.set("rewardItem", _rewardItem.empty() ? Value(nullptr) : Value(_rewardItem));
    record.set("rewardQuantity", _rewardQuantity);
    return record;
}

void ObstacleTileInfo::deserialize(const Value& saved)
{
    if (std::string state = toText(saved["state"]); !state.empty())
        _state = state;
    _rewardItem = toText(saved["rewardItem"]);
    _rewardQuantity = toInt(saved["rewardQuantity"]);
    ZeIsometricTileInfo::deserialize(saved);
    // The map keeps what cannot be restored as it was saved.
    if (_state != STATE_DESTROYED && !findDefinition<ObstacleData>(staticDataKey()))
        throw Error("There is no obstacle \"", staticDataKey(), "\" to clear.");
    if (_rewardQuantity > 0 && !canBeFound(_rewardItem))
        throw Error("There is no \"", _rewardItem, "\" to take from where a ", staticDataKey(), " was.");
}

} // namespace zezuvuro
