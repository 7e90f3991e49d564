#include "zezuvuro/ui/dialog/gachaChest/GachaChestAwardDialog.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/rewards/ConsolidatedAwards.h"
#include "zezuvuro/data/static/GachaChestData.h"
#include "zezuvuro/data/static/WorkerData.h"
#include "zezuvuro/rules/CardStep.h"
#include "zezuvuro/ui/dialog/gachaChest/ChestPrize.h"
#include "zezuvuro/ui/dialog/gachaChest/GachaChestAwardDialogCounter.h"
#include "zezuvuro/ui/dialog/gachaChest/GachaChestSummaryDialog.h"
#include "zezuvuro/ui/dialog/rewards/celebration.h"
#include "zezuvuro/ui/flow/ZeScreenManager.h"
#include "zezuvuro/ui/widget/cards/GizmoCard.h"
#include "zezuvuro/ui/widget/cards/GizmoCardLevelDisplay.h"
#include "zezuvuro/ui/widget/CelebrationBurst.h"
#include "zezuvuro/ui/widget/figures/PuppetIcons.h"

namespace zezuvuro {

namespace {

/// The layouts of the screens over which a chest may open.
constexpr std::string_view CHEST_SCREENS[] = {ZeScreenManager::HOME_SCREEN, ZeScreenManager::GROW_OP_SCREEN,
    "cornerStore", "giftBoxScreen", "gachaChestPurchaseInfoDialog", "gachaChestClaimInfoDialog",
    "gachaChestSummaryDialog", "oddsListDialog"};

/// Empty unless the cards are enough for something.
std::string_view hintForCard(std::string_view gizmoId)
{
    const Ref<GizmoData> gizmo = GizmoData::getGizmoById(gizmoId);
    if (!gizmo || !CardStep(gizmo).isPossible())
        return "";
    return CardStep(gizmo).owned() ? "GACHA_AWARD_GIZMO_UPGRADE_AVAILABLE" : "GACHA_AWARD_GIZMO_UNLOCK_AVAILABLE";
}

} // namespace

void GachaChestAwardDialog::open(const PopupDialogs::OpenedChest& opened, Callback<void(bool)> onReady)
{
    const auto fill = [opened, onReady](GachaChestAwardDialog& dialog) {
        dialog.setup(opened);
        dialog._onReady = onReady;
    };
    openScreen<GachaChestAwardDialog>("gachaChestAwardDialog", ScreenManager::SCREEN_LAYER_DIALOG, fill,
        {.onFailed = unowned([onReady] { onReady(false); })});
}

bool GachaChestAwardDialog::canOpenNow()
{
    const Ref<ScreenManager> screens = ScreenManager::instance();
    const Ref<ScreenBase> top = screens->getCurrentScreen(screens->getTopLayerName());
    return std::ranges::any_of(
        CHEST_SCREENS, [&](std::string_view layout) { return ZeScreenManager::isScreen(top, layout); });
}

void GachaChestAwardDialog::setupFromLayout(const Value& itemDescriptor)
{
    _floatFrom = LayoutUtil::getPointValue(itemDescriptor, "floatFromPoint");
    _floatTo = LayoutUtil::getPointValue(itemDescriptor, "floatToPoint");
    Dialog::setupFromLayout(itemDescriptor);
}

void GachaChestAwardDialog::init()
{
    Dialog::init();
    _chest = requireLayoutItem<PuppetView>("gachaChestPuppetContainer");
    _prize = requireLayoutItem<ChestPrize>("rewardContainer");
    _description = requireLayoutItem<SpriteBase>("descriptionContainer");
    _counter = _description->requireLayoutItem<GachaChestAwardDialogCounter>("gachaChestAwardDialogCounter");
    onTap("skipButton", method<&GachaChestAwardDialog::onSkipButtonPressed>(this));
    onBackKey(method<&GachaChestAwardDialog::onSkipButtonPressed>(this));
}

void GachaChestAwardDialog::setup(const PopupDialogs::OpenedChest& opened)
{
    _chest->setFramesPerSecond(GachaChestIcon::FRAMERATE);
    _chest->load(opened.chest->puppetName(), PuppetView::Parts::asNeeded);
    _chest->show(opened.chest->getAnimationName("OPENING"));
    _opened = opened;
    _remaining.assign(opened.awards->getAwards().begin(), opened.awards->getAwards().end());
    pulseRemainingCount();
}

void GachaChestAwardDialog::onUpdateAfterChildren(double millis)
{
    Dialog::onUpdateAfterChildren(millis);
    // Not in setup(): the dialogs that close on this news would uncover the farm before this one is on its layer.
    _onReady.callOnce(true);
    if (_opened.awards && _phase == Phase::loading && (_chest->isReady() || _chest->hasFailed())) {
        _phase = Phase::pause;
        playEffect(RewardSounds::chestOpen);
        schedule(0.4, method<&GachaChestAwardDialog::showNextAward>(this));
    }
}

void GachaChestAwardDialog::onSkipButtonPressed()
{
    if (_phase == Phase::flying)
        skip();
    else if (_phase == Phase::landed)
        showNextAward();
}

/// Replaces the step that was to come.
void GachaChestAwardDialog::schedule(double seconds, Callback<> step)
{
    if (_nextStep)
        removeAnimatable(_nextStep);
    _nextStep = delayCall(seconds, std::move(step));
}

// The way of one award

void GachaChestAwardDialog::showNextAward()
{
    if (_remaining.empty()) {
        _phase = Phase::pause;
        playEffect(ZeZuvuroSounds::collect);
        return GachaChestSummaryDialog::open(std::exchange(_opened, {}), {this, [this] { dismiss(); }});
    }
    _award = _remaining.front();
    _remaining.pop_front();
    _phase = Phase::flying;
    _prizeMotion.play(_prize, {{0.4, "easeInBack", {.scale = 0}}});
    _descriptionMotion.play(_description, {{0.4, "linear", {.alpha = 0}}});
    schedule(0.4, method<&GachaChestAwardDialog::launch>(this));
}

void GachaChestAwardDialog::launch()
{
    _prize->setup(_award);
    _prize->card()->setRevealed(false);
    if (_award->type() == "card")
        _prize->card()->levelDisplay()->setCurrentCardsImmediate(ownedCards() - _award->quantity());
    showDescription();
    _prize->setPosition(_floatFrom);
    _prize->setScale(0);
    _prizeMotion.play(_prize, {{0.5, "easeIn", {.scale = 1, .position = _floatTo}}});
    delayCall(0.32, unowned([] { playEffect(ZeZuvuroSounds::spiderMiteSpawn); }));
    schedule(0.5, method<&GachaChestAwardDialog::land>(this));
}

void GachaChestAwardDialog::land()
{
    pulseRemainingCount();
    requireLayoutItem<CelebrationBurst>("burst")->throwConfetti();
    const bool isCard = _prize->card()->visible();
    if (isCard) {
        _prize->card()->revealCard();
        playEffect(RewardSounds::cardFlip);
    } else {
        _phase = Phase::landed;
    }
    _description->setX(-_description->width());
    _descriptionMotion.play(_description, {{0.4, "easeOut", {.alpha = 1, .position = Point{0, _description->y()}}}});
    schedule(isCard ? 0.6 : 0.4, method<&GachaChestAwardDialog::count>(this));
}

void GachaChestAwardDialog::count()
{
    _phase = Phase::landed;
    if (_award->type() == "card")
        _prize->card()->levelDisplay()->setCurrentCards(ownedCards());
    else
        _counter->animateNumber();
}

void GachaChestAwardDialog::skip()
{
    _prizeMotion.stop();
    _prize->setup(_award);
    _prize->card()->skipRevealAnimation();
    _prize->setPosition(_floatTo);
    _prize->setScale(1);

    _descriptionMotion.stop();
    showDescription();
    _counter->skipAnimation();
    _description->setX(0);
    _description->setAlpha(1);

    pulseRemainingCount();
    _phase = Phase::pause;
    schedule(0.3, {this, [this] { _phase = Phase::landed; }});
}

// What it shows

void GachaChestAwardDialog::showDescription()
{
    const auto show = [&](std::string_view id, std::string_view text) {
        _description->requireLayoutItem<TextField>(id)->setTextId(text);
    };
    const auto slacker = _award->type() == "slacker" ? WorkerData::getWorkerById(_award->item) : nullptr;
    const std::string category = _award->category();
    show("titleText", _award->simpleName());
    show("categoryText", category);
    show("upgradeText", _award->type() == "card" ? hintForCard(_award->item) : "");
    show("workerDescriptionText", slacker ? slacker->descriptionTextId() : "");
    _counter->setAward(*_award);
    _description->getLayoutItem("paper")->setVisible(!category.empty() || _counter->visible());
}

void GachaChestAwardDialog::pulseRemainingCount()
{
    const auto badge = requireLayoutItem<SpriteBase>("remainingRewardContainer");
    badge->requireLayoutItem<TextField>("remainingRewardText")->setText(concat({_remaining.size()}));
    badge->setScale(1.2);
    _countMotion.play(badge, {{0.3, "easeOut", {.scale = 1}}});
}

int GachaChestAwardDialog::ownedCards() const
{
    return CoreEngine::playerInfo()->cardCollection()->getCardQuantityById(_award->item);
}

void GachaChestAwardDialog::onDispose()
{
    _nextStep = nullptr;
    Dialog::onDispose();
    // For a dialog that was taken away before its summary.
    _onReady.callOnce(false);
    GachaChestSummaryDialog::finishOpening(_opened);
}

} // namespace zezuvuro
