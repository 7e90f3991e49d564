#include "zezuvuro/ui/screen/growOpScreen/GrownPlant.h"

#include "base/Text.h"
#include "corvex/core/AudioManager.h"
#include "corvex/utils/LogFailure.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/ZeZuvuroSounds.h"
#include "zezuvuro/data/serialization/growOp/PlotInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/PlantData.h"
#include "zezuvuro/ui/screen/growOpScreen/tending/HarvestedBud.h"
#include "zezuvuro/ui/widget/figures/plantStandIn.h"
#include "zezuvuro/ui/widget/PuppetView.h"

#include <cmath>

namespace zezuvuro {

namespace {

constexpr double SHAKE_RADIANS = 0.035;
constexpr double SHAKE_SPEED = 34;
constexpr double SHAKE_DECAY = 7;
/// A chime may begin when so much of the one before has played.
constexpr double CHIME_OVERLAP = 0.4;

/// Rising in pitch.
constexpr SoundClass POPS[] = {{"embedded/sounds/sfx_bud_pop1.mp3"}, {"embedded/sounds/sfx_bud_pop2.mp3"},
    {"embedded/sounds/sfx_bud_pop3.mp3"}, {"embedded/sounds/sfx_bud_pop4.mp3"}, {"embedded/sounds/sfx_bud_pop5.mp3"},
    {"embedded/sounds/sfx_bud_pop6.mp3"}, {"embedded/sounds/sfx_bud_pop7.mp3"}, {"embedded/sounds/sfx_bud_pop8.mp3"}};
constexpr SoundClass HARVEST_DONE{"embedded/sounds/sfx_harvest_done.mp3"};

} // namespace

std::string_view GrownPlant::sizeOf(int finalYield)
{
    return finalYield >= LARGE_YIELD_MIN_AMOUNT ? "Large" : finalYield >= MEDIUM_YIELD_MIN_AMOUNT ? "Medium" : "Small";
}

GrownPlant::GrownPlant(const Ref<PlotInfo>& plot, const Ref<Hold>& name)
    : _plot(plot), _plantId(plot->plantId()), _name(name)
{
}

void GrownPlant::onConstruct()
{
    SpriteBase::onConstruct();
    _view = make<PuppetView>(concat({"plants/", _plot->plantData()->nameLocId()}));
    addChild(_view);
}

void GrownPlant::onLoadFailed()
{
    _hasReportedFailure = true;
    _isStandIn = restartOrShowStandIn(*_view, _plantId);
}

void GrownPlant::appear(WeakCallback<> onRipe)
{
    _hasAppeared = true;
    _onRipe = std::move(onRipe);
    _size = sizeOf(_plot->finalYield());
    const bool swells = !_isStandIn && !CoreEngine::isVisiting() && _plot->harvestedAmount() == 0;
    if (swells)
        _view->playOnce(_size, method<&GrownPlant::onRipe>(this));
    showBuds();
    if (!swells)
        this->onRipe();
}

void GrownPlant::showBuds()
{
    const int unitsLeft = _plot->finalYield() - _plot->harvestedAmount();
    std::vector<Ref<DisplayObject>> buds;
    for (int number = 1; number <= HarvestSweep::MAX_BUDS; ++number) {
        if (const auto bud = _view->part<DisplayObject>(concat({"bud", number}))) {
            bud->setAlpha(number <= unitsLeft ? 1 : 0);
            if (number <= unitsLeft)
                buds.push_back(bud);
        }
    }
    if (buds.empty()) // Then the plant as a whole is picked.
        buds.push_back(_view);
    _sweep.setBuds(buds);
}

void GrownPlant::onRipe()
{
    const bool invites = !CoreEngine::isVisiting() && _plot->harvestedAmount() == 0;
    if (!_isStandIn)
        _view->show(concat({_size, invites ? "StaticGlow" : "Static"}));
    std::exchange(_onRipe, {})();
}

// The harvest

bool GrownPlant::sweep(const Rectangle& toolArea)
{
    _sweep.moveTool(toolArea, this);
    return _sweep.hasTouchedBud();
}

void GrownPlant::pickBud()
{
    const auto [bud, isUsedUp] = _sweep.pick(_plot->finalYield() - _plot->harvestedAmount());
    logFailure(this, [&, sprite = bud] { HarvestedBud::launch(sprite, *_plot->plantData()); });
    if (isUsedUp && bud != _view)
        bud->setAlpha(0);
    playPickSounds();
    CoreEngine::playerInfo()->harvestBud(_plot);
    _shake = SHAKE_RADIANS;
    onRipe(); // The glow ends, and so does the swelling if the player was quicker.
}

void GrownPlant::playPickSounds()
{
    const double progress = double(_plot->harvestedAmount()) / _plot->finalYield();
    playEffect(POPS[static_cast<std::size_t>(progress * double(std::size(POPS)))]);
    if (_millisUntilChime > 0)
        return;
    const auto chime = playEffect(ZeZuvuroSounds::getHarvestSoundClass(progress));
    _millisUntilChime = chime ? CHIME_OVERLAP * chime->lengthMillis() : 0;
}

void GrownPlant::fadeAway(WeakCallback<> onGone)
{
    playEffect(HARVEST_DONE);
    if (_hasAppeared && !_isStandIn)
        _view->playOnce(concat({_size, "Picked"}));
    _fade.play(this, {Motion::wait(1), {1, "easeIn", {.alpha = 0}}}, std::move(onGone));
}

void GrownPlant::onUpdateAfterChildren(double millis)
{
    if (_view->hasFailed() && !_hasReportedFailure)
        onLoadFailed();
    _millisUntilChime -= millis;
    _seconds += millis / 1000;
    if (_shake > 0) {
        _shake = _shake < 0.001 ? 0 : _shake * std::exp(-SHAKE_DECAY * millis / 1000);
        _view->setRotation(_shake * std::sin(_seconds * SHAKE_SPEED));
    }
    SpriteBase::onUpdateAfterChildren(millis);
}

} // namespace zezuvuro
