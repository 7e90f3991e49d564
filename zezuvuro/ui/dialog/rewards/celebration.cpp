#include "zezuvuro/ui/dialog/rewards/celebration.h"

#include "corvex/utils/NumberUtils.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/ui/widget/AwardIcon.h"
#include "zezuvuro/ui/widget/PuppetView.h"

namespace zezuvuro {

void playRewardSound(SoundClass sound)
{
    AudioManager::instance()->playSound(AudioManager::GROUP_SFX, sound);
}

void playSparkles(PuppetView& sparkles, std::string_view animation)
{
    sparkles.setVisible(true);
    sparkles.playOnce(animation);
}

void showAsPrize(AwardIcon& icon, const AwardData& award)
{
    if (award.item == "coins")
        icon.showImage("pack_coins2");
    else if (award.item == "zizazuvi")
        icon.showImage("pack_gems2");
    else
        icon.show(award);
}

std::string timesText(int quantity)
{
    return "*" + NumberUtils::formatNumber(quantity);
}

} // namespace zezuvuro
