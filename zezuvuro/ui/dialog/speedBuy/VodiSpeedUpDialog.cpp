#include "zezuvuro/ui/dialog/speedBuy/VodiSpeedUpDialog.h"

#include "corvex/ui/widget/TextField.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/dialog/upgrade/LevelLook.h"
#include "zezuvuro/ui/widget/AwardIcon.h"
#include "zezuvuro/ui/widget/timers/ProgressTimer.h"

#include <cmath>

namespace zezuvuro {

void VodiSpeedUpDialog::bindPaper()
{
    _progress = requireLayoutItem<ProgressTimer>("vodiWindow.currentUpgradeProgress");
    globalEvents()->listen(Events::UPGRADE_COMPLETE, method<&VodiSpeedUpDialog::onUpgradeComplete>(this));
}

void VodiSpeedUpDialog::showOffer(const Offer& /*offer*/)
{
    const LevelLook look = LevelLook::of(*CoreEngine::playerInfo()->upgradeInfo()->currentUpgrade(), LevelLook::next);
    requireLayoutItem<AwardIcon>("vodiWindow.currentUpgradeBanner")->showImage(look.icon);
    requireLayoutItem<DisplayObject>("vodiWindow.starContainer")->setVisible(look.star > 0);
    requireLayoutItem<TextField>("vodiWindow.starContainer.levelText")->setText(numberToText(look.star.value_or(0)));
}

Ref<TextField> VodiSpeedUpDialog::timerText() const
{
    return _progress->timerText();
}

void VodiSpeedUpDialog::showTimeLeft(double seconds)
{
    _progress->setSecondsRemaining(
        toInt32(std::ceil(seconds)), CoreEngine::playerInfo()->upgradeInfo()->totalUpgradeSeconds());
}

void VodiSpeedUpDialog::onUpgradeComplete()
{
    if (!CoreEngine::playerInfo()->upgradeInfo()->hasCurrentUpgrade())
        close();
}

} // namespace zezuvuro
