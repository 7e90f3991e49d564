#include "zezuvuro/rules/PendingReward.h"

#include "corvex/utils/LogFailure.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/AwardData.h"

namespace zezuvuro {

PendingReward::PendingReward(
    const Ref<AwardData>& award, RewardRoad road, std::string_view source, std::string_view subSource)
    : _award(CoreEngine::playerInfo()->withoutDuplicate(award))
    , _road(road)
    , _source(source)
    , _subSource(subSource)
    , _promise(CoreEngine::playerInfo()->promise({_award}, {.source = source, .subSource = subSource}))
{
}

PendingReward::~PendingReward()
{
    // A game that ends or starts anew finds the promise in the saved player.
    if (_award && CoreEngine::isPlaying())
        logFailure("PendingReward", [&] { give(); });
}

void PendingReward::give(std::optional<stage::Point> from, Callback<> onLanded)
{
    const Ref<AwardData> award = std::exchange(_award, nullptr);
    if (!award)
        return onLanded.callOnce();
    const SaveManager::Operation operation;
    _promise->dispose();
    giveReward(award, _road, {.source = _source, .subSource = _subSource, .from = from}, std::move(onLanded));
}

} // namespace zezuvuro
