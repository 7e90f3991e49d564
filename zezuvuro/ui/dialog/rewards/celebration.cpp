#include "zezuvuro/ui/dialog/rewards/celebration.h"

#include "corvex/utils/NumberUtils.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/ui/widget/AwardIcon.h"
#include "zezuvuro/ui/widget/PuppetView.h"

namespace zezuvuro {

void playSparkles(PuppetView& sparkles, std::string_view animation)
{
    sparkles.setVisible(true);
    sparkles.playOnce(animation);
}

void showAsPrize(AwardIcon& icon, const AwardData& award)
{
    if (award.item == "coins")
        icon.showImage(award.quantity() < 200 ? "pack_coins1" : "pack_coins2");
    else if (award.item == "zizazuvi" && award.quantity() > 1)
        icon.showImage(award.quantity() < 20 ? "pack_gems1" : "pack_gems2");
    else
        icon.show(award);
}

std::string timesText(int quantity)
{
    return "*" + NumberUtils::formatNumber(quantity);
}

} // namespace zezuvuro
