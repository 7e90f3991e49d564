#pragma once

#include "corvex/ui/puppeteer/Puppet.h"

namespace zezuvuro {

using namespace corvex;

/// Plays an animation once and calls `done` once at its end, but not if another one replaces it before that.
void playOnce(const Ref<Puppet>& puppet, std::string_view animation, WeakCallback<> done = {});

/// Shows a puppet whose file may still have to be loaded. It remembers the wanted animation until the puppet is there,
/// retries a failed load, and cancels the load when it is disposed or given another file.
///
///     auto van = make<PuppetView>("Van1");
///     van->playOnce("Leaving", method<&Vehicle::onLeft>(this));
///
/// A file is a whole path, or a name below "assets/animations/shared/" without ".pup". The view's origin is the
/// puppet's, and it has no size until it is ready.
///
/// Layout keys, all optional: "puppetFile", "animation", "parts" ("all" or "asNeeded").
class PuppetView : public SpriteBase {
public:
    static constexpr int MAX_RETRIES = 3;
    static constexpr double RETRY_SECONDS = 1;

    /// Which parts of the puppet are built. `asNeeded` is for files with many figures or effects, of which one is
    /// shown: part() then finds only those of the animations that were played.
    enum class Parts { all, asNeeded };

    PuppetView() = default;
    explicit PuppetView(std::string file, std::string animation = "", Parts parts = Parts::all);

    void setupFromLayout(const Value& itemDescriptor) override;

    /// Drops the puppet of another file, and keeps that of the same one. The wanted animation stays.
    void load(std::string_view file, Parts parts = Parts::all);
    /// Takes over a puppet that was just made elsewhere, with whatever it plays.
    void setPuppet(const Ref<Puppet>& puppet);
    /// For the puppets that are built from now on.
    void setFramesPerSecond(double fps) { _framesPerSecond = fps; }
    /// Loops begin after this part of their length, from 0 to 1: so that figures of one kind are not in step.
    void setLoopOffset(double part) { _loopOffset = part; }

    /// Loops the animation. Does not restart one that is looping already.
    void show(std::string_view animation);
    /// Loops the animation from its first frame.
    void restart(std::string_view animation);
    /// Loops the animation after the current one has reached its end.
    void queue(std::string_view animation);
    /// Plays it from its first frame and keeps the last. `done` is called once: at the end, or when the puppet cannot
    /// be loaded, so that nothing waits for ever. It is not called if another animation is asked for first.
    void playOnce(std::string_view animation, WeakCallback<> done = {});
    /// The one last asked for.
    const std::string& animation() const { return _animation; }

    /// True once the parts are built and show the wanted animation.
    bool isReady() const { return _isReady; }
    /// True when the last retry has failed.
    bool hasFailed() const { return _hasFailed; }
    /// Calls once: now if the view is ready, else when it gets ready. Replaces a callback that is still waiting.
    void whenReady(WeakCallback<> callback);
    /// Null until the view is ready.
    Ref<Puppet> puppet() const { return _isReady ? _puppet : nullptr; }
    /// A part of the puppet, such as the node "rewardIcon". Null if there is none, or until the view is ready.
    template <class T = SpriteBase> Ref<T> part(std::string_view name) const
    {
        return _isReady ? _puppet->getComponent<T>(name) : nullptr;
    }

protected:
    void onConstruct() override;
    void onDispose() override;

private:
    void clear();
    void fetch();
    void build();
    void adopt(const Ref<Puppet>& puppet);
    void onPuppetReady();
    void onFailed();
    void playWanted();

    std::string _file;
    Parts _parts = Parts::all;
    double _framesPerSecond = Puppet::DEFAULT_FRAMES_PER_SECOND;
    double _loopOffset = 0;

    std::string _animation;
    Puppet::Play _way = Puppet::Play::inLoop;
    WeakCallback<> _onDone;
    WeakCallback<> _onReady;

    Ref<Object> _pending; // A load, or the wait before a retry.
    int _retries = 0;
    Ref<Puppet> _puppet;
    bool _isReady = false;
    bool _hasFailed = false;
};

} // namespace zezuvuro
