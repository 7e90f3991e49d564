#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "corvex/ui/widget/ButtonBase.h"
#include "zezuvuro/ui/hud/element/CollectionButton.h"
#include "zezuvuro/ui/hud/element/CornerStoreButton.h"
#include "zezuvuro/ui/hud/element/CrossPromoButton.h"
#include "zezuvuro/ui/hud/element/CurrencyBar.h"
#include "zezuvuro/ui/hud/element/EmeraldPotButton.h"
#include "zezuvuro/ui/hud/element/GiftBoxButton.h"
#include "zezuvuro/ui/hud/element/KarmaWidget.h"
#include "zezuvuro/ui/hud/element/LevelPotLeaf.h"
#include "zezuvuro/ui/hud/element/QuestButtonPuppet.h"
#include "zezuvuro/ui/hud/element/SliderButton.h"
#include "zezuvuro/ui/hud/element/SmartPhoneButton.h"
#include "zezuvuro/ui/hud/element/StashButton.h"
#include "zezuvuro/ui/hud/element/TimerPill.h"
#include "zezuvuro/ui/hud/element/VisitingPanel.h"
#include "zezuvuro/ui/hud/FloatingReward.h"
#include "zezuvuro/ui/hud/Hud.h"

void zezuvuro::registerHudClasses(base::ClassRegistry& classes)
{
    ClassPackage package = classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.hud");
    package.add<FloatingReward, SpriteBase>("FloatingReward");
    // Tutorials address these as "hud.homeButton" and so on.
    package.add<Hud, ScreenBase>("Hud")
        .member<&Hud::coinsDisplay>("coinsDisplay")
        .member<&Hud::zizazuviDisplay>("zizazuviDisplay")
        .member<&Hud::levelPotLeaf>("levelPotLeaf")
        .member<&Hud::stashButton>("stashButton")
        .member<&Hud::sliderButton>("sliderButton")
        .member<&Hud::giftBoxButton>("giftBoxButton")
        .member<&Hud::crossPromoButton>("crossPromoButton")
        .member<&Hud::collectionButton>("collectionButton")
        .member<&Hud::karmaWidget>("karmaWidget")
        .member<&Hud::cornerStoreButton>("cornerStoreButton")
        .member<&Hud::homeButton>("homeButton")
        .member<&Hud::returnButton>("returnButton")
        .member<&Hud::smartPhoneButton>("smartPhoneButton")
        .member<&Hud::moveModeSellButton>("moveModeSellButton")
        .member<&Hud::moveModeCancelButton>("moveModeCancelButton")
        .member<&Hud::moveModeConfirmButton>("moveModeConfirmButton")
        .member<&Hud::moveModePurchaseButton>("moveModePurchaseButton")
        .member<&Hud::moveModeFlipButton>("moveModeFlipButton")
        .member<&Hud::moveModeStorageButton>("moveModeStorageButton");

    ClassPackage elements = classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.hud.element");
    elements.add<CoinBar, SpriteBase>("CoinBar");
    elements.add<ZizazuviBar, SpriteBase>("ZizazuviBar");
    elements.add<LevelPotLeaf, AnimatedButton>("LevelPotLeaf");
    elements.add<LevelSpeechBubble, SpeechBubble>("LevelSpeechBubble");
    elements.add<StashButton, AnimatedButton>("StashButton");
    elements.add<SliderButton, AnimatedButton>("SliderButton");
    elements.add<QuestButtonPuppet, SpriteBase>("QuestButtonPuppet");
    elements.add<GiftBoxButton, AnimatedButton>("GiftBoxButton");
    elements.add<CollectionButton, AnimatedButton>("CollectionButton");
    elements.add<CornerStoreButton, AnimatedButton>("CornerStoreButton");
    elements.add<CrossPromoButton, AnimatedButton>("CrossPromoButton");
    elements.add<EmeraldPotButton, AnimatedButton>("EmeraldPotButton");
    elements.add<KarmaWidget, SpriteBase>("KarmaWidget");
    elements.add<SmartPhoneButton, SpriteBase>("SmartPhoneButton");
    elements.add<SmartPhonePopOut, SpriteBase>("SmartPhonePopOut");
    elements.add<VisitingPanel, SpriteBase>("VisitingPanel");
    elements.add<TimerPill, ThreeSliceSprite>("TimerPill");
}
