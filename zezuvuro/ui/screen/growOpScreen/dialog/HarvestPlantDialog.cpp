#include "zezuvuro/ui/screen/growOpScreen/dialog/HarvestPlantDialog.h"

#include "base/Convert.h"
#include "base/Text.h"
#include "corvex/core/AudioManager.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/AnimatedNumber.h"
#include "corvex/ui/widget/ButtonBase.h"
#include "corvex/ui/widget/TextField.h"
#include "corvex/ui/widget/ThreeSliceProgressBar.h"
#include "stage/Animatable.h"
#include "stage/Touch.h"
#include "stage/Tween.h"
#include "zezuvuro/core/dialogs/ScreenLayers.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/ZeZuvuroSounds.h"
#include "zezuvuro/data/serialization/growOp/PlotInfo.h"
#include "zezuvuro/data/static/PlantData.h"
#include "zezuvuro/ui/screen/growOpScreen/dialog/YieldIncreaseItem.h"
#include "zezuvuro/ui/screen/growOpScreen/sparkle.h"
#include "zezuvuro/ui/widget/AwardIcon.h"

#include <algorithm>

namespace zezuvuro {

namespace {

constexpr double ROLL_SECONDS = 1.067;
/// From the end of the roll.
constexpr double ROW_DELAYS[] = {1.067, 2.234, 3.3};
constexpr double ROW_BAR_SECONDS = 0.5;
constexpr double STAR_DELAY = 0.933;
constexpr double STAR_FLIGHT_SECONDS = 0.5;
constexpr double LEVEL_UP_SECONDS = 1.67;
/// After so many good harvests of a plant, the dialog shows its result at once.
constexpr int HARVESTS_TO_LEARN = 3;
/// A finger that moves farther on the button takes the shears along.
constexpr double TAKE_DISTANCE = 20;
/// Of a number that is not final yet.
constexpr double UNFINISHED_ALPHA = 0.45;

constexpr SoundClass ROW_SOUNDS[] = {ZeZuvuroSounds::harvest2, ZeZuvuroSounds::harvest3, ZeZuvuroSounds::harvest4};
constexpr std::string_view BUD_BAR = "totalBudsProgressBarContainer.totalBudsProgressBar";

} // namespace

ScreenHandle HarvestPlantDialog::open(const Ref<PlotInfo>& plot, const Answers& answers)
{
    return openScreen<HarvestPlantDialog>("harvestPlantDialog", SCREEN_LAYER_CONFIRMATION,
        [=](HarvestPlantDialog& dialog) { dialog.setup(plot, answers); }, {.owner = plot});
}

void HarvestPlantDialog::setupFromLayout(const Value& itemDescriptor)
{
    _smileys.read(itemDescriptor);
    _sparklePosition = LayoutUtil::getPointValue(itemDescriptor, "sparklePosition");
    Dialog::setupFromLayout(itemDescriptor);
}

void HarvestPlantDialog::setup(const Ref<PlotInfo>& plot, const Answers& answers)
{
    setupDialog("", answers.onConfirm);
    _onShearsTaken = answers.onShearsTaken;
    _confirmButton->listen(TouchEvent::touched, method<&HarvestPlantDialog::onButtonTouched>(this));
    nameForTutorials(concat({"harvestShears_", plot->plantId()}), _confirmButton);

    const PlantData& plant = *plot->plantData();
    _plotInfo = plot;
    _mastery = MasteryGoal::of(plant);

    requireLayoutItem<TextField>("title")->setTextId(plant.nameLocId());
    requireLayoutItem<AwardIcon>("icon")->showImage(plant.icon);
    requireLayoutItem<TextField>("masteryStarContainer.masteryLevelText")->setTextString(concat({_mastery.level}));
    requireLayoutItem<TextField>("goalText")
        ->setTextId(_mastery.targetYield > 0 ? "HARVEST_MASTERY_GOAL" : "PLANT_INFO_DIALOG_MAX_MASTERY",
            Value::record({{"targetYield", _mastery.targetYield}}));
    requireLayoutItem<ThreeSliceProgressBar>(BUD_BAR)->setProgress(0);
    showMasteryProgress(_mastery.reached);
    const bool hasMastery = plant.getMaxMasteryLevel() > 0;
    for (const std::string_view id : {"goalText", "totalBudsProgressBarContainer", "masteryStarContainer"})
        item(id)->setVisible(hasMastery);
    item("rareText")->setVisible(!hasMastery);
    _rows = YieldIncreaseItem::setupAll(
        *this, {"happinessIncreaseItem", "growLightLevelItem", "waterPumpLevelItem"}, *plot, _smileys);
    for (const Ref<YieldIncreaseItem>& row : _rows)
        row->hideParts();
    _randomYieldText = requireLayoutItem<TextField>("randomYieldText");
    _yieldText = requireLayoutItem<AnimatedNumber>("yieldText");
    _yieldText->setVisible(false);
    _randomYieldText->setAlpha(UNFINISHED_ALPHA);
    _yieldText->setAlpha(UNFINISHED_ALPHA);
    onBackKey(method<&HarvestPlantDialog::onBack>(this));

    if (_mastery.level > 0 || _mastery.reached >= HARVESTS_TO_LEARN)
        return endBuildUp();
    _isBuildingUp = true;
    after(ROLL_SECONDS, method<&HarvestPlantDialog::endRoll>(this));
    _skipTouch.wait(method<&HarvestPlantDialog::skipHarvestInfoAnimation>(this), {.moment = NextTouch::Options::ended});
}

void HarvestPlantDialog::onButtonTouched(Event& event)
{
    const Ref<Touch> touch = static_cast<TouchEvent&>(event).touch(*_confirmButton);
    if (touch && touch->phase() == TouchPhase::began)
        _pressStart = touch->stagePosition();
    else if (touch && touch->phase() == TouchPhase::moved
        && _pressStart.distanceTo(touch->stagePosition()) > TAKE_DISTANCE)
        answer({this, [this, touch] { _onShearsTaken(touch); }});
}

void HarvestPlantDialog::onInComplete()
{
    Dialog::onInComplete();
    playSparkle(*requireLayoutItem<SpriteBase>("stage.light"), "DialogSparklesYield", _sparklePosition);
}

void HarvestPlantDialog::sparkle(std::string_view animation, Point place)
{
    playSparkle(*requireLayoutItem<SpriteBase>("sparkles"), animation, place);
}

void HarvestPlantDialog::onBack()
{
    _isBuildingUp ? skipHarvestInfoAnimation() : onConfirmClick();
}

void HarvestPlantDialog::after(double seconds, Callback<> step)
{
    _tweens.emplace_back(delayCall(seconds, std::move(step)));
}

double HarvestPlantDialog::share(int yield) const
{
    return _mastery.targetYield > 0 ? double(std::min(yield, _mastery.targetYield)) / _mastery.targetYield : 1;
}

void HarvestPlantDialog::showMasteryProgress(int reached)
{
    requireLayoutItem<ThreeSliceProgressBar>("masteryProgressBarContainer.masteryProgressBar")
        ->setProgress(_mastery.progress(reached));
    requireLayoutItem<TextField>("masteryProgressBarContainer.count")
        ->setTextString(concat({reached, "/", _mastery.needed}));
}

// The build-up

void HarvestPlantDialog::onUpdateAfterChildren(double millis)
{
    if (_isBuildingUp && _randomYieldText->visible()) {
        _rollSeconds += millis / 1000;
        const int counted = 1 + toInt32(_plotInfo->yieldBonus() * _rollSeconds / ROLL_SECONDS);
        _randomYieldText->setTextString(concat({std::min(counted, _plotInfo->yieldBonus())}));
    }
    Dialog::onUpdateAfterChildren(millis);
}

void HarvestPlantDialog::fillBudBar(double seconds)
{
    const auto fill = make<Tween>(requireLayoutItem<ThreeSliceProgressBar>(BUD_BAR), seconds);
    fill->animate<&ThreeSliceProgressBar::progress, &ThreeSliceProgressBar::setProgress>(share(_shownYield));
    addAnimatable(fill);
    _tweens.emplace_back(fill);
}

void HarvestPlantDialog::endRoll()
{
    _shownYield = _plotInfo->yieldBonus();
    _randomYieldText->setVisible(false);
    _yieldText->setVisible(true);
    _yieldText->setValue(_shownYield);
    _yieldText->stop();
    _yieldText->setScale(0.7);
    _yieldPop.play(_yieldText, {{0.1, "linear", {.scale = 1.4}}, {0.2, "easeOut", {.scale = 1}}});
    playEffect(ZeZuvuroSounds::harvest1);
    fillBudBar(0.667);
    for (std::size_t index = 0; index < _rows.size(); ++index)
        after(ROW_DELAYS[index],
            {this, [this, index] { _rows[index]->runAnimation({this, [this, index] { addRow(index); }}); }});
}

void HarvestPlantDialog::addRow(std::size_t index)
{
    _shownYield += _rows[index]->increase();
    _yieldText->setValue(_shownYield);
    _yieldPop.play(_yieldText, {{0.1, "linear", {.scale = 1.3}}, {0.2, "easeOut", {.scale = 1}}});
    playEffect(ROW_SOUNDS[index]);
    fillBudBar(ROW_BAR_SECONDS);
    if (index + 1 == _rows.size())
        after(ROW_BAR_SECONDS, method<&HarvestPlantDialog::endBuildUp>(this));
}

void HarvestPlantDialog::skipHarvestInfoAnimation()
{
    if (!canAnswer())
        return;
    _yieldPop.stop();
    _yieldText->setScale(1);
    endBuildUp();
}

void HarvestPlantDialog::endBuildUp()
{
    _isBuildingUp = false;
    _skipTouch.cancel();
    for (const WeakRef<Animatable>& tween : std::exchange(_tweens, {}))
        if (tween)
            removeAnimatable(tween.lock());

    const int yield = _plotInfo->finalYield();
    for (const Ref<YieldIncreaseItem>& row : _rows)
        row->showFinalState();
    _randomYieldText->setVisible(false);
    _yieldText->setVisible(true);
    _yieldText->setAlpha(1);
    _yieldText->setValue(yield);
    _yieldText->stop();
    _yieldPop.play(_yieldText, {{0.1, "linear", {.scale = 1.5}}, {0.2, "easeOut", {.scale = 1}}});
    requireLayoutItem<TextField>("yieldCaption")->setTextId("HARVEST_YIELD_CAPTION");
    requireLayoutItem<ThreeSliceProgressBar>(BUD_BAR)->setProgress(share(yield));

    _buttonPop.play(_confirmButton, {{0.267, "easeOut", {.scale = 1.06}}, {0.2, "easeOut", {.scale = 1}}});
    sparkle("ButtonSparkles", _confirmButton->bounds().center());
    if (_mastery.targetYield > 0 && yield >= _mastery.targetYield)
        showMasteryIncrease();
}

// The mastery star

void HarvestPlantDialog::showMasteryIncrease()
{
    _plotInfo->setMasteryRevealed(true);
    flagForSave();
    const Ref<SpriteBase> bar = item("totalBudsProgressBarContainer");
    _barBounce.play(bar, // It is as wide as the paper, so it has room to swell only in its height.
        {{0.067, "linear", {.stretch = Point{0.98, 0.95}}}, {0.2, "easeOut", {.stretch = Point{1.02, 1.26}}},
            {0.2, "easeIn", {.stretch = Point{1, 1}}}});
    delayCall(0.267, {this, [this, bar] { sparkle("MasterySparkles", bar->position()); }});
    _masteryFade.play(item("masteryProgressBarContainer"), {Motion::wait(0.2), {0.1, "linear", {.alpha = 1}}});

    const Ref<SpriteBase> star = item("animatedMasteryStar");
    const Ref<SpriteBase> badge = item("masteryStarContainer");
    const auto fly = [&](std::string_view easing) {
        const auto tween = make<Tween>(star, STAR_FLIGHT_SECONDS, easing);
        tween->setDelay(STAR_DELAY);
        addAnimatable(tween);
        return tween;
    };
    fly("easeOut")->scaleTo(badge->width() / star->width());
    fly("linear")->animate<&DisplayObject::x, &DisplayObject::setX>(badge->x());
    const Ref<Tween> fall = fly("easeIn");
    fall->animate<&DisplayObject::y, &DisplayObject::setY>(badge->y());
    fall->setOnStart({star, [star] { star->setVisible(true); }});
    fall->setOnComplete(method<&HarvestPlantDialog::onStarLanded>(this));
}

void HarvestPlantDialog::onStarLanded()
{
    item("animatedMasteryStar")->setVisible(false);
    playEffect(ZeZuvuroSounds::collect);
    showMasteryProgress(_mastery.reached + 1);
    if (_mastery.reached + 1 == _mastery.needed)
        showMasteryLevelUp();
}

void HarvestPlantDialog::showMasteryLevelUp()
{
    const Ref<SpriteBase> badge = item("masteryStarContainer");
    badge->requireLayoutItem<TextField>("masteryLevelText")->setTextString(concat({_mastery.level + 1}));
    requireLayoutItem<TextField>("goalText")
        ->setTextId("HARVEST_MASTERY_LEVEL_UP", Value::record({{"level", _mastery.level + 1}}));
    _badgePop.play(badge, {Motion::wait(0.267), {0.2, "linear", {.scale = 1.4}}, {0.2, "easeOut", {.scale = 1}}});
    sparkle("MasterySparkles2", badge->position());
    playEffect(ZeZuvuroSounds::levelUp);
    _masteryFade.play(
        item("masteryProgressBarContainer"), {Motion::wait(LEVEL_UP_SECONDS), {0.5, "easeIn", {.alpha = 0}}});
}

} // namespace zezuvuro
