#include "zezuvuro/ui/hud/Hud.h"

#include "corvex/ui/layout/Layout.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/ButtonGroup.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/HudLink.h"
#include "zezuvuro/core/tutorial/TutorialManager.h"
#include "zezuvuro/core/tutorial/TutorialScope.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"
#include "zezuvuro/ui/hud/ButtonSlides.h"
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
#include "zezuvuro/ui/hud/element/VisitingPanel.h"
#include "zezuvuro/ui/hud/FloatingRewardManager.h"
#include "zezuvuro/ui/hud/FloatingRewards.h"
#include "zezuvuro/ui/hud/HudLooks.h"
#include "zezuvuro/ui/hud/HudNotices.h"
#include "zezuvuro/ui/hud/HudTaps.h"
#include "zezuvuro/ui/hud/ScreenTransitionEffect.h"

namespace zezuvuro {

namespace {

constexpr double secondsToFadeIn = 0.15;

/// The HUD owns its link, so the model reaches a plain HudLink again once the HUD has ended.
class LinkToHud : public HudLink {
public:
    explicit LinkToHud(Hud& linked) : hud(linked) {}

    Ref<Object> showReward(const AwardData& award, const RewardShow& show) override
    {
        RewardFlight flight = flightOf(award, show.from.value_or(stageCenter()));
        flight.sendToGiftBox = show.toGiftBox;
        flight.onLanded = show.onLanded;
        flight.delaySeconds = show.delaySeconds;
        return zezuvuro::showReward(std::move(flight));
    }
    void expectReward(std::string_view currency) override
    {
        if (const Ref<CurrencyBar> counter = hud.counterOf(currency))
            counter->expectReward();
    }
    void validateCounters() override
    {
        hud.coinsDisplay()->validateCount();
        hud.zizazuviDisplay()->validateCount();
    }
    void playGiftBoxGleam() override { hud.giftBoxButton()->playGleam(true); }
    void showGiftBoxButton(bool isVisible) override { hud.giftBoxButton()->setVisible(isVisible); }
    void updateStoreButton() override { hud.cornerStoreButton()->updateState(); }

    Hud& hud;
};

/// A service and not a member of the HUD, so that the map's buildings can join it whether there is a HUD or not.
class MainButtonGroup : public ButtonGroup {
public:
    static constexpr Life life = Life::untilAnyRestart;

    Ref<Hold> lock()
    {
        addLock(lockName);
        return _locks.take({this, [this] { removeLock(lockName); }});
    }

private:
    static constexpr const char* lockName = "hold";

