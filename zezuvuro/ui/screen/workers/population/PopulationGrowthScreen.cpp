#include "zezuvuro/ui/screen/workers/population/PopulationGrowthScreen.h"

#include "zezuvuro/ui/dialog/slacker/SlackerCapacityIncreaseDialog.h"
#include "zezuvuro/ui/hud/FloatingRewards.h"
#include "zezuvuro/ui/hud/Hud.h"
#include "zezuvuro/ui/screen/workers/population/PopulationOverlay.h"

namespace zezuvuro {

void PopulationGrowthScreen::open(PopulationGrowth growth, Ref<Hold> levelUpBlock)
{
    openScreen<PopulationGrowthScreen>(
        "populationGrowthScreen", SCREEN_LAYER_SCREENS_OVERLAY, [=](PopulationGrowthScreen& screen) {
            screen.own(levelUpBlock);
            screen._growth = growth;
            screen._overlay = screen.requireLayoutItem<PopulationOverlay>("populationOverlay");
            screen._overlay->show(growth.from);
        });
}

void PopulationGrowthScreen::onInComplete()
{
    FullScreen::onInComplete();
    if (!std::exchange(_hasPlayed, true))
        _overlay->play(_growth, method<&PopulationGrowthScreen::flyExperience>(this));
}

Ref<DisplayObject> PopulationGrowthScreen::generateModal()
{
    const Ref<DisplayObject> backdrop = FullScreen::generateModal();
    backdrop->setAlpha(0.92);
    return backdrop;
}

void PopulationGrowthScreen::flyExperience()
{
    own(Hud::holdState(HudState::experienceOnly));
    flyReward({.from = _overlay->slackerButtonCenter(),
        .type = "experience",
        .amount = _growth.xpReward,
        .onLanded = method<&PopulationGrowthScreen::onFloatingRewardComplete>(this)});
}

void PopulationGrowthScreen::onFloatingRewardComplete()
{
    _closeButton->setVisible(true);
    if (isOpen() && _growth.opensSlackerSlot())
        SlackerCapacityIncreaseDialog::open({});
}

} // namespace zezuvuro
