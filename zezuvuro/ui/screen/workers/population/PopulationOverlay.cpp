#include "zezuvuro/ui/screen/workers/population/PopulationOverlay.h"

#include "corvex/ui/widget/TextField.h"
#include "corvex/ui/widget/ThreeSliceProgressBar.h"
#include "corvex/utils/NumberUtils.h"
#include "stage/Tween.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/ZeZuvuroSounds.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/SlackerCapacityData.h"
#include "zezuvuro/ui/flow/KitScreen.h"
#include "zezuvuro/ui/screen/homeScreen/HomeScreen.h"
#include "zezuvuro/ui/screen/homeScreen/PopulationSign.h"
#include "zezuvuro/ui/widget/typedText.h"

namespace zezuvuro {

namespace {

constexpr SoundClass growthSound{"embedded/sounds/sfx_population_up.mp3"};
constexpr double digitsDelaySeconds = 0.5;
constexpr double barDelaySeconds = 1;
constexpr double barSeconds = 0.6;

/// The population at which the next slot opens; the population itself if none is left.
int nextGoal(int population)
{
    return population + SlackerCapacityData::getNumPopulationUntilNextSlacker(population);
}

double progressAt(int population)
{
    return nextGoal(population) > 0 ? static_cast<double>(population) / nextGoal(population) : 1;
}

void flipOpen(const Ref<SpriteBase>& digit)
{
    digit->setScaleY(0);
    const auto flip = make<Tween>(digit, 0.6, "easeOutBounce");
    flip->scaleTo(1);
    digit->addAnimatable(flip);
}

} // namespace

void PopulationOverlay::init()
{
    _farmNameText = requireLayoutItem<TextField>("farmNameText");
    _digits = requireLayoutItem<SpriteBase>("populationCountContainer");
    _slackerProgress = requireLayoutItem<SpriteBase>("slackerIncreaseProgress");
    _slackerSpeechBubble.bind(_slackerProgress->requireLayoutItem<SpeechBubble>("speechBubble"));
    _slackerButton = onTap(*_slackerProgress, "button", {this, [this] { _slackerSpeechBubble.show(); }});
    hideSignOnMap();
    SpriteBase::init();
}

void PopulationOverlay::hideSignOnMap()
{
    const Ref<HomeScreen> home = HomeScreen::current();
    if (const auto sign = home ? home->grid()->getTileByType<PopulationSign>() : nullptr)
        own(sign->hide());
}

void PopulationOverlay::show(int population)
{
    showTypedText(*_farmNameText, farmNameForSign(*CoreEngine::currentFarmPlayerInfo()));
    setupDigits(population, Change::atOnce);
    showCapacity(population);
    setProgress(progressAt(population));
}

Point PopulationOverlay::slackerButtonCenter() const
{
    return _slackerProgress->localToGlobal(_slackerButton->position());
}

/// A number with more digits than the board has shows its first ones.
void PopulationOverlay::setupDigits(int population, Change change)
{
    const auto count = static_cast<std::size_t>(_digits->numChildren());
    const std::string before = std::exchange(_popString, NumberUtils::padWithZero(population, count));
    for (std::size_t i = 0; i < count; ++i) {
        const auto digit = as<SpriteBase>(_digits->getChildAt(static_cast<int>(i)));
        digit->requireLayoutItem<TextField>("text")->setTextString(_popString.substr(i, 1));
        if (change == Change::flip && before[i] != _popString[i])
            flipOpen(digit);
    }
}

void PopulationOverlay::showCapacity(int population)
{
    const int goal = nextGoal(population);
    const bool isMax = goal == population;
    const int moreSlackers = SlackerCapacityData::getSlackerCapacityForPopulation(goal)
        - SlackerCapacityData::getSlackerCapacityForPopulation(population);
    const Value inserts =
        Value::record({{"population", population}, {"populationNum", goal}, {"moreSlackers", moreSlackers}});
    _slackerSpeechBubble.bubble()->textBox()->setTextId(
        isMax ? "SLACKER_CAPACITY_CAP_DESCRIPTION" : "SLACKER_CAPACITY_DESCRIPTION", inserts);
    _slackerProgress->requireLayoutItem<TextField>("progressText")
        ->setTextId(isMax ? "MAX" : "POPULATION_PROGRESS", inserts);
    _slackerButton->requireLayoutItem<TextField>("plusOne")->setTextId(
        isMax ? "MAX" : "SLACKER_CAPACITY_MORE", inserts);
    _slackerButton->setDesaturated(isMax);
}

void PopulationOverlay::setProgress(double progress)
{
    _progress = progress;
    _slackerProgress->requireLayoutItem<ThreeSliceProgressBar>("progressBar")->setProgress(progress);
}

// A growth

void PopulationOverlay::play(const PopulationGrowth& growth, WeakCallback<> onComplete)
{
    const auto flipDigits = [this, growth] {
        playEffect(growthSound);
        setupDigits(growth.to, Change::flip);
    };
    delayCall(digitsDelaySeconds, {this, flipDigits});
    delayCall(barDelaySeconds, {this, [=, this] { updateSlackerProgress(growth, onComplete); }});
}

void PopulationOverlay::updateSlackerProgress(const PopulationGrowth& growth, WeakCallback<> onComplete)
{
    const auto moveOn = [=, this] {
        showCapacity(growth.to);
        moveBar(progressAt(growth.to), {this, [onComplete] { onComplete(); }});
    };
    if (!growth.opensSlackerSlot())
        return moveOn();
    const auto startOver = [=, this] {
        setProgress(0);
        moveOn();
    };
    popSlackerButton();
    moveBar(1, {this, startOver});
}

void PopulationOverlay::popSlackerButton()
{
    const double halfSeconds = barSeconds / 2;
    _buttonPop.play(_slackerButton, {{halfSeconds, "easeOut", {.scale = 1.5}}, {halfSeconds, "easeIn", {.scale = 1}}});
    const auto brighten = make<Tween>(_slackerButton, halfSeconds, "easeOut");
    const auto fade = make<Tween>(_slackerButton, halfSeconds, "easeIn");
    brighten->addColorTo(100);
    fade->addColorTo(0);
    brighten->setNextTween(fade);
    addAnimatable(brighten);
}

void PopulationOverlay::moveBar(double progress, Callback<> onArrival)
{
    const auto move = own(make<Tween>(this, barSeconds, "easeInOut"));
    move->animate<&PopulationOverlay::progress, &PopulationOverlay::setProgress>(progress);
    move->setOnComplete(std::move(onArrival));
    addAnimatable(move);
}

} // namespace zezuvuro
