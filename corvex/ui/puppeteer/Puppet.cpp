#include "corvex/ui/puppeteer/Puppet.h"

#include "corvex/core/assets/AssetLoader.h"
#include "corvex/core/GameLoop.h"
#include "corvex/data/StaticDataManager.h"
#include "corvex/events/Events.h"
#include "corvex/ui/puppeteer/components/ContainerComponent.h"
#include "corvex/ui/puppeteer/components/PixelComponent.h"
#include "corvex/ui/puppeteer/components/ScreenTintComponent.h"
#include "corvex/ui/puppeteer/components/SlavePuppetComponent.h"
#include "corvex/ui/puppeteer/components/SpriteComponent.h"
#include "corvex/utils/Debugger.h"
#include "stage/TextureAtlas.h"

#include <algorithm>

namespace corvex {

namespace {

/// For the log.
struct PuppetStatistics : Object {
    static constexpr Life life = Life::untilFullRestart;
    int constructedComponents = 0;
};

Ref<Texture> findTexture(const std::string& name, const std::vector<std::string>& files)
{
    const Ref<AssetManager> assets = AssetManager::instance();
    for (const std::string& file : files)
        if (const Ref<TextureAtlas> atlas = assets->getAsset<TextureAtlas>(file))
            if (Ref<Texture> texture = atlas->getTexture(name))
                return texture;
    return assets->getTextureFromUnknownAtlas(name);
}

/// Whether something moves from one place to the other in so many frames, and does not jump there.
bool isWay(const Matrix& from, const Matrix& to, int frames)
{
    constexpr double maxPointsPerFrame = 60;
    const double distance = std::abs(to.tx - from.tx) + std::abs(to.ty - from.ty);
    return distance <= maxPointsPerFrame * frames && from.a * to.a + from.b * to.b > 0
        && from.c * to.c + from.d * to.d > 0; // Neither mirrored nor turned by more than 90 degrees.
}

Matrix between(const Matrix& from, const Matrix& to, double share)
{
    const auto mix = [share](double x, double y) { return x + (y - x) * share; };
    return {mix(from.a, to.a), mix(from.b, to.b), mix(from.c, to.c), mix(from.d, to.d), mix(from.tx, to.tx),
        mix(from.ty, to.ty)};
}

/// Between two frames, a component that stands where its keyframe has it goes on towards the next keyframe. What rests,
/// jumps or turns over stays. The last keyframe of a loop leads to its first.
void moveToNextKeyframe(IComponent& component, const Animation& animation, double frame, bool isLooping)
{
    // Slow animations have every second or third keyframe. After a longer time without one, the component has rested.
    constexpr int maxGap = 3;
    const int track = component.index();
    const AnimationFrame* key = track == Animation::COMPONENT_INDEX_NONE
        ? nullptr
        : animation.getFrameForComponentIndex(static_cast<int>(frame), track);
    if (!key || key->hidden || frame <= key->frameIndex || frame >= key->frameIndex + maxGap)
        return;
    const AnimationFrame* next = key + 1;
    int nextFrame = animation.loopEnd() + 1;
    if (key != &animation.tracks()[static_cast<std::size_t>(track)].frames.back()
        && (!isLooping || next->frameIndex < nextFrame))
        nextFrame = next->frameIndex;
    else if (isLooping)
        next = animation.getFrameForComponentIndex(animation.loopStart(), track);
    else
        return;
    const int gap = nextFrame - key->frameIndex;
    if (gap > maxGap || next->hidden || next->matrix == key->matrix)
        return;
    const Matrix from = key->fullMatrix(), to = next->fullMatrix();
    const std::optional<Matrix> back = from.inverse(); // Components add an origin of their own.
    if (back && isWay(from, to, gap))
        component.setTransformMatrix(
            component.transformMatrix() * *back * between(from, to, (frame - key->frameIndex) / gap));
}

} // namespace

Puppet::Puppet(const Ref<PuppetData>& puppetData, Callback<> puppetReadyCallback,
    const std::string& buildComponentsForSingleAnimation, double fps)
    : _puppetData(puppetData)
    , _puppeteer(puppetData->animations())
    , _readyCallback(std::move(puppetReadyCallback))
    , _singleAnimation(buildComponentsForSingleAnimation)
    , _framesPerSecond(fps)
{
    if (puppetData->animations().empty())
        throw Error("The puppet \"", puppetData->key(), "\" has no animations.");
    _outerKeys.push_back(puppetData->key());
    _queue.push_back({});
}

Puppet::Puppet(const Ref<PuppetData>& puppetData, std::vector<std::string> outerKeys) : Puppet(puppetData)
{
    _outerKeys.insert(_outerKeys.end(), outerKeys.begin(), outerKeys.end());
}

Puppet::~Puppet() = default;

void Puppet::onConstruct()
{
    SpriteBase::onConstruct();
    if (const Ref<AnimationComponentMap>& map = _puppetData->componentMap())
        own(map->loadRequiredFiles(
            this, {.onLoaded = method<&Puppet::onFilesLoaded>(this), .onError = method<&Puppet::onFilesFailed>(this)}));
    else
        fail("It has no components.");
}

void Puppet::onDispose()
{
    _puppetReady = false;
    _currentComponents.clear();
    const OrderedMap<Component> components = std::exchange(_components, {});
    for (const auto& [key, component] : components.entries())
        if (component.object)
            component.object->dispose();
    for (const Ref<AssetReference>& reference : std::exchange(_references, {}))
        reference->decrementReference();
    _readyCallback = {};
    _queue.clear();
    _entry = {};
    _isPlaying = false;
    _puppetData = nullptr;
    SpriteBase::onDispose();
}

// Getting ready

void Puppet::onFilesLoaded()
{
    if (!_puppetData)
        return;
    try {
        for (const std::string& file : _puppetData->componentMap()->requiredFiles())
            _references.push_back(AssetManager::instance()->getAssetReference(file));
        applyComponentMap(*_puppetData->componentMap());
    } catch (const Error& error) {
        fail(error.message());
        return;
    }
    _puppetReady = true;
    startNextAnimation();
    if (_readyCallback)
        GameLoop::instance()->queueForNextRunLoop({this, [this] { _readyCallback.callOnce(); }});
}

void Puppet::onFilesFailed(const std::vector<device::FailedFile>& files)
{
    std::string error;
    for (const device::FailedFile& file : files)
        error += concat({error.empty() ? "" : "; ", file.id, ": ", file.error});
    fail(error);
}

void Puppet::fail(const std::string& error)
{
    _loadError = concat({"The puppet \"", _puppetData->key(), "\" cannot be shown. ", error});
    Debugger::logError(this, _loadError);
    dispatch(Events::PUPPET_LOAD_FAILED, Value::record({{"error", _loadError}}));
}

// Components

void Puppet::applyComponentMap(AnimationComponentMap& collection)
{
    if (!_singleAnimation.empty()) {
        AnimationComponentMap::Components used;
        for (const Animation::Track& track :
            _puppeteer.getAnimation(_puppeteer.getAnimationIndex(_singleAnimation)).tracks())
            used.set(track.componentName, collection.getComponentForKey(track.componentName));
        build(collection, used);
    } else if (!collection.optimizedComponentList().isEmpty()) {
        build(collection, AnimationComponentMap::Components(collection.optimizedComponentList()));
    } else {
        build(collection, AnimationComponentMap::Components(collection.componentList()));
    }
    collection.clearOptimizedComponentList();
}

void Puppet::applyComponentMapByMap(const AnimationComponentMap& collection, const OrderedMap<std::string>& names)
{
    AnimationComponentMap::Components chosen;
    for (const auto& entry : names.entries())
        chosen.set(entry.value, collection.getComponentByName(entry.value));
    build(collection, chosen);
}

void Puppet::build(const AnimationComponentMap& collection, const AnimationComponentMap::Components& components)
{
    for (const auto& [key, data] : components.entries()) {
        if (!data)
            Debugger::logError(this, "Attempted to build unknown component ", key.text());
        replaceComponent(key, data ? buildComponent(collection, *data) : Component());
    }
    const Ref<PuppetStatistics> statistics = Runtime::current().service<PuppetStatistics>();
    statistics->constructedComponents += static_cast<int>(components.size());
    Debugger::log(this, "Puppet with data ", _puppetData->fileName(), " constructed ", components.size(),
        " components. TOTAL components constructed = ", statistics->constructedComponents);
}

Puppet::Component Puppet::buildComponent(const AnimationComponentMap& collection, const ComponentData& data) const
{
    const auto made = [](const auto& component) { return Component{component, component.get()}; };
    switch (data.kind) {
    case ComponentData::sprite:
        if (const Ref<Texture> texture = findTexture(data.textureName, collection.requiredFiles()))
            return made(make<SpriteComponent>(texture, data.offset));
        break;
    case ComponentData::slavePuppet:
        if (!std::ranges::count(_outerKeys, data.puppetFileKey))
            return made(make<SlavePuppetComponent>(
                StaticDataManager::instance()->getStaticData<PuppetData>(data.puppetFileKey), _outerKeys));
        Debugger::logError(this, "The puppet \"", data.puppetFileKey, "\" cannot hold itself: left out in \"",
            _puppetData->key(), "\".");
        break;
    case ComponentData::pixel: return made(make<PixelComponent>(data.scale, data.color));
    case ComponentData::screenTint: return made(make<ScreenTintComponent>());
    case ComponentData::container: break;
    }
    return made(make<ContainerComponent>());
}

void Puppet::replaceComponent(std::string_view key, Component component)
{
    const Component* mapped = _components.find(key);
    const Component old = mapped ? *mapped : Component();
    if (old.object && old.object == component.object)
        return;
    const auto place = std::ranges::find(_currentComponents, old.object, &Component::object);
    const int index = _isPlaying ? _puppeteer.currentAnimation().getComponentIndex(key) : -1;
    if (!component.object) {
        if (place != _currentComponents.end())
            _currentComponents.erase(place);
        _components.remove(key);
    } else {
        component.component->setIndex(index);
        component.object->setVisible(false);
        if (place != _currentComponents.end())
            *place = component;
        else if (index != Animation::COMPONENT_INDEX_NONE)
            _currentComponents.push_back(component);
        _components.set(key, component);
        if (index != Animation::COMPONENT_INDEX_NONE) // Else it comes with an animation that uses it.
            addChild(component.object);
    }
    _isOrderKnown = false;
    _isStill = false;
    if (old.object) {
        old.object->removeFromParent();
        old.object->dispose();
    }
}

void Puppet::buildMissingComponents()
{
    const AnimationComponentMap& map = *_puppetData->componentMap();
    AnimationComponentMap::Components missing;
    for (const Animation::Track& track : _puppeteer.currentAnimation().tracks())
        if (!getComponent(track.componentName))
            if (const Ref<const ComponentData> data = map.getComponentForKey(track.componentName))
                missing.set(track.componentName, data);
    if (!missing.isEmpty())
        build(map, missing);
}

void Puppet::finalize()
{
    OrderedMap<Component> kept;
    std::vector<Component> released;
    for (const auto& [key, component] : _components.entries()) {
        const bool isUsed = std::ranges::count(_currentComponents, component.object, &Component::object);
        kept.set(key, isUsed ? component : Component());
        if (!isUsed && component.object)
            released.push_back(component);
    }
    _components = kept;
    for (const Component& component : released) {
        component.object->removeFromParent();
        component.object->dispose();
    }
}

// Playing

void Puppet::play(std::string_view animName, PuppetCallbacks callbacks, Play way)
{
    _queue.clear();
    queue(animName, std::move(callbacks), way);
    startNextAnimation();
}

void Puppet::queue(std::string_view animName, PuppetCallbacks callbacks, Play way)
{
    if (!_puppetData)
        return;
    _isStill = false;
    _queue.push_back({_puppeteer.getAnimationIndex(animName), std::move(callbacks), way, animName});
}

std::string Puppet::currentAnimation() const
{
    if (!_puppetData)
        return "";
    return (_isPlaying || _queue.empty() ? _puppeteer.currentAnimation()
                                         : _puppeteer.getAnimation(_queue.front().animationIndex))
        .name();
}

bool Puppet::dispatchNamed(std::string_view type, std::string_view key, const Value& name)
{
    dispatch(type, Value::record({{key, name}}));
    return _puppetReady;
}

bool Puppet::call(WeakCallback<> PuppetCallbacks::* callback)
{
    (_entry.callbacks.*callback)();
    return _puppetReady;
}

void Puppet::startNextAnimation()
{
    if (!_puppetReady)
        return;
    const Ref<Puppet> self = this;
    if (_isPlaying && _endingEntry != _startedEntries) { // Else a listener that plays something ends it once more.
        const int ending = _endingEntry = _startedEntries;
        const bool isThere = dispatchNamed(Events::PUPPET_COMPLETED_ANIMATION, "animationName", _entry.name);
        _endingEntry = 0;
        if (!isThere || _startedEntries != ending)
            return;
    }
    if (_queue.empty())
        return;
    const bool isChanged = !_isPlaying || _entry.animationIndex != _queue.front().animationIndex;
    _entry = _queue.front();
    _queue.erase(_queue.begin());
    _isPlaying = true;
    _frame = 0;
    _hold = 0;
    const int started = ++_startedEntries;
    setAnimation(_entry.animationIndex, isChanged);
    onUpdateAfterChildren(0);
    if (_startedEntries == started && call(&PuppetCallbacks::onStart) && _startedEntries == started)
        dispatchNamed(Events::PUPPET_STARTED_ANIMATION, "animationName", _entry.name);
}

void Puppet::setAnimation(int index, bool isChanged)
{
    _puppeteer.setCurrentAnimationByIndex(
        _debugAnimation.empty() ? index : _puppeteer.getAnimationIndex(_debugAnimation));
    const Animation& animation = _puppeteer.currentAnimation();

    // Those that are not used now stay as they are, with all that was put into them.
    _currentComponents.clear();
    const OrderedMap<Component> components = _components;
    for (const auto& [key, component] : components.entries()) {
        if (!component.object)
            continue;
        if (component.object->isDisposed()) { // The game had no use for it, but this animation may have.
            _components.set(key, Component());
            continue;
        }
        const int track = animation.getComponentIndex(key);
        component.component->setIndex(track);
        if (track == Animation::COMPONENT_INDEX_NONE) {
            component.object->setVisible(false);
            component.object->removeFromParent();
        } else {
            _currentComponents.push_back(component);
            if (component.object->parent() != this)
                addChild(component.object);
        }
    }
    _isOrderKnown = false;
    if (_singleAnimation.empty() || !_entry.name.isNothing())
        buildMissingComponents();
    if (isChanged)
        syncComponentsWithAnimation();
}

void Puppet::onUpdateAfterChildren(double millis)
{
    if (doUpdate())
        updateAnimationForTime(millis);
    SpriteBase::onUpdateAfterChildren(millis);
}

void Puppet::updateAnimationForTime(double millis)
{
    if (!_puppetReady || _isStill || paused())
        return;
    // Any callback may dispose the puppet or play something else: nothing is remembered across them.
    const Ref<Puppet> self = this;
    const int started = _startedEntries;
    const int before = frame();
    const auto loopLength = [this] { return _puppeteer.currentAnimation().loopEnd() + 1; };
    const auto isLoopOver = [&] { return !isRunningOut() && _hold == 0 && _frame >= loopLength(); };
    const auto isAtEnd = [&] { return isRunningOut() && _frame >= _puppeteer.currentAnimation().frameCount(); };

    const double frames = millis / 1000 * _framesPerSecond;
    if (_hold == 0) {
        _frame += frames;
    } else {
        const bool isTold = _hold >= HOLD_INDEFINITE;
        if (_hold > 0)
            _hold = std::max(0.0, _hold - frames);
        if (isTold && !call(&PuppetCallbacks::onHold))
            return;
    }
    if (isLoopOver() && !call(&PuppetCallbacks::onLoop))
        return;
    if (isAtEnd() && !call(&PuppetCallbacks::onComplete))
        return;
    if (isRunningOut()) {
        _hold = 0;
        if (isAtEnd())
            startNextAnimation();
    } else if (isLoopOver()) {
        const int loopStart = _puppeteer.currentAnimation().loopStart();
        const int length = loopLength() - loopStart;
        _frame = loopStart + (length > 0 ? std::fmod(_frame - loopLength(), length) : 0);
        dispatchNamed(Events::PUPPET_COMPLETED_ANIMATION_LOOP, "animationName", _entry.name);
    }
    if (!_puppetReady || (_startedEntries == started && !passMarkers(before, frame())))
        return;
    if (isCulled())
        return;
    syncComponentsWithAnimation();
    _isStill = _puppeteer.currentAnimation().frameCount() == 1 && !isRunningOut();
}

bool Puppet::passMarkers(int from, int to)
{
    const int started = _startedEntries;
    const Ref<const Animation> animation = &_puppeteer.currentAnimation();
    for (auto marker = animation->markers().upper_bound(from);
        marker != animation->markers().end() && marker->first <= to && _startedEntries == started; ++marker) {
        if (marker->second.type == AnimationMarker::MARKER_HOLD)
            _hold = marker->second.length;
        else if (!dispatchNamed(Events::PUPPET_MARKER, "name", marker->second.name))
            return false;
    }
    return true;
}

void Puppet::syncComponentsWithAnimation()
{
    if (!doUpdate() || !_puppetReady)
        return;
    const bool isDebugged = !_debugAnimation.empty() && _debugFrame != -1;
    const bool isLayerChanged =
        _puppeteer.syncComponentsWithFrame(_currentComponents, isDebugged ? _debugFrame : frame());
    if (!isDebugged)
        for (const Component& component : _currentComponents)
            moveToNextKeyframe(*component.component, _puppeteer.currentAnimation(), _frame, !isRunningOut());
    if (isLayerChanged || !_isOrderKnown)
        sortChildren([this](DisplayObject& x, DisplayObject& y) { return layerSort(x, y); });
    _isOrderKnown = true;
}

double Puppet::layerSort(DisplayObject& x, DisplayObject& y) const
{
    const auto* component = dynamic_cast<IComponent*>(&x);
    const auto* other = dynamic_cast<IComponent*>(&y);
    if (component && other)
        return component->layer() - other->layer();
    return !component - !other;
}

Rectangle Puppet::getBounds(const Space& space) const
{
    std::optional<Rectangle> all;
    for (int i = 0; i < numChildren(); ++i) {
        const Ref<DisplayObject> child = getChildAt(i);
        if (!child->visible())
            continue;
        const Rectangle bounds = child->getBounds(space);
        if (!bounds.isEmpty())
            all = all ? all->united(bounds) : bounds;
    }
    if (all)
        return *all;
    const Point origin = getTransformationMatrix(space).transform(Point());
    return {origin.x, origin.y, 0, 0};
}

void Puppet::setDebugAnimation(std::string_view name)
{
    _debugAnimation = name;
    play(name);
}

} // namespace corvex
