#include "zezuvuro/data/serialization/rewards/MysteryBoxInfo.h"

#include "zezuvuro/core/NotBuilt.h"
#include "zezuvuro/data/static/AwardData.h"

namespace zezuvuro {

Ref<AwardData> MysteryBoxInfo::getMysteryBoxReward(std::string_view)
{
    notBuilt();
}

Ref<AwardData> MysteryBoxInfo::openMysteryBox(std::string_view, std::string_view)
{
    notBuilt();
}

Value MysteryBoxInfo::serialize() const
{
    notBuilt();
}

void MysteryBoxInfo::deserialize(const Value&)
{
    notBuilt();
}

} // namespace zezuvuro
