#include "zezuvuro/ui/widget/PuppetView.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaErrorEvent.h"
#include "corvex/core/assets/AssetLoader.h"
#include "corvex/core/GameLoop.h"
#include "corvex/events/Events.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/utils/Debugger.h"
#include "stage/DelayedCall.h"

namespace zezuvuro {

namespace {

std::string pathOf(std::string_view file)
{
    return file.ends_with(".pup") ? std::string(file) : concat({"assets/animations/shared/", file, ".pup"});
}

/// The name of the file, without folder and extension.
std::string_view keyOf(std::string_view path)
{
    path.remove_prefix(path.rfind('/') + 1);
    return path.substr(0, path.rfind('.'));
}

} // namespace

void playOnce(const Ref<Puppet>& puppet, std::string_view animation, WeakCallback<> done)
{
    // The puppet repeats onComplete in every tick after the end.
    puppet->play(
        animation, {.onComplete = unowned([done]() mutable { std::exchange(done, {})(); })}, Puppet::Play::once);
}

PuppetView::PuppetView(std::string file, std::string animation, Parts parts)
    : _file(pathOf(file)), _parts(parts), _animation(std::move(animation))
{
}

void PuppetView::onConstruct()
{
    SpriteBase::onConstruct();
    if (!_file.empty())
        fetch();
}

void PuppetView::onDispose()
{
    clear();
    _onDone = {};
    _onReady = {};
    SpriteBase::onDispose();
}

void PuppetView::setupFromLayout(const Value& itemDescriptor)
{
    SpriteBase::setupFromLayout(itemDescriptor);
    _animation = LayoutUtil::getStringValue(itemDescriptor, "animation");
    const bool isLazy = LayoutUtil::getStringValue(itemDescriptor, "parts", "all") == "asNeeded";
    if (const std::string file = LayoutUtil::getStringValue(itemDescriptor, "puppetFile"); !file.empty())
        load(file, isLazy ? Parts::asNeeded : Parts::all);
}

// Loading

void PuppetView::load(std::string_view file, Parts parts)
{
    if (isDisposed() || (pathOf(file) == _file && !_hasFailed))
        return;
    clear();
    _file = pathOf(file);
    _parts = parts;
    _retries = 0;
    fetch();
}

void PuppetView::setPuppet(const Ref<Puppet>& puppet)
{
    clear();
    _file.clear();
    _animation.clear();
    adopt(puppet);
}

void PuppetView::clear()
{
    _isReady = _hasFailed = false;
    if (const Ref<Object> pending = std::exchange(_pending, nullptr))
        pending->dispose();
    if (const Ref<Puppet> puppet = std::exchange(_puppet, nullptr))
        puppet->removeFromParent(Then::dispose);
}

void PuppetView::fetch()
{
    if (PuppetData::getPuppetData(keyOf(_file)))
        return build();
    const Ref<AssetLoader> load = AssetManager::instance()->load(
        this, {_file}, {.onLoaded = method<&PuppetView::build>(this), .onError = method<&PuppetView::onFailed>(this)});
    if (!load->isDisposed()) // One that has ended at once may have scheduled a retry.
        _pending = load;
}

void PuppetView::build()
{
    const Ref<PuppetData> data = PuppetData::getPuppetData(keyOf(_file));
    if (!data)
        return onFailed();
    std::string partsOf;
    if (_parts == Parts::asNeeded && !data->animations().empty())
        partsOf = data->hasAnimation(_animation) ? _animation : data->animations().front()->name();
    adopt(make<Puppet>(data, nullptr, partsOf, _framesPerSecond));
}

void PuppetView::adopt(const Ref<Puppet>& puppet)
{
    _puppet = puppet;
    addChild(puppet);
    if (puppet->puppetReady())
        return onPuppetReady();
    if (!puppet->loadError().empty())
        return onFailed();
    // A puppet starts its first animation in the call that builds its parts.
    puppet->listen(corvex::Events::PUPPET_STARTED_ANIMATION, method<&PuppetView::onPuppetReady>(this));
    puppet->listen(corvex::Events::PUPPET_LOAD_FAILED, method<&PuppetView::onFailed>(this));
    if (!_animation.empty())
        puppet->play(_animation);
}

void PuppetView::onPuppetReady()
{
    _puppet->unlisten(corvex::Events::PUPPET_STARTED_ANIMATION, method<&PuppetView::onPuppetReady>(this));
    _isReady = true;
    playWanted();
    std::exchange(_onReady, {})();
}

void PuppetView::onFailed()
{
    clear();
    if (_retries++ < MAX_RETRIES && !_file.empty()) {
        // On the game loop: the view may be paused, or not on the stage yet.
        const auto retry = make<DelayedCall>(method<&PuppetView::fetch>(this), RETRY_SECONDS);
        GameLoop::instance()->addAnimatable(retry);
        _pending = retry;
        return;
    }
    _hasFailed = true;
    Debugger::logError(this, "The puppet \"", _file, "\" cannot be loaded.");
    sendAnalytic(make<QuentaErrorEvent>(
        concat({"Failed getting PuppetData for ", _file}), "", "PuppetData", "", "Missing Static Data"));
    std::exchange(_onDone, {})();
}

void PuppetView::whenReady(WeakCallback<> callback)
{
    _onReady = _isReady ? WeakCallback<>() : callback;
    if (_isReady)
        callback();
}

// Playing

void PuppetView::show(std::string_view animation)
{
    if (animation != _animation || _way != Puppet::Play::inLoop)
        restart(animation);
}

void PuppetView::restart(std::string_view animation)
{
    _animation = animation;
    _way = Puppet::Play::inLoop;
    _onDone = {};
    playWanted();
}

void PuppetView::queue(std::string_view animation)
{
    if (!_isReady)
        return restart(animation);
    if (animation == _animation && _way == Puppet::Play::inLoop)
        return;
    _animation = animation;
    _way = Puppet::Play::inLoop;
    _puppet->queue(animation);
}

void PuppetView::playOnce(std::string_view animation, WeakCallback<> done)
{
    _animation = animation;
    _way = Puppet::Play::once;
    _onDone = std::move(done);
    if (_hasFailed)
        std::exchange(_onDone, {})();
    else
        playWanted();
}

void PuppetView::playWanted()
{
    if (!_isReady || _animation.empty())
        return;
    if (_way == Puppet::Play::once)
        return zezuvuro::playOnce(_puppet, _animation, std::exchange(_onDone, {}));
    _puppet->play(_animation);
    if (_loopOffset == 0 || !_isReady)
        return;
    _puppet->setFrame(toInt32(_loopOffset * (_puppet->loopEnd() + 1)));
    _puppet->syncComponentsWithAnimation();
}

} // namespace zezuvuro
