#include "zezuvuro/ui/action/PuppetAction.h"

#include "corvex/data/puppet/PuppetData.h"
#include "corvex/events/Events.h"
#include "zezuvuro/data/static/Definition.h"

#include <cmath>
#include <numbers>

namespace zezuvuro {

namespace {

struct ArrowDirection {
    const char* animation;
    double degrees; ///< The rest of the angle.
};

ArrowDirection arrowDirection(double degrees)
{
    constexpr std::pair<const char*, double> upperBounds[] = {{"down", 45}, {"left", 135}, {"up", 225}, {"right", 315}};
    const double angle = std::fmod(degrees, 360);
    for (const auto& [animation, bound] : upperBounds)
        if (angle < bound)
            return {animation, angle - bound + 45};
    return {"down", angle - 360 + 45};
}

} // namespace

PuppetAction::PuppetAction(std::string puppetFile, std::string puppetKey, std::string name, ScreenPosition position,
    std::string animation, std::string layerName, bool forceComplete, bool cleanupPuppet)
    : _puppetFile(std::move(puppetFile))
    , _puppetKey(std::move(puppetKey))
    , _name(std::move(name))
    , _position(position)
    , _animation(std::move(animation))
    , _layerName(std::move(layerName))
    , _forceComplete(forceComplete)
    , _cleanupPuppet(cleanupPuppet)
{
    saves("puppetFile", _puppetFile);
    saves("puppetKey", _puppetKey);
    saves("layerName", _layerName);
    saves("position", _position);
    saves("name", _name);
    saves("animation", _animation);
    saves("cleanupPuppet", _cleanupPuppet);
    saves("forceComplete", _forceComplete);
}

Ref<PuppetAction> PuppetAction::play(std::string name, std::string animation)
{
    return make<PuppetAction>("", "", std::move(name), ScreenPosition(), std::move(animation));
}

void PuppetAction::begin()
{
    if (!_puppetKey.empty() && !_puppetFile.empty())
        return load({_puppetFile}, [this] { onPuppetDataLoaded(); });
    if (!_puppetKey.empty() && findDefinition<PuppetData>(_puppetKey))
        return onPuppetDataLoaded();
    showPuppet(require<Puppet>(_name));
    complete();
}

void PuppetAction::onPuppetDataLoaded()
{
    _loadingPuppet = make<Puppet>(PuppetData::getPuppetData(_puppetKey), method<&PuppetAction::onPuppetReady>(this));
    const auto fail = [this] { giveUp(_loadingPuppet->loadError()); };
    if (!_loadingPuppet->loadError().empty())
        return fail();
    _loadingPuppet->listen(corvex::Events::PUPPET_LOAD_FAILED, {this, fail});
}

void PuppetAction::onPuppetReady()
{
    attempt([this] {
        const Ref<Puppet> puppet = std::exchange(_loadingPuppet, nullptr);
        leaveInScope(_name, puppet);
        showPuppet(puppet);
        complete();
    });
}

void PuppetAction::end()
{
    if (_loadingPuppet)
        std::exchange(_loadingPuppet, nullptr)->dispose();
}

void PuppetAction::showPuppet(const Ref<Puppet>& puppet)
{
    if (!_layerName.empty())
        requireCurrentScreen(_layerName)->addChild(puppet);
    if (!_animation.empty()) {
        puppet->play(_animation, {}, _forceComplete ? Puppet::Play::once : Puppet::Play::inLoop);
        if (_cleanupPuppet)
            removeAfterAnimation(puppet);
    }
    _position.moveThere(*puppet);
}

void PuppetAction::removeAfterAnimation(const Ref<Puppet>& puppet)
{
    // The queue has let go of this step by then.
    const auto onEnd = [queue = _actionQueue, name = _name, animation = _animation, shown = puppet.get()](
                           Event& event) {
        if (toText(event.data()["animationName"]) != animation)
            return;
        if (queue && queue->getObjectInScope(name).as<Puppet>() == shown)
            queue->removeObjectInScope(name);
        shown->removeFromParent(Then::dispose);
    };
    puppet->listen(corvex::Events::PUPPET_COMPLETED_ANIMATION, {puppet, onEnd});
}

FloatingArrowAction::FloatingArrowAction(
    ScreenPosition point, double rotation, std::string name, std::string screenLayer)
    : PuppetAction("assets/animations/shared/tutorial/tutorialArrows.pup", "tutorialArrows", std::move(name), point,
          arrowDirection(rotation).animation, std::move(screenLayer))
    , _radians(arrowDirection(rotation).degrees * std::numbers::pi / 180)
{
    saves("rotation", _radians);
}

void FloatingArrowAction::showPuppet(const Ref<Puppet>& puppet)
{
    puppet->setRotation(_radians);
    PuppetAction::showPuppet(puppet);
}

} // namespace zezuvuro
