#include "zezuvuro/ui/screen/homeScreen/isometric/building/WorkshopTile.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaEvents.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/tutorial/TutorialFlags.h"
#include "zezuvuro/core/ZeZuvuroSounds.h"
#include "zezuvuro/data/serialization/dispensary/WorkshopInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/data/static/SequenceData.h"
#include "zezuvuro/ui/flow/ZeScreenManager.h"
#include "zezuvuro/ui/screen/homeScreen/FarmLife.h"
#include "zezuvuro/ui/screen/workshopScreen/WorkshopScreen.h"
#include "zezuvuro/ui/widget/PuppetView.h"

namespace zezuvuro {

void WorkshopTile::setupFromLayout(const Value& itemDescriptor)
{
    _introSequenceName = LayoutUtil::getStringValue(itemDescriptor, "introSequence");
    BuildingTile::setupFromLayout(itemDescriptor);
}

void WorkshopTile::init()
{
    _puppet = requireLayoutItem<PuppetView>("building.picture.workshop");
    hideWhileTutorialFlag(TUTORIAL_FLAG_HIDE_WORKSHOP);
    BuildingTile::init();
}

void WorkshopTile::refresh(bool needsDataReset)
{
    BuildingTile::refresh(needsDataReset);
    _puppet->setVisible(shownLevel() > 0);
    _puppet->show(shownFarm()->upgradeInfo()->hasCurrentUpgrade() ? "working" : "idle");
}

void WorkshopTile::onButtonTouch()
{
    if (explainLock())
        return CoreEngine::logFirstActionAfterTutorial("WorkshopLevelLocked", false);
    if (level() == 0)
        return build();
    CoreEngine::logFirstActionAfterTutorial("Workshop");
    sendAnalytic(make<QuentaActionEvent>("openUpgrades", ZeScreenManager::getAnalyticsSourceForCurrentScreen()));
    WorkshopScreen::open();
}

void WorkshopTile::build()
{
    CoreEngine::logFirstActionAfterTutorial("WorkshopUpgrade");
    player()->workshop()->upgrade();
    playEffect(ZeZuvuroSounds::upgrade);
    playSparkle(*this, {.animation = upgradeSparkleAnimation(), .place = upgradeSparklePosition()});
    if (const Ref<SequenceData> intro = SequenceData::findOrReport(_introSequenceName))
        intro->run();
}

} // namespace zezuvuro
