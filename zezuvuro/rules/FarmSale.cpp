#include "zezuvuro/rules/FarmSale.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/DecorationData.h"

#include <algorithm>

namespace zezuvuro {

FarmSale::FarmSale(std::string_view source, std::string subSource, int experience, int coins, Callback<> takeAway)
    : _source(source), _subSource(std::move(subSource)), _takeAway(std::move(takeAway))
{
    if (experience > 0)
        _awards.push_back(make<AwardData>(RewardType("experience"), "xp", experience));
    if (coins > 0)
        _awards.push_back(make<AwardData>(RewardType("currency"), "coins", coins));
}

FarmSale FarmSale::ofStoredDecorations(const Ref<DecorationData>& decoration, int amount)
{
    const std::string& id = decoration->decorationId();
    const int sold = std::min(amount, CoreEngine::playerInfo()->decorationStorage().count(id));
    const auto takeAway = [id, sold] {
        if (sold > 0)
            CoreEngine::playerInfo()->removeDecorationFromStorage(id, sold);
    };
    return {PlayerInfo::SOURCE_SELL_STORAGE_DECORATION, id, decoration->sellExperience * sold,
        decoration->sellValue * sold, unowned(takeAway)};
}

FarmSale FarmSale::ofMapItem(const Ref<corvex::IsometricTileInfo>& item, std::string key, int experience, int coins)
{
    const auto takeAway = [item] { CoreEngine::playerInfo()->homeIsometricGridInfo()->removeMapItemByInfo(item); };
    return {PlayerInfo::SOURCE_REMOVE_MAP_ITEM, std::move(key), experience, coins, unowned(takeAway)};
}

void FarmSale::complete() const
{
    const SaveManager::Operation operation;
    _takeAway();
    for (const Ref<AwardData>& award : _awards)
        CoreEngine::playerInfo()->award(award, {.source = _source, .subSource = _subSource});
}

} // namespace zezuvuro
