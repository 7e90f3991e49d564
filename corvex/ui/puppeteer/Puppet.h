#pragma once

#include "corvex/data/puppet/PuppetData.h"
#include "corvex/puppeteer/Puppeteer.h"
#include "corvex/ui/SpriteBase.h"

namespace corvex {

/// The callbacks of an animation. Those of disposed receivers are not called.
struct PuppetCallbacks {
    WeakCallback<> onStart = {};
    WeakCallback<> onLoop = {};     ///< It goes back to the start of its loop.
    WeakCallback<> onHold = {};     ///< With each tick in which a marker holds it.
    WeakCallback<> onComplete = {}; ///< Its last frame is over.
};

/// Plays the animations of a PuppetData.
///
///     auto raccoon = make<Puppet>(PuppetData::getPuppetData("raccoon"));
///     raccoon->play("wave", {.onComplete = method<&Door::close>(this)}, Puppet::Play::once);
///     raccoon->queue("sleep");
///
/// A puppet loads its pictures by itself and is ready when they are there. play() and queue() may be called before
/// that; without a call, the first animation plays. An animation repeats its loop until another one is queued: then it
/// plays to its end, and the next one starts. With Play::once it ends by itself and keeps its last frame.
///
/// It dispatches the events PUPPET_… of `Events`.
class Puppet : public SpriteBase {
public:
    static constexpr double DEFAULT_FRAMES_PER_SECOND = 30;

    /// The ready callback comes with a later tick. With the name of an animation, only the components of that one are
    /// built at first: for files with many animations of which one is wanted.
    explicit Puppet(const Ref<PuppetData>& puppetData, Callback<> puppetReadyCallback = {},
        const std::string& buildComponentsForSingleAnimation = "", double fps = DEFAULT_FRAMES_PER_SECOND);
    ~Puppet() override;

    /// Null once it is disposed.
    const Ref<PuppetData>& puppetData() const { return _puppetData; }
    bool puppetReady() const { return _puppetReady; }
    /// Why the puppet cannot get ready; empty if nothing failed. PUPPET_LOAD_FAILED is dispatched when that is known.
    const std::string& loadError() const { return _loadError; }

    enum class Play { inLoop, once };
    /// Starts at once, and drops what was queued. A name that is not there plays the first animation.
    void play(std::string_view animName, PuppetCallbacks callbacks = {}, Play way = Play::inLoop);
    /// Starts when the current animation has run to its end.
    void queue(std::string_view animName, PuppetCallbacks callbacks = {}, Play way = Play::inLoop);

    bool hasAnimation(std::string_view animName) const { return _puppetData && _puppetData->hasAnimation(animName); }
    /// Before the puppet is ready, the animation that will play first.
    std::string currentAnimation() const;
    /// The first and last frame of the loop; -1 while nothing plays.
    int loopStart() const { return _isPlaying ? _puppeteer.currentAnimation().loopStart() : -1; }
    int loopEnd() const { return _isPlaying ? _puppeteer.currentAnimation().loopEnd() : -1; }
    int frame() const { return toInt32(_frame); }
    /// The animation goes on from this frame. Any number beyond the last frame means the end.
    void setFrame(int frame) { _frame = frame; }

    /// The component for a key, as a SpriteComponent, a ContainerComponent, …; none when there is no such component.
    template <class T = DisplayObject> Ref<T> getComponent(std::string_view key) const
    {
        const Component* component = _components.find(key);
        return component ? as<T>(component->object) : nullptr;
    }
    /// Puts another component in the place of the one for this key, which is disposed. It shows from the next visible
    /// keyframe on.
    template <class T> void replaceComponent(std::string_view key, const Ref<T>& component)
    {
        replaceComponent(key, component ? Component{component, component.get()} : Component());
    }
    void removeComponent(std::string_view key) { replaceComponent(key, Component()); }
    /// Builds and replaces all components of a map: another look for the same animations.
    void applyComponentMap(AnimationComponentMap& collection);
    /// The same for some of them: those that the values name.
    void applyComponentMapByMap(const AnimationComponentMap& collection, const OrderedMap<std::string>& names);
    /// Disposes the components that the current animation does not use. They are built again if another one does.
    void finalize();

    /// Shows the current frame without waiting for a tick.
    void syncComponentsWithAnimation();

    /// For development: from now on only this animation plays, and while the frame is not -1 only that one is seen.
    void setDebugAnimation(std::string_view name);
    void setDebugFrame(int frame) { _debugFrame = frame; }

    /// Around what the current frame shows.
    Rectangle getBounds(const Space& space) const override;
    void onUpdateAfterChildren(double millis) override;

protected:
    /// For a puppet in a puppet; `outerKeys` are the data keys of the puppets around it.
    Puppet(const Ref<PuppetData>& puppetData, std::vector<std::string> outerKeys);

    void onConstruct() override;
    void onDispose() override;

    virtual void updateAnimationForTime(double millis);
    /// Below 0 when x is drawn under y. Children that the game added lie on top.
    virtual double layerSort(DisplayObject& x, DisplayObject& y) const;

    double _frame = 0; ///< Frames since the animation started.

private:
    static constexpr double HOLD_INDEFINITE = -1;

    /// One object, as the display tree and as the animations know it.
    struct Component {
        Ref<DisplayObject> object;
        IComponent* component = nullptr;
    };
    struct Entry {
        int animationIndex = 0;
        PuppetCallbacks callbacks = {};
        Play way = Play::inLoop;
        Value name = {}; ///< None for the first animation, which starts by itself.
    };

    void onFilesLoaded();
    void onFilesFailed(const std::vector<device::FailedFile>& files);
    void fail(const std::string& error);

    void startNextAnimation();
    void setAnimation(int index, bool isChanged);
    bool isRunningOut() const { return !_queue.empty() || _entry.way == Play::once; }
    /// False if the callback disposed the puppet.
    bool call(WeakCallback<> PuppetCallbacks::* callback);
    /// Dispatches an event with {key: name}. False if a listener disposed the puppet.
    bool dispatchNamed(std::string_view type, std::string_view key, const Value& name);
    bool passMarkers(int from, int to);

    void build(const AnimationComponentMap& collection, const AnimationComponentMap::Components& components);
    Component buildComponent(const AnimationComponentMap& collection, const ComponentData& data) const;
    void buildMissingComponents();
    void replaceComponent(std::string_view key, Component component);

    Ref<PuppetData> _puppetData;
    Puppeteer _puppeteer;
    Callback<> _readyCallback;
    std::string _singleAnimation;
    double _framesPerSecond;
    std::vector<std::string> _outerKeys;

    bool _puppetReady = false;
    std::string _loadError;
    std::vector<Ref<AssetReference>> _references; // For the required files.

    OrderedMap<Component> _components;         // All of them. A key keeps its place when it loses its component.
    std::vector<Component> _currentComponents; // Those with a track in the current animation.
    bool _isOrderKnown = false;

    std::vector<Entry> _queue;
    Entry _entry; // What plays.
    bool _isPlaying = false;
    int _startedEntries = 0; // Tells after a callback whether it has started another entry.
    int _endingEntry = 0;    // The one whose end is being announced.
    double _hold = 0;        // Frames to wait, or HOLD_INDEFINITE.
    bool _isStill = false;   // Shows the only frame of its animation: ticks would change nothing.

    std::string _debugAnimation;
    int _debugFrame = -1;
};

} // namespace corvex
