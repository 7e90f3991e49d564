#include "zezuvuro/ui/widget/timers/AwardProgressTimer.h"

#include "zezuvuro/ui/widget/AwardDisplay.h"

namespace zezuvuro {

void AwardProgressTimer::setAward(const AwardData& award)
{
    requireLayoutItem<AwardDisplay>("awardDisplay")->setupWithAward(award);
}

void AwardProgressTimer::setBackground(const std::string& imageName)
{
    if (!imageName.empty())
        requireLayoutItem<AwardIcon>("icon")->showImage(imageName);
}

} // namespace zezuvuro
