#include "zezuvuro/ui/screen/homeScreen/letter/LetterScreen.h"

#include "corvex/ui/widget/TextField.h"
#include "corvex/utils/LogFailure.h"
#include "stage/Stage.h"
#include "stage/Tween.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/ZeZuvuroSounds.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/rewards/MysteryBoxInfo.h"
#include "zezuvuro/rules/PendingReward.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/hud/Hud.h"
#include "zezuvuro/ui/screen/homeScreen/FarmLife.h"
#include "zezuvuro/ui/screen/homeScreen/HomeScreen.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/building/BusStopTile.h"
#include "zezuvuro/ui/widget/AwardDisplay.h"

namespace zezuvuro {

namespace {

constexpr SoundClass paperSound{"embedded/sounds/sfx_letter.mp3"};
constexpr double secondsOfBus = 2.6;
constexpr double stepSeconds = 0.6;
constexpr double deafSecondsAfterSkip = 1;

/// Null if nothing could be drawn.
Ref<PendingReward> drawReward(const std::string& workerKey)
{
    Ref<AwardData> award;
    logFailure(
        "LetterScreen", [&] { award = CoreEngine::playerInfo()->mysteryBox()->getMysteryBoxReward("letterReward"); });
    return award ? make<PendingReward>(award, RewardRoad::letter, "letter", workerKey) : nullptr;
}

} // namespace

void LetterScreen::open(const Ref<WorkerData>& worker)
{
    openScreen<LetterScreen>("letterScreen", ScreenManager::SCREEN_LAYER_DIALOG,
        [worker, reward = drawReward(worker->key())](LetterScreen& screen) { screen.setup(worker, reward); });
}

void LetterScreen::setup(const Ref<WorkerData>& worker, Ref<PendingReward> reward)
{
    _reward = std::move(reward);
    _letter = requireLayoutItem<SpriteBase>("letterElements");
    own(Hud::holdState(HudState::hidden));
    dressLetter(*worker);
    logFailure(this, [&] { letBusLeave(); });
    delayCall(secondsOfBus, method<&LetterScreen::bringEnvelope>(this));
    getLayoutItem("touchQuad")->listen(TouchEvent::touched, method<&LetterScreen::onTouch>(this));
    getLayoutItem("touchQuad")->setUsesHandCursor(true);
    onBackKey(method<&LetterScreen::advance>(this));
}

void LetterScreen::onDispose()
{
    _reward = nullptr;
    KitScreen::onDispose();
}

void LetterScreen::dressLetter(const WorkerData& worker)
{
    _letter->requireLayoutItem<TextField>("greeting")
        ->setTextId("LETTER_GREETING", Value::record({{"name", worker.translatedName()}}));
    _letter->requireLayoutItem<TextField>("letterContent")->setText(WorkerData::constructLetter());
    const std::string& farmName = CoreEngine::playerInfo()->farmName();
    _letter->requireLayoutItem<TextField>("farmName")
        ->setText(farmName.empty() ? Localization::translate("DEFAULT_FARM_NAME") : Localization::filter(farmName));
    _letter->requireLayoutItem<AwardIcon>("characterSprite")->show("worker", worker.key());
    _letter->getLayoutItem("postscript")->setVisible(_reward != nullptr);
    if (_reward)
        _letter->requireLayoutItem<AwardDisplay>("reward")->setupWithAward(*_reward->award());
}

void LetterScreen::letBusLeave()
{
    const Ref<HomeScreen> home = HomeScreen::current();
    if (!home)
        return;
    own(home->scroller()->holdScrolling());
    own(home->scroller()->holdZoom());
    const auto overlay = buildLayout<SpriteBase>("overlayQuad");
    home->scroller()->effectLayer()->addChild(overlay);
    own(make<Hold>(WeakCallback<>(overlay, [quad = overlay.get()] { quad->removeFromParent(Then::dispose); })));

    if (const auto busStop = as<BusStopTile>(home->grid()->getTileByKey("busStop"))) {
        overlay->setPosition(busStop->position());
        home->centerOnTile(busStop);
        own(busStop->playBusAnimation());
    }
}

// The unfolding

void LetterScreen::bringEnvelope()
{
    _phase = Phase::unfolds;
    const auto envelope = requireLayoutItem<SpriteBase>("envelope");
    envelope->setScale(0);
    envelope->setRotation(-std::numbers::pi);
    animate(envelope, "easeOutBack");
    _unfolding.push_back(delayCall(2 * stepSeconds, method<&LetterScreen::unfold>(this)));
}

void LetterScreen::unfold()
{
    playEffect(paperSound);
    _letter->setScaleX(0.6);
    _letter->setScaleY(0.1);
    animate(_letter, "easeOutBack");
    const auto onUnfolded = [this] {
        showWholeLetter();
        _phase = Phase::complete;
    };
    _unfolding.push_back(delayCall(stepSeconds, {this, onUnfolded}));
}

/// Shows the item, and brings it from its present scale and turn to those of the layout.
void LetterScreen::animate(const Ref<SpriteBase>& item, std::string_view easing)
{
    item->setVisible(true);
    const auto tween = make<Tween>(item, stepSeconds, easing);
    tween->scaleTo(1);
    tween->animate<&DisplayObject::rotation, &DisplayObject::setRotation>(0);
    addAnimatable(tween);
    _unfolding.push_back(tween);
}

void LetterScreen::showWholeLetter()
{
    for (const Ref<Animatable>& step : std::exchange(_unfolding, {}))
        step->dispose();
    getLayoutItem("envelope")->setVisible(false);
    getLayoutItem("tapHint")->setVisible(true);
    _letter->setVisible(true);
    _letter->setScale(1);
}

// Taps

void LetterScreen::onTouch(Event& event)
{
    if (static_cast<TouchEvent&>(event).touch(*this, TouchPhase::began))
        advance();
}

void LetterScreen::advance()
{
    if (_phase == Phase::unfolds) {
        showWholeLetter();
        _phase = Phase::skipped;
        delayCall(deafSecondsAfterSkip, {this, [this] { _phase = Phase::complete; }});
    } else if (_phase == Phase::complete) {
        collect();
    }
}

void LetterScreen::collect()
{
    _phase = Phase::collected;
    const Point from = _letter->getLayoutItem("reward")->getBounds(stage()).center();
    _letter->setVisible(false);
    getLayoutItem("tapHint")->setVisible(false);
    const auto sparkles = requireLayoutItem<SpriteBase>("sparkleContainer");
    playSparkle(*sparkles, {.animation = "SmallSparkle", .place = {}});
    own(Hud::holdState(HudState::rewards));
    if (!_reward)
        return dismiss();
    if (routeReward(*_reward->award(), RewardRoad::letter).overflows)
        DialogUtil::instance()->showGiftBoxOverflowDialog(_reward->award()->type());
    _reward->give(from, {this, [this] { dismiss(); }});
}

} // namespace zezuvuro
