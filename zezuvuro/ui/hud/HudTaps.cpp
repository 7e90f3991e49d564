#include "zezuvuro/ui/hud/HudTaps.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaEvents.h"
#include "corvex/ui/widget/ButtonGroup.h"
#include "corvex/ui/widget/TextField.h"
#include "zezuvuro/analytics/AnalyticEvents.h"
#include "zezuvuro/analytics/FirebaseTraces.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/dialogs/ScreenLayers.h"
#include "zezuvuro/core/karma/KarmaManager.h"
#include "zezuvuro/core/quests/LimitedTimeQuestManager.h"
#include "zezuvuro/core/quests/QuestManager.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/store/PromotionManager.h"
#include "zezuvuro/core/tutorial/TutorialFlags.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/rewards/GachaChestInfo.h"
#include "zezuvuro/ui/dialog/offers/CrossPromoDialog.h"
#include "zezuvuro/ui/dialog/speedBuy/EmeraldPotDialog.h"
#include "zezuvuro/ui/flow/karmaEntry.h"
#include "zezuvuro/ui/flow/Visits.h"
#include "zezuvuro/ui/flow/ZeScreenManager.h"
#include "zezuvuro/ui/hud/element/CollectionButton.h"
#include "zezuvuro/ui/hud/element/CornerStoreButton.h"
#include "zezuvuro/ui/hud/element/CrossPromoButton.h"
#include "zezuvuro/ui/hud/element/CurrencyBar.h"
#include "zezuvuro/ui/hud/element/EmeraldPotButton.h"
#include "zezuvuro/ui/hud/element/GiftBoxButton.h"
#include "zezuvuro/ui/hud/element/KarmaWidget.h"
#include "zezuvuro/ui/hud/element/LevelPotLeaf.h"
#include "zezuvuro/ui/hud/element/SliderButton.h"
#include "zezuvuro/ui/hud/element/SmartPhoneButton.h"
#include "zezuvuro/ui/hud/element/StashButton.h"
#include "zezuvuro/ui/hud/Hud.h"
#include "zezuvuro/ui/screen/achievementScreen/AchievementScreen.h"
#include "zezuvuro/ui/screen/cardCollectionScreen/CardCollectionScreen.h"
#include "zezuvuro/ui/screen/giftBox/GiftBoxScreen.h"
#include "zezuvuro/ui/screen/questScreen/nextQuestText.h"
#include "zezuvuro/ui/screen/questScreen/QuestSelectScreen.h"
#include "zezuvuro/ui/screen/stashScreen/StashScreen.h"
#include "zezuvuro/ui/screen/store/CornerStore.h"

