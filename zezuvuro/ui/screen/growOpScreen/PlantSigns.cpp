#include "zezuvuro/ui/screen/growOpScreen/PlantSigns.h"

#include "base/Convert.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/TextField.h"
#include "corvex/utils/TimeUtils.h"
#include "stage/Tween.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/tutorial/TutorialFlags.h"
#include "zezuvuro/data/serialization/growOp/PendingSpiderMiteRewardData.h"
#include "zezuvuro/data/serialization/growOp/PlotInfo.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/data/static/PlantData.h"
#include "zezuvuro/rules/plots.h"
#include "zezuvuro/ui/widget/AwardIcon.h"
#include "zezuvuro/ui/widget/typedText.h"

#include <algorithm>

namespace zezuvuro {

void PlantSigns::setupFromLayout(const Value& itemDescriptor)
{
    _pendingRewardYPositions =
        LayoutUtil::getArrayValue(itemDescriptor, "pendingRewardYPositions", Value::list({0, 0, 0}));
    SpriteBase::setupFromLayout(itemDescriptor);
}

void PlantSigns::init()
{
    SpriteBase::init();
    const auto glow = requireLayoutItem<SpriteBase>("pendingReward.bg");
    const auto pulse = make<Tween>(glow, 1);
    pulse->scaleTo(glow->scaleX() * 0.85);
    pulse->setRepeat(Tween::Repeat::backAndForth);
    addAnimatable(pulse);
}

void PlantSigns::refresh(const PlotInfo& plot)
{
    const bool isHome = !CoreEngine::isVisiting();
    const bool showsReward = isHome && plot.hasPlant() && plot.potentialSpiderMiteReward();
    const bool isPlain = isGrowing(plot) && !showsReward;
    const auto show = [this](std::string_view id, bool isShown) {
        requireLayoutItem<SpriteBase>(id)->setVisible(isShown);
    };

    show("pendingReward", showsReward);
    if (showsReward)
        showPendingReward(plot);

    const bool hasOffer = plot.hasPlant() && plot.hasHelpOffer();
    show("helpBubble", isHome && hasOffer && !showsReward);
    if (isHome && hasOffer)
        requireLayoutItem<TextField>("helpBubble.content")
            ->setTextString(nameOrStandIn(toText(plot.getHelpOffer()["helperName"])));
    show("helpRequested", isPlain && !hasOffer && plot.hasRequestedHelp());
    show("helpRequested.plantNotificationActive", !isHome);
    show("helpRequested.plantNotificationInactive", isHome);

    if (isGrowing(plot) && std::exchange(_iconName, plot.plantData()->icon) != plot.plantData()->icon)
        requireLayoutItem<AwardIcon>("plantIcon")->showImage(_iconName);
    updateTimer(plot);
}

void PlantSigns::showPendingReward(const PlotInfo& plot)
{
    const std::string_view stage = plot.getCurrentSeedlingState();
    const std::size_t place = stage == PlotInfo::SEEDLING_STATE_SAPLING ? 2
        : stage == PlotInfo::SEEDLING_STATE_SPROUT                      ? 1
                                                                        : 0;
    requireLayoutItem<SpriteBase>("pendingReward")->setY(toNumber(_pendingRewardYPositions[place]));
    requireLayoutItem<AwardIcon>("pendingReward.icon")->show(*plot.potentialSpiderMiteReward()->awardData);
}

void PlantSigns::updateTimer(const PlotInfo& plot)
{
    std::optional<int> seconds;
    if (isGrowing(plot) && !isTutorialFlagSet(TUTORIAL_FLAG_HIDE_GROW_TIMER))
        seconds = plot.getGrowTimeRemainingForDisplay();
    if (std::exchange(_shownSeconds, seconds) == seconds)
        return;
    requireLayoutItem<SpriteBase>("timer")->setVisible(seconds.has_value());
    requireLayoutItem<SpriteBase>("plantIcon")->setVisible(seconds && !plot.plantData()->isMysterySeed);
    if (seconds)
        requireLayoutItem<TextField>("timer.timerText")
            ->setTextId(
                "PLANT_TIME_REMAINING", Value::record({{"time", TimeUtils::countdownText(std::max(1, *seconds))}}));
}

Point PlantSigns::pendingRewardPosition() const
{
    return requireLayoutItem<SpriteBase>("pendingReward")->localToGlobal({});
}

} // namespace zezuvuro
