#pragma once

#include "zezuvuro/ui/widget/figures/AvatarPart.h"
#include "zezuvuro/ui/widget/figures/CharacterSprite.h"

namespace zezuvuro {

struct WorkerData;
class WorkerIcon;

/// The animated figure of a worker. Layout "workerSprite", or just make<WorkerSprite>(). The feet are at the origin,
/// and at scale 1 the figure is about 200 high.
///
/// Classic art is one set of animations in the puppet of all workers. Avatar art is the puppet "avatar" with up to 24
/// part puppets in its nodes. The worker's avatar map chooses them; it is JSON with the keys
///
///     "i", "h", "a"   the base puppet's animations for idle, head and active
///     "pl"            a frame number for each AvatarPart, which names an animation of its puppet; 0 leaves it out
///     "ho", "ao"      frames that differ for head and active, by the part's index
class WorkerSprite : public CharacterSprite {
public:
    static constexpr std::string_view WORKERS_FOLDER = "assets/animations/shared/workers/";
    static constexpr std::string_view BASIC_PUPPET_KEY = "workers";
    static constexpr std::string_view AVATAR_PUPPET_KEY = "avatar";

    static constexpr std::string_view ANIM_IDLE = "idle";
    static constexpr std::string_view ANIM_HEAD = "head";
    static constexpr std::string_view ANIM_ACTIVE = "active";

    struct Setup {
        std::string_view animation = ANIM_IDLE;
        double scale = 1;
        bool pooled = false;         ///< Avatar parts are borrowed from the AvatarPartPool.
        WeakCallback<> onReady = {}; ///< The figure can be measured. Called at once if nothing has to be loaded.
    };

    /// A null worker, or one without art, shows nothing and never gets ready.
    void setupWithWorker(const Ref<WorkerData>& worker, const Setup& setup);
    void setupWithWorker(const Ref<WorkerData>& worker) { setupWithWorker(worker, {}); }
    /// One of the ANIM_ names, or the name of an animation of the puppet. It starts when the current one has ended.
    void play(std::string_view animation);

    // Points in the figure's coordinates; 0, 0 while there is no such node.
    Point headLocation() const { return locationOf("headNode"); }
    Point footLocation() const { return locationOf("footNode"); }
    Point dragLocation() const { return locationOf("dragNode"); }
    Point xpLocation() const { return locationOf("xpNode"); }
    bool footLocationExists() const { return _view->part("footNode") != nullptr; }

    /// A new icon of the worker's head. Include WorkerIcon.h to use it.
    static Ref<WorkerIcon> getIconForWorker(const Ref<WorkerData>& worker);
    static void prePoolWorkerParts(int numberOfTimesToPool) { AvatarPartPool::instance()->fill(numberOfTimesToPool); }

protected:
    void onDispose() override;

private:
    bool isAvatar() const;
    std::string puppetFile() const;
    std::string puppetAnimation(std::string_view animation) const;
    Point locationOf(std::string_view node) const;

    void onBaseReady();
    void reportReady();
    int frameOfPart(std::size_t index) const;
    void showParts();
    void releaseParts();

    Ref<WorkerData> _workerData;
    Value _avatarMap;
    std::string _animation;
    bool _showsHeadOnly = false;
    WeakCallback<> _onReady;
    std::vector<AvatarPart> _partList;
    WeakRef<AvatarPartPool> _pool; // Set while the parts are borrowed.
};

} // namespace zezuvuro
