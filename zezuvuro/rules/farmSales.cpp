#include "zezuvuro/rules/farmSales.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/DecorationData.h"
#include "zezuvuro/rules/giveRewards.h"

#include <algorithm>

namespace zezuvuro {

namespace {

void pay(int experience, int coins, RewardOrigin origin)
{
    if (experience > 0) {
        giveReward(make<AwardData>("xp", experience), RewardRoad::singleAward, origin);
        origin.delaySeconds = secondsBetweenRewards;
    }
    if (coins > 0)
        giveReward(make<AwardData>("coins", coins), RewardRoad::singleAward, origin);
}

} // namespace

void sellStoredDecorations(const DecorationData& decoration, int amount)
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    const std::string& id = decoration.decorationId();
    const int sold = std::min(amount, player->decorationStorage().count(id));
    if (sold <= 0)
        return;
    const SaveManager::Operation operation;
    player->removeDecorationFromStorage(id, sold);
    pay(decoration.sellExperience * sold, decoration.sellValue * sold,
        {.source = PlayerInfo::SOURCE_SELL_STORAGE_DECORATION, .subSource = id});
}

void sellMapItem(const Ref<IsometricTileInfo>& item, std::string_view key, int experience, int coins)
{
    const SaveManager::Operation operation;
    CoreEngine::playerInfo()->homeIsometricGridInfo()->removeMapItemByInfo(item);
    pay(experience, coins, {.source = PlayerInfo::SOURCE_REMOVE_MAP_ITEM, .subSource = key});
}

} // namespace zezuvuro
