#include "zezuvuro/ui/dialog/rewards/celebration.h"

#include "corvex/utils/NumberUtils.h"
#include "zezuvuro/data/rewards/Currency.h"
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
    const Currency* const currency = findCurrency(award.item);
    if (currency && award.quantity() >= currency->pileFrom)
        icon.showImage(std::string(award.quantity() < currency->largePileFrom ? currency->pile : currency->largePile));
    else
        icon.show(award);
}

std::string timesText(int quantity)
{
    return "*" + NumberUtils::formatNumber(quantity);
}

} // namespace zezuvuro
