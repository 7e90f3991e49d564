#include "zezuvuro/data/serialization/growOp/SpiderMiteInfo.h"

#include "zezuvuro/core/NotBuilt.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"

namespace zezuvuro {

SpiderMiteInfo::SpiderMiteInfo()
    : nextIntervalTime(own(make<Countdown>(method<&SpiderMiteInfo::onIntervallComplete>(this))))
    , _intervalResetTime(own(make<Countdown>()))
{
}

void SpiderMiteInfo::init(const Ref<PlayerInfo>&)
{
    notBuilt();
}

void SpiderMiteInfo::checkForSpiderMites()
{
    notBuilt();
}

bool SpiderMiteInfo::canSpawnSpiderMite(bool)
{
    notBuilt();
}

void SpiderMiteInfo::spawn(FloorIndex, int)
{
    notBuilt();
}

Ref<PendingSpiderMiteRewardData> SpiderMiteInfo::collect(bool)
{
    notBuilt();
}

void SpiderMiteInfo::claimSpiderMiteReward(bool, const Ref<PendingSpiderMiteRewardData>&)
{
    notBuilt();
}

void SpiderMiteInfo::removeSpiderMite(bool)
{
    notBuilt();
}

void SpiderMiteInfo::giveReward(std::string_view, const Ref<AwardData>&, const SpiderMiteRuleData&)
{
    notBuilt();
}

void SpiderMiteInfo::reset(const SpiderMiteRuleData&)
{
    notBuilt();
}

Value SpiderMiteInfo::serialize() const
{
    notBuilt();
}

void SpiderMiteInfo::deserialize(const Value&)
{
    notBuilt();
}

void SpiderMiteInfo::onIntervallComplete()
{
    notBuilt();
}

} // namespace zezuvuro
