#include "zezuvuro/ui/dialog/upgrade/UpgradeFooter.h"

#include "corvex/ui/widget/ButtonBase.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/tutorial/TutorialFlags.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/dialog/upgrade/UpgradeDialog.h"
#include "zezuvuro/ui/widget/MarkedText.h"

namespace zezuvuro {

namespace {

bool isOfferWithheld(std::string_view building)
{
    if (building == "stash")
        return isTutorialFlagSet(TUTORIAL_FLAG_DISABLE_UPGRADE_STASH);
    return CoreEngine::playerInfo()->upgradeInfo()->isOnBuildingSite(building);
}

} // namespace

void UpgradeFooter::init()
{
    SpriteBase::init();
    const auto open = [this] { UpgradeDialog::showDialog(_building); };
    onTap(*this, "offer.upgradeButton", {this, open})->listen(ButtonBase::triggeredDisabled, {this, open});
    globalEvents()->listen(Events::UPGRADE_STARTED, method<&UpgradeFooter::refresh>(this));
    globalEvents()->listen(Events::UPGRADE_COMPLETE, method<&UpgradeFooter::refresh>(this));
}

void UpgradeFooter::show(std::string_view building)
{
    _building = building;
    refresh();
}

void UpgradeFooter::refresh()
{
    const UpgradeBuildingIdentifier building(_building);
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    const Ref<UpgradeData> next = building.nextLevelData();
    const bool isRunning = player->upgradeInfo()->isCurrentlyUpgrading(building);
    const bool mayOffer = !isRunning && !isOfferWithheld(_building);
    const bool isLocked = next && !next->canUpgrade(*player, false);
    const auto show = [this](std::string_view id, bool isShown) {
        if (const Ref<DisplayObject> item = getLayoutItem(id))
            item->setVisible(isShown);
    };
    show("running", isRunning);
    show("offer", mayOffer && next);
    show("offer.text", !isLocked);
    show("offer.lockedText", isLocked);
    show("lastLevelText", mayOffer && !next);
    requireLayoutItem<ButtonBase>("offer.upgradeButton")->setEnabled(!isLocked);
    if (const auto text = findLayoutItem<MarkedText>("offer.lockedText"); text && isLocked)
        text->setTextId("UPGRADE_LATER", Value::record({{"level", next->unlockLevel}}));
}

} // namespace zezuvuro