namespace zezuvuro {

namespace {

std::string storeFocus()
{
    if (const Value focus = getTutorialFlag(TUTORIAL_FLAG_CORNER_STORE_FOCUS_ID); focus.isText())
        return toText(focus);
    if (CoreEngine::playerInfo()->gachaChest()->isAnyFreeChestAvailable())
        return "STORE_ELEMENT_GACHA_CHESTS";
    return PromotionManager::instance()->isPromoAvailable() ? "STORE_ELEMENT_BUNDLES" : "";
}

} // namespace

void HudTaps::onConstruct()
{
    _levelBubble.bind(_hud.levelSpeechBubble());
    _questBubble.bind(_hud.sliderButton()->requireLayoutItem<SpeechBubble>("animationPanel.questButton.speechBubble"));

    const Ref<ButtonGroup> group = Hud::mainButtonGroup();
    const auto onTap = [&](const Ref<ButtonBase>& button, EventListener handler) {
        button->listen(ButtonBase::triggered, std::move(handler));
        group->addButton(button);
    };
    onTap(_hud.sliderButton(), method<&HudTaps::onSliderButtonClick>(this));
    onTap(_hud.levelPotLeaf(), method<&HudTaps::onLevelPotLeafClick>(this));
    onTap(_hud.karmaWidget()->karmaButton(), method<&HudTaps::onKarmaButtonClick>(this));
    onTap(_hud.giftBoxButton(), method<&HudTaps::onGiftBoxClick>(this));
    onTap(_hud.crossPromoButton(), method<&HudTaps::onCrossPromoClick>(this));
    onTap(_hud.emeraldPotButton(), method<&HudTaps::onEmeraldPotClick>(this));
    onTap(_hud.stashButton(), method<&HudTaps::onStashClick>(this));
    onTap(_hud.collectionButton(), method<&HudTaps::onCollectionClick>(this));
    onTap(_hud.cornerStoreButton(), method<&HudTaps::onCornerStoreButtonClick>(this));
    onTap(_hud.homeButton(), [] { returnHome(); });
    onTap(_hud.returnButton(), [] { ZeScreenManager::instance()->openHomeScreen(); });

    // These answer their taps themselves.
    group->addButton(_hud.coinsDisplay()->button());
    group->addButton(_hud.zizazuviDisplay()->button());
    group->addButton(_hud.smartPhoneButton()->button());
    for (const Ref<ButtonBase>& button : _hud.smartPhoneButton()->smartPhonePopOut()->buttons())
        group->addButton(button);
}

void HudTaps::onLevelPotLeafClick()
{
    if (!_hud.levelPotLeaf()->isPersistantMode())
        return;
    _hud.levelSpeechBubble()->refresh();
    _levelBubble.show();
}

// The slider

void HudTaps::onSliderButtonClick()
{
    const std::string& face = _hud.sliderButton()->currentButtonId();
    if (face == SliderButton::QUEST_BUTTON) {
        onQuestClick();
    } else if (face == SliderButton::ACHIEVEMENT_BUTTON) {
        CoreEngine::logFirstActionAfterTutorial("Achievements");
        ScreenManager::instance()->popAllScreens(SCREEN_LAYER_SCREENS);
        AchievementScreen::open();
    }
}

void HudTaps::onQuestClick()
{
    if (isTutorialFlagSet(TUTORIAL_FLAG_DISABLE_QUEST_BUTTON))
        return;
    CoreEngine::logFirstActionAfterTutorial("Quest");
    if (QuestManager::instance()->hasActiveQuests()
        || LimitedTimeQuestManager::instance()->hasCurrentlyRunningQuestChain()
        || LimitedTimeQuestManager::instance()->hasQuestPendingCompletion()) {
        QuestSelectScreen::open();
    } else if (const std::string text = nextQuestText(); !text.empty()) {
        if (LimitedTimeQuestManager::instance()->getNextQuestChainStart()
            <= 0) // The text names the level of the next quest.
            QuestManager::instance()->hasUnviewedQuests = false;
        _questBubble.bubble()->textBox()->setText(text);
        _questBubble.show();
    }
}

// Shortcuts

void HudTaps::onKarmaButtonClick()
{
    if (!_hud.karmaWidget()->isPersistant())
        return;
    CoreEngine::logFirstActionAfterTutorial("Karma");
    if (KarmaManager::instance()->isBusy()) {
        _hud.karmaWidget()->showBusySpeechBubble();
    } else if (CoreEngine::playerInfo()->profileName.empty()) {
        askForKarmaName("karmaButton", method<&HudTaps::onKarmaButtonClick>(this));
    } else {
        enterKarma("karmaButton");
    }
}

void HudTaps::onGiftBoxClick()
{
    if (!_hud.giftBoxButton()->isPersistantMode())
        return;
    FirebaseTraces::instance()->add("gift_box_screen_open", FirebaseTraces::When::firstTimeOnly);
    CoreEngine::logFirstActionAfterTutorial("GiftBox");
    GiftBoxScreen::open();
}

void HudTaps::onCrossPromoClick()
{
    CoreEngine::logFirstActionAfterTutorial("CrossPromo");
    CrossPromoDialog::open();
    sendAnalytic(make<UiEvent>("crossPromo", "buttonPressed"));
    _hud.crossPromoButton()->onCrossPromoDialogOpened();
}

void HudTaps::onEmeraldPotClick()
{
    CoreEngine::logFirstActionAfterTutorial("EmeraldPot");
    EmeraldPotDialog::open({.onWatched = [] { CoreEngine::playerInfo()->increaseEmeraldPotCountdown(); }});
    sendAnalytic(make<UiEvent>("emeraldPot", "buttonPressed"));
}

void HudTaps::onStashClick()
{
    CoreEngine::logFirstActionAfterTutorial("Stash");
    if (_hud.stashButton()->isPersistantMode() && !isTutorialFlagSet(TUTORIAL_FLAG_DISABLE_STASH_BUTTON))
        StashScreen::open();
}

void HudTaps::onCollectionClick()
{
    CoreEngine::logFirstActionAfterTutorial("CardCollection");
    if (_hud.collectionButton()->isPersistantMode())
        CardCollectionScreen::open();
}

void HudTaps::onCornerStoreButtonClick()
{
    CoreEngine::logFirstActionAfterTutorial("Store");
    openStore(storeFocus());
}

void HudTaps::openStore(std::string_view focusElement)
{
    CornerStore::openStore(focusElement);
}

} // namespace zezuvuro
