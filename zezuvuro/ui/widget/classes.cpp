/*
 * Enters the widget classes of this program in the class registry, each under a text name and
 * together with its base class. One package object collects them all, in groups for general
 * widgets, buttons, costs, scrolling containers and timers. Several classes, such as MarkedText
 * and CountdownTimer, have no include of their own here and come in through the headers of others.
 */
#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "zezuvuro/ui/widget/buttons/PriceButton.h"
#include "zezuvuro/ui/widget/buttons/TooltipAnimatedButton.h"
#include "zezuvuro/ui/widget/CelebrationBurst.h"
#include "zezuvuro/ui/widget/ConditionIcon.h"
#include "zezuvuro/ui/widget/costs/InputResourceDisplay.h"
#include "zezuvuro/ui/widget/costs/PriceDisplayField.h"
#include "zezuvuro/ui/widget/costs/RequirementItem.h"
#include "zezuvuro/ui/widget/costs/RequirementLayoutSprite.h"
#include "zezuvuro/ui/widget/CurrencyBalance.h"
#include "zezuvuro/ui/widget/FlowGroup.h"
#include "zezuvuro/ui/widget/ListHint.h"
#include "zezuvuro/ui/widget/OrdersScreenSelectorPanel.h"
#include "zezuvuro/ui/widget/scrollers/FeedbackScrollingGridContainer.h"
#include "zezuvuro/ui/widget/scrollers/ScrollingSwipeContainer.h"
#include "zezuvuro/ui/widget/SpeechBubble.h"
#include "zezuvuro/ui/widget/Spotlight.h"
#include "zezuvuro/ui/widget/timers/AwardProgressTimer.h"
#include "zezuvuro/ui/widget/timers/PieTimer.h"
#include "zezuvuro/ui/widget/timers/ProgressTimer.h"
#include "zezuvuro/ui/widget/timers/WaitingOverlay.h"
#include "zezuvuro/ui/widget/timers/ZeThreeSliceProgressBar.h"
#include "zezuvuro/ui/widget/ValueSelector.h"

// Each entry gives the class first and its base second, so a class that gets another parent needs
// its entry changed too. Where both stand in this list, the base comes before the derived class:
// CountdownTimer, then ProgressTimer, then AwardProgressTimer. Keep that order when adding
// entries.
void zezuvuro::registerWidgetClasses(base::ClassRegistry& classes)
{
    // The names below are plain strings, separate from the C++ identifiers: renaming a class in
    // C++ leaves its registered name as it was, and code or data that looks it up by name depends
    // on that string. SingleTapButton shows the difference, as a template made for ButtonBase that
    // is entered under the short name without its argument.
    ClassPackage package = classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.widget");
    package.add<CelebrationBurst, SpriteBase>("CelebrationBurst");
    package.add<ConditionIcon, SpriteBase>("ConditionIcon");
    package.add<MarkedText, SpriteBase>("MarkedText");
    package.add<CurrencyBalance, MarkedText>("CurrencyBalance");
    package.add<FlowGroup, SpriteBase>("FlowGroup");
    package.add<ListHint, SpriteBase>("ListHint");
    package.add<OrdersScreenSelectorPanel, SpriteBase>("OrdersScreenSelectorPanel");
    package.add<SpeechBubble, SpriteBase>("SpeechBubble");
    package.add<Spotlight, SpriteBase>("Spotlight");
    package.add<ValueSelector, SpriteBase>("ValueSelector");

    package.add<AnimatedButton, ButtonBase>("AnimatedButton");
    package.add<TooltipAnimatedButton, AnimatedButton>("TooltipAnimatedButton");
    package.add<ZeZuvuroButton, ThreeSliceButton>("ZeZuvuroButton");
    package.add<PriceButton, ZeZuvuroButton>("PriceButton");
    package.add<SingleTapButton<ButtonBase>, ButtonBase>("SingleTapButton");

    package.add<InputResourceDisplay, SpriteBase>("InputResourceDisplay");
    package.add<PriceDisplayField, SpriteBase>("PriceDisplayField");
    package.add<RequirementItem, SpriteBase>("RequirementItem");
    package.add<RequirementLayoutSprite, GridLayoutSprite>("RequirementLayoutSprite");

    package.add<FeedbackScrollingGridContainer, ScrollingGridContainer>("FeedbackScrollingGridContainer");
    package.add<ScrollingSettlingContainer, ScrollingContainer>("ScrollingSettlingContainer");
    package.add<ScrollingSwipeContainer, ScrollingSettlingContainer>("ScrollingSwipeContainer");

    package.add<CountdownTimer, SpriteBase>("CountdownTimer");
    package.add<ProgressTimer, CountdownTimer>("ProgressTimer");
    package.add<AwardProgressTimer, ProgressTimer>("AwardProgressTimer");
    package.add<NineSliceProgressTimer, CountdownTimer>("NineSliceProgressTimer");
    package.add<PieTimer, SpriteBase>("PieTimer");
    package.add<WaitingOverlay, SpriteBase>("WaitingOverlay");
    package.add<ZeThreeSliceProgressBar, ThreeSliceProgressBar>("ZeThreeSliceProgressBar");
}
