#include "zezuvuro/ui/screen/growOpScreen/raccoon/Raccoon.h"

#include "base/Hold.h"
#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaEvents.h"
#include "corvex/core/Runtime.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/ButtonGroup.h"
#include "corvex/ui/widget/TextField.h"
#include "corvex/utils/TimeUtils.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/ZeZuvuroSounds.h"
#include "zezuvuro/data/serialization/contraption/ContraptionInfo.h"
#include "zezuvuro/data/serialization/Places.h"
#include "zezuvuro/data/serialization/player/PlayerWallet.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/rewards/hasRoomFor.h"
#include "zezuvuro/data/serialization/rewards/ItemObject.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/rules/SpeedUp.h"
#include "zezuvuro/ui/dialog/speedBuy/SpeedUpOffer.h"
#include "zezuvuro/ui/flow/KitScreen.h"
#include "zezuvuro/ui/flow/offerMoreRoom.h"
#include "zezuvuro/ui/flow/ZeScreenManager.h"
#include "zezuvuro/ui/hud/FloatingRewards.h"
#include "zezuvuro/ui/hud/Hud.h"
#include "zezuvuro/ui/screen/growOpScreen/raccoon/RaccoonDialog.h"
#include "zezuvuro/ui/screen/growOpScreen/StairsPanel.h"
#include "zezuvuro/ui/screen/growOpScreen/tending/BouncingReward.h"
#include "zezuvuro/ui/widget/PuppetView.h"

