#include "zezuvuro/ui/screen/homeScreen/dialog/NewLandDialog.h"

#include "corvex/ui/widget/TextField.h"
#include "zezuvuro/rules/landFinds.h"

namespace zezuvuro {

void NewLandDialog::open(const Ref<LandSegmentData>& land)
{
    openScreen<NewLandDialog>(
        "newLandDialog", ScreenManager::SCREEN_LAYER_DIALOG, [land](NewLandDialog& dialog) { dialog.show(*land); });
}

void NewLandDialog::show(const LandSegmentData& land)
{
    requireLayoutItem<TextField>("landName")->setText(land.translatedUnlockName());
    std::vector<Ref<RewardListItem>> cards;
    for (const Ref<AwardData>& find : landFinds(land))
        cards.push_back(RewardListItem::createForFind(*find));
    showCards(cards);
    sparkle("DialogSparklesSmallRectangle", 0.5);
}

} // namespace zezuvuro