    HoldCounter _locks;
};

Ref<Hold> holdOnNothing()
{
    return make<Hold>(WeakCallback<>());
}

/// For groups in which nothing has to go on while they are hidden.
void setActive(SpriteBase& group, bool isActive)
{
    group.setVisible(isActive);
    group.setDoUpdate(isActive);
}

} // namespace

Ref<Hud> Hud::current()
{
    const Ref<LinkToHud> link = as<LinkToHud>(Runtime::current().serviceIfMade<HudLink>());
    return link && !link->hud.isEnding() ? &link->hud : nullptr;
}

// Building

void Hud::setupFromLayout(const Value& itemDescriptor)
{
    const Value counters = LayoutUtil::getDictionaryValue(itemDescriptor, "minimalHud");
    _counterShift = toNumber(counters["xOffset"]);
    _counterGuestOffset = toNumber(counters["guestOffsetY"]);
    _guestOffset = LayoutUtil::getNumberValue(itemDescriptor, "guestOffsetY");
    _noticePlaceOverTitle = LayoutUtil::readPoint(LayoutUtil::getDictionaryValue(itemDescriptor, "noticesOverTitle"));
    bindElements();
    _slides = make<ButtonSlides>(*this, LayoutUtil::getDictionaryValue(itemDescriptor, "hiddenOffsets"));
    ScreenBase::setupFromLayout(itemDescriptor);
}

void Hud::bindElements()
{
    _topHud = requireLayoutItem<SpriteBase>("topHud");
    _levelPotLeaf = _topHud->requireLayoutItem<LevelPotLeaf>("levelPotLeaf");
    _levelSpeechBubble = _topHud->requireLayoutItem<LevelSpeechBubble>("levelSpeechBubble");
    _sliderButton = _topHud->requireLayoutItem<SliderButton>("sliderButton");
    _noticePlace = _sliderButton->position();
    _giftBoxButton = _topHud->requireLayoutItem<GiftBoxButton>("giftBoxButton");
    _crossPromoButton = _topHud->requireLayoutItem<CrossPromoButton>("crossPromoButton");
    _emeraldPotButton = _topHud->requireLayoutItem<EmeraldPotButton>("emeraldPotButton");
    _rightEdge = _topHud->requireLayoutItem<SpriteBase>("rightEdge");
    _stashButton = _rightEdge->requireLayoutItem<StashButton>("stashButton");
    _collectionButton = _rightEdge->requireLayoutItem<CollectionButton>("collectionButton");

    _minimalHud = requireLayoutItem<SpriteBase>("minimalHud");
    _coinBar = _minimalHud->requireLayoutItem<CoinBar>("coins");
    _zizazuviBar = _minimalHud->requireLayoutItem<ZizazuviBar>("zizazuvi");

    _bottomHud = requireLayoutItem<SpriteBase>("bottomHud");
    _cornerStoreButton = _bottomHud->requireLayoutItem<CornerStoreButton>("cornerStoreButton");
    _homeButton = _bottomHud->requireLayoutItem<ButtonBase>("homeButton");
    _returnButton = _bottomHud->requireLayoutItem<ButtonBase>("returnButton");
    _smartPhoneButton = _bottomHud->requireLayoutItem<SmartPhoneButton>("smartPhoneButton");

    _karmaWidget = requireLayoutItem<KarmaWidget>("karmaWidget");
    _visitingPanel = requireLayoutItem<VisitingPanel>("visitingPanel");

    _moveHud = requireLayoutItem<SpriteBase>("moveHud");
    const auto moveButton = [&](std::string_view id) { return _moveHud->requireLayoutItem<ButtonBase>(id); };
    _moveBar = {.sell = moveButton("sellButton"),
        .cancel = moveButton("cancelButton"),
        .confirm = moveButton("confirmButton"),
        .purchase = moveButton("purchaseButton"),
        .flip = moveButton("flipButton"),
        .storage = moveButton("storageButton")};
}

void Hud::init()
{
    ScreenBase::init();
    own(make<HudTaps>(*this));
    own(make<HudNotices>(_sliderButton));
    _floatingRewardManager = make<FloatingRewardManager>(*this);
    _screenTransitionEffect =
        own(make<ScreenTransitionEffect>(unowned([] { globalEvents()->dispatch(Events::HUD_READY); })));

    globalEvents()->listen(Events::PLAYER_INFO_UPDATED, method<&Hud::onPlayerInfoUpdated>(this));
    globalEvents()->listen(Events::CURRENT_FARM_CHANGED, method<&Hud::onCurrentFarmChanged>(this));
    globalEvents()->listen(Events::TUTORIAL_COMPLETE, method<&Hud::onTutorialComplete>(this));
    for (const HudButton button : {HudButton::home, HudButton::returnToMap})
        _slides->setVisible(button, false, {.animate = false});
    applyState();
}

void Hud::onPushed()
{
    ScreenBase::onPushed();
    _link = make<LinkToHud>(*this);
    Runtime::current().provide(_link);
    own(addToTutorialScope("hud", this));
}

void Hud::onDispose()
{
    // Before the children go: the callbacks of rewards in the air may still reach for them. One may pay experience.
    globalEvents()->unlisten(Events::PLAYER_INFO_UPDATED, method<&Hud::onPlayerInfoUpdated>(this));
    if (_link)
        _link->dispose();
    if (_floatingRewardManager)
        _floatingRewardManager->dispose();
    ScreenBase::onDispose();
}

void Hud::onUpdateAfterChildren(double millis)
{
    _floatingRewardManager->update(millis);
    ScreenBase::onUpdateAfterChildren(millis);
}

void Hud::simulateTap(std::string_view targetId)
{
    if (const auto button = as<ButtonBase>(Layout::findBelow(*this, targetId)))
        button->simulateTap();
}

// Events

void Hud::onPlayerInfoUpdated(Event& event)
{
    const auto update = event.data().as<PlayerInfoUpdateEventData>();
    if (update->levelChanged || update->experienceChanged) {
        _levelPotLeaf->refresh();
        _levelSpeechBubble->refresh();
    }
    if (update->levelChanged)
        _cornerStoreButton->updateState();
}

void Hud::onCurrentFarmChanged()
{
    if (CoreEngine::isVisiting())
        _visitingPanel->setup(*CoreEngine::visitingFriendInfo());
    _farmState = CoreEngine::isVisiting() ? HudState::visiting : HudState::homeScreen;
    updateState();
}

/// Brings back the buttons that the tutorial had hidden, once the manager has let go of it.
void Hud::onTutorialComplete()
{
    delayCall(0, method<&Hud::applyState>(this));
}

// States

HudState Hud::state()
{
    const Ref<Hud> hud = current();
    return hud ? hud->_state : HudState::hidden;
}

void Hud::setState(HudState state)
{
    if (const Ref<Hud> hud = current()) {
        hud->_farmState = state;
        hud->updateState();
    }
}

Ref<Hold> Hud::holdState(HudState state)
{
    const Ref<Hud> hud = current();
    if (!hud)
        return holdOnNothing();
    const int id = ++hud->_lastHoldId;
    hud->_heldStates.push_back({id, state});
    hud->updateState();
    return make<Hold>(WeakCallback<>(hud, [hud = hud.get(), id] {
        std::erase_if(hud->_heldStates, [id](const HeldState& held) { return held.id == id; });
        if (CoreEngine::playerInfo()) // When the game ends, the player goes before the dialogs do.
            hud->updateState();
    }));
}

void Hud::updateState()
{
    const HudState state = _heldStates.empty() ? _farmState : _heldStates.back().state;
    const bool isPlaying = CoreEngine::isPlaying() && !isEnding();
    if (std::exchange(_state, state) != state && isPlaying) {
        const Ref<Hold> fade = vanish();
        applyState();
    }
}

void Hud::applyState()
{
    if (const std::optional<HudLook> look = lookOf(_state)) {
        setVisible(true);
        applyLook(*look);
    } else if (_state == HudState::hidden) {
        setVisible(false);
        _sliderButton->pause();
        _sliderButton->setDefaultButton(SliderButton::NO_BUTTON);
    }
    if (TutorialManager::instance()->hasActiveTutorials())
        hideWhatTutorialsForbid();
}

void Hud::applyLook(const HudLook& look)
{
    _topHud->setVisible(look.shows(HudLook::top));
    _bottomHud->setVisible(look.shows(HudLook::bottom));
    _minimalHud->setVisible(look.shows(HudLook::counters));
    // By the pivot, since a resized stage puts the group at its place anew.
    _minimalHud->setPivotX(look.shows(HudLook::countersAside) ? -_counterShift : 0);
    _minimalHud->setPivotY(look.keeps(HudLook::currencies) ? 0 : -_counterGuestOffset);
    _rightEdge->setPivotY(look.keeps(HudLook::stash) ? 0 : -_guestOffset);
    _levelPotLeaf->setPivotY(look.keeps(HudLook::level) ? 0 : -_guestOffset);
    _cornerStoreButton->setVisible(look.shows(HudLook::store));
    _collectionButton->setVisible(true);
    _levelSpeechBubble->setVisible(false);
    setActive(*_visitingPanel, look.shows(HudLook::visitingPanel));

    setActive(*_moveHud, look.shows(HudLook::moveBar));
    _moveBar.purchase->setVisible(look.shows(HudLook::purchase));
    _moveBar.sell->setVisible(!look.shows(HudLook::purchase));
    _moveBar.confirm->setVisible(!look.shows(HudLook::purchase));

    _sliderButton->setVisible(look.shows(HudLook::notices));
    _sliderButton->setPosition(look.shows(HudLook::noticesOverTitle) ? _noticePlaceOverTitle : _noticePlace);
    _sliderButton->setDefaultButton(look.shows(HudLook::quests) ? SliderButton::QUEST_BUTTON : SliderButton::NO_BUTTON);
    if (look.shows(HudLook::notices))
        _sliderButton->resume();
    else
        _sliderButton->pause();

    _coinBar->setPersistantState(look.keeps(HudLook::currencies));
    _zizazuviBar->setPersistantState(look.keeps(HudLook::currencies));
    _levelPotLeaf->setPersistantState(look.keeps(HudLook::level));
    _stashButton->setPersistantState(look.keeps(HudLook::stash));
    _karmaWidget->setPersistantState(look.keeps(HudLook::karma));
    _giftBoxButton->setPersistantState(look.keeps(HudLook::shortcuts));
    _collectionButton->setPersistantState(look.keeps(HudLook::shortcuts));
    _crossPromoButton->setPersistantState(look.keeps(HudLook::shortcuts));
    _emeraldPotButton->setButtonLocation(_state);
}

void Hud::hideWhatTutorialsForbid()
{
    for (const Ref<SpriteBase>& button : std::initializer_list<Ref<SpriteBase>>{
             _giftBoxButton, _crossPromoButton, _sliderButton, _cornerStoreButton, _collectionButton})
        button->setVisible(false);
}

Ref<Hold> Hud::vanish()
{
    const Ref<Hud> hud = current();
    if (!hud)
        return holdOnNothing();
    hud->_fade.stop();
    hud->setAlpha(0);
    return hud->_fadeHolds.take(method<&Hud::fadeIn>(hud));
}

void Hud::fadeIn()
{
    _fade.play(this, {{secondsToFadeIn, "linear", {.alpha = 1}}});
}

void Hud::show()
{
    if (const Ref<Hud> hud = current())
        hud->setVisible(hud->_state != HudState::hidden);
}

// Buttons and counters

Ref<ButtonGroup> Hud::mainButtonGroup()
{
    return Runtime::current().service<MainButtonGroup>();
}

Ref<Hold> Hud::lockButtons()
{
    return Runtime::current().service<MainButtonGroup>()->lock();
}

Ref<CurrencyBar> Hud::counterOf(std::string_view currency) const
{
    return currency == "coins" ? _coinBar : currency == "zizazuvi" ? _zizazuviBar : nullptr;
}

Ref<Hold> Hud::holdCounter(std::string_view currency)
{
    const Ref<Hud> hud = current();
    const Ref<CurrencyBar> counter = hud ? hud->counterOf(currency) : nullptr;
    return counter ? counter->hold() : holdOnNothing();
}

void Hud::setButtonVisibility(bool isVisible, const std::vector<HudButton>& buttons, const Slide& slide)
{
    if (const Ref<Hud> hud = current())
        for (const HudButton button : buttons)
            hud->_slides->setVisible(button, isVisible, slide);
}

void Hud::setClayPotInView(bool isInView)
{
    if (const Ref<Hud> hud = current())
        hud->_emeraldPotButton->setClayPotInView(isInView);
}

// The cover

bool Hud::isScreenTransitionInProgress()
{
    const Ref<Hud> hud = current();
    return hud && hud->_screenTransitionEffect->inProgress();
}

void Hud::startScreenTransition(Callback<> onCovered)
{
    if (const Ref<Hud> hud = current())
        hud->_screenTransitionEffect->start(std::move(onCovered));
    else
        onCovered();
}

void Hud::finishScreenTransition()
{
    if (isScreenTransitionInProgress())
        current()->_screenTransitionEffect->finish();
}

} // namespace zezuvuro
