#include "zezuvuro/ui/hud/element/CurrencyBar.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaEvents.h"
#include "corvex/ui/widget/AnimatedNumber.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/tutorial/TutorialManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/flow/KitScreen.h"
#include "zezuvuro/ui/flow/ZeScreenManager.h"
#include "zezuvuro/ui/hud/HudTaps.h"

namespace zezuvuro {

namespace {

constexpr Motion::Goal home{.alpha = 1, .position = Point{0, 0}};
constexpr Motion::Goal parked{.alpha = 0, .position = Point{0, -100}};
constexpr double secondsToExpectReward = 3;

} // namespace

CoinBar::CoinBar()
    : CurrencyBar({.balance = [] { return CoreEngine::playerInfo()->coins(); },
          .firstAction = "BuyCoins",
          .analyticsAction = "addCoinsButton",
          .storeElement = "STORE_ELEMENT_COINS"})
{
}

ZizazuviBar::ZizazuviBar()
    : CurrencyBar({.balance = [] { return CoreEngine::playerInfo()->zizazuvi(); },
          .firstAction = "BuyZizazuvi",
          .analyticsAction = "addZizazuviButton",
          .storeElement = "STORE_ELEMENT_ZIZAZUVI"})
{
}

void CurrencyBar::init()
{
    SpriteBase::init();
    _container = requireLayoutItem<SpriteBase>("container");
    _icon = requireLayoutItem<SpriteBase>("container.currencyIcon");
    _iconScale = _icon->scaleX();
    _count = requireLayoutItem<AnimatedNumber>("container.currencyCount");
    _count->setFormatting(Value::record({{"decimalSeparator", ""}, {"fractionalDigits", 0}}));
    _addButton = onTap(*this, "container.addCurrencyButton", method<&CurrencyBar::onAddButtonClicked>(this));
    globalEvents()->listen(Events::PLAYER_INFO_UPDATED, method<&CurrencyBar::followBalance>(this));
    validateCount();
}

// The number

void CurrencyBar::followBalance()
{
    // A hold may end after the player, when the game is shut down.
    if (CoreEngine::playerInfo() && !isWaiting() && _count->value() != _currency.balance())
        _count->setValue(_currency.balance());
}

void CurrencyBar::validateCount()
{
    if (isWaiting())
        return;
    followBalance();
    _count->stop();
}

Ref<Hold> CurrencyBar::hold()
{
    return _holds.take(method<&CurrencyBar::followBalance>(this));
}

void CurrencyBar::expectReward()
{
    delayCall(secondsToExpectReward, {this, [wish = own(hold())] { wish->dispose(); }});
}

// Rewards

void CurrencyBar::onFloatingRewardCreated(RewardType /*type*/, int /*amount*/)
{
    _isRewardAnnounced = true;
    _container->setVisible(true);
    if (!_isPersistent)
        _move.play(_container, {{0.7, "easeOutElastic", home}});
}

void CurrencyBar::onFloatingRewardHit(RewardType /*type*/, int /*amount*/, Callback<> onComplete)
{
    _isRewardAnnounced = false;
    _holds.reset();
    followBalance();
    _pulse.play(_icon, {{0.2, "easeOut", {.scale = 1.2 * _iconScale}}, {0.2, "easeOutBack", {.scale = _iconScale}}});
    if (!_isPersistent)
        _move.play(_container, {{0.2, "easeOut", home}, Motion::wait(0.8), {0.5, "easeOut", parked}},
            {this, [this] { _container->setVisible(false); }});
    onComplete.callOnce();
}

Point CurrencyBar::landingPoint() const
{
    return localToGlobal(_icon->position());
}

void CurrencyBar::setPersistantState(bool isPersistent)
{
    _isPersistent = isPersistent;
    _move.stop();
    const Motion::Goal& place = isPersistent ? home : parked;
    _container->setAlpha(*place.alpha);
    _container->setPosition(*place.position);
    _container->setVisible(isPersistent);
}

void CurrencyBar::onAddButtonClicked()
{
    if (!_isPersistent || TutorialManager::instance()->hasActiveTutorials())
        return;
    CoreEngine::logFirstActionAfterTutorial(_currency.firstAction);
    sendAnalytic(
        make<QuentaActionEvent>(_currency.analyticsAction, ZeScreenManager::getAnalyticsSourceForCurrentScreen()));
    HudTaps::openStore(_currency.storeElement);
}

} // namespace zezuvuro
