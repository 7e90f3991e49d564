#include "zezuvuro/ui/screen/homeScreen/isometric/building/DispensaryTile.h"

#include "zezuvuro/core/tutorial/TutorialFlags.h"
#include "zezuvuro/data/serialization/dispensary/DispensaryInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"
#include "zezuvuro/ui/dialog/upgrade/UpgradeDialog.h"
#include "zezuvuro/ui/screen/dispensaryScreen/DispensaryScreen.h"

namespace zezuvuro {

void DispensaryTile::refresh(bool needsDataReset)
{
    JobTimerTile::refresh(needsDataReset);
    updateNotification();
}

void DispensaryTile::onPlayerInfoUpdated(const PlayerInfoUpdateEventData& change)
{
    JobTimerTile::onPlayerInfoUpdated(change);
    if (change.dispensarySlotInfoChanged)
        updateNotification();
}

void DispensaryTile::updateNotification()
{
    const Ref<DispensaryInfo> shop = shownFarm()->dispensary();
    requireLayoutItem<SpriteBase>("building.notification.body.icon")->setVisible(!isVisiting());
    requireLayoutItem<SpriteBase>("building.notification.body.goods")->setVisible(isVisiting());
    showBubble(shownLevel() > 0 && (isVisiting() ? shop->hasSaleItem() : shop->hasSoldSlot()));
}

void DispensaryTile::onButtonTouch()
{
    if (upgradeSequenceRunning() || explainLock())
        return;
    if (level() > 0 && !isTutorialFlagSet(TUTORIAL_FLAG_JOBS_OVERRIDE) && collectFinishedJob())
        return;
    if (level() > 0)
        DispensaryScreen::open();
    else
        UpgradeDialog::showDialog("dispensary");
}

} // namespace zezuvuro