namespace zezuvuro {

namespace {

constexpr Point REWARD_LANDING{600, 1060};
/// He is out of the door by then.
constexpr double AWAY_BUBBLE_DELAY = 1.5;

} // namespace

void Raccoon::Bubble::show(double delay)
{
    if (std::exchange(isShown, true))
        return;
    sprite->setVisible(true);
    sprite->setScale(0);
    pop.play(sprite, {Motion::wait(delay), {0.2, "easeOutBack", {.scale = 1}}});
}

void Raccoon::Bubble::hide()
{
    if (std::exchange(isShown, false))
        pop.play(sprite, {{0.2, "easeInBack", {.scale = 0}}},
            {sprite, [shown = sprite.get()] { shown->setVisible(false); }});
}

void Raccoon::setupFromLayout(const Value& itemDescriptor)
{
    _rewardPos = LayoutUtil::getPointValue(itemDescriptor, "rewardPos");
    SpriteBase::setupFromLayout(itemDescriptor);
}

void Raccoon::init()
{
    SpriteBase::init();
    _puppet = requireLayoutItem<PuppetView>("puppetContainer");
    bindBubble(_restBubble, "speechBubble");
    bindBubble(_awayBubble, "ceilingSpeechBubble");

    const Ref<PlayerInfo> farm = CoreEngine::currentFarmPlayerInfo();
    _record = farm ? farm->getContraption("raccoon") : nullptr;
    if (_record && !CoreEngine::isVisiting())
        listenToRecord();
    showState();
}

void Raccoon::bindBubble(Bubble& bubble, std::string_view id)
{
    bubble.sprite = requireLayoutItem<SpriteBase>(id);
    bubble.sprite->setVisible(false);
    onTap(*bubble.sprite, "speedUpButton", method<&Raccoon::offerSpeedUp>(this));
}

void Raccoon::listenToRecord()
{
    Hud::mainButtonGroup()->addButton(onTap(*this, "tapArea", method<&Raccoon::onClick>(this)));
    _record->listen(ContraptionInfo::EVENT_PRODUCTION_STARTED, method<&Raccoon::onProductionStarted>(this));
    _record->listen(ContraptionInfo::EVENT_PRODUCTION_ENDED, method<&Raccoon::onWaitEnded>(this));
    _record->listen(ContraptionInfo::EVENT_MAINTENANCE_ENDED, method<&Raccoon::onWaitEnded>(this));
    // In the next tick, when his quest character has left: until then it shows its door with the same puppet.
    for (const std::string_view type : {ContraptionInfo::EVENT_MAINTENANCE_STARTED,
             ContraptionInfo::EVENT_WORKERS_CHANGED, ContraptionInfo::EVENT_SLOT_UPGRADED})
        _record->listen(type, {this, [this] { delayCall(0, method<&Raccoon::showState>(this)); }});
}

bool Raccoon::isLocked() const
{
    return !_record || !_record->isProductSlotEnabledForLevel(SlotPosition(1));
}

// His states

void Raccoon::showState()
{
    if (isLocked())
        return;
    if (_record->isRunning())
        _puppet->show("DoorClosed");
    else if (_record->isCompleted())
        _puppet->show("RaccoonRewardReady");
    else
        _puppet->show(_record->isIdle() ? "RaccoonReady" : "RaccoonResting");
    showBubbles();
}

void Raccoon::showBubbles()
{
    if (isLocked())
        return;
    _record->isRunning() && touchable() ? _awayBubble.show() : _awayBubble.hide();
    if (!_record->isInMaintenance())
        _restBubble.hide();
    requireLayoutItem<SpriteBase>("readySpeechBubble")->setVisible(touchable() && StairsPanel::canSendAway());
}

void Raccoon::onProductionStarted()
{
    _puppet->show("RaccoonExit");
    _awayBubble.show(AWAY_BUBBLE_DELAY);
    showBubbles();
}

void Raccoon::onWaitEnded()
{
    if (_record->isCompleted()) {
        _puppet->playOnce("RaccoonReturn");
        _puppet->queue("RaccoonRewardReady"); // So showState() lets him arrive first.
    }
    showState();
    globalEvents()->dispatch(Events::GROW_OP_NOTIFICATION);
}

void Raccoon::onUpdateAfterChildren(double millis)
{
    const int seconds = _awayBubble.isShown || _restBubble.isShown ? _record->getTimeLeftInSeconds() : -1;
    if (std::exchange(_shownSeconds, seconds) != seconds && seconds >= 0) {
        const bool isAway = _awayBubble.isShown;
        (isAway ? _awayBubble : _restBubble)
            .sprite->requireLayoutItem<TextField>("timer")
            ->setTextId(isAway ? "CONTRAPTION_PRODUCTION_TIMER" : "CONTRAPTION_MAINTENANCE_TIMER",
                Value::record({{"timeLeft", TimeUtils::countdownText(seconds)}}));
    }
    SpriteBase::onUpdateAfterChildren(millis);
}

// Taps

void Raccoon::onClick()
{
    if (isLocked())
        return;
    sendAnalytic(make<QuentaActionEvent>("openContraption", ZeScreenManager::getAnalyticsSourceForCurrentScreen()));
    if (_record->isIdle()) {
        RaccoonDialog::open();
    } else if (_record->isCompleted()) {
        collect();
    } else if (_record->isInMaintenance() && !_restBubble.isShown) {
        _restBubble.show();
        // At the touch's end, so that the bubble's own button stays under the finger.
        _nextTouch.wait({this, [this] { _restBubble.hide(); }}, {.moment = NextTouch::Options::ended});
    }
}

void Raccoon::collect()
{
    const Ref<ItemObject> output = _record->getSlotOutput(_record->activeSlotId());
    if (!output)
        return;
    if (!hasRoomFor(output->type(), output->quantity))
        return offerMoreRoom(output->type());

    const Ref<Hold> coins = Hud::holdCounter(PlayerWallet::CURRENCY_COINS);
    const Ref<Hold> zizazuvi = Hud::holdCounter(PlayerWallet::CURRENCY_ZIZAZUVI);
    if (const Ref<AwardData> award = _record->collect())
        BouncingReward::launch(
            flightOf(*award, localToGlobal(_rewardPos)), REWARD_LANDING, BouncingReward::DIRECTION_RIGHT);
    playEffect(ZeZuvuroSounds::collect);
    showState();
}

void Raccoon::offerSpeedUp()
{
    if (_record->isRunning() || _record->isInMaintenance())
        SpeedUpOffer::open(SpeedUp::ofContraption(*_record));
}

} // namespace zezuvuro
