#pragma once

#include "corvex/ui/SpriteBase.h"
#include "zezuvuro/data/serialization/contraption/IWorkerSource.h"

namespace zezuvuro {

using namespace corvex;

class BonusExperienceLabel;
class WorkerSprite;

/// One place for a worker in a building's dialog. Until setup() it looks locked and reacts to nothing. Its origin is
/// where the feet stand.
///
/// Layout "workerSlot". Items: "button", "speechBubbleOffset" (where hints point), "sparkleContainer",
/// "bonusExperienceLabel", and in "sprite" the looks "lockedState", "upgradeableState", "openState", "selectedState"
/// and the figure "workerSprite".
class WorkerSlot : public SpriteBase {
public:
    enum State { STATE_LOCKED, STATE_UPGRADEABLE, STATE_OPEN, STATE_FILLED };
    static constexpr const char* WORKER_DRAG = "WORKER_DRAG"; ///< The drag format; its value is the IWorkerSource.

    struct Listeners {
        WeakCallback<> onTap = {};
        /// Without it the slot takes no drops.
        WeakCallback<void(const Ref<IWorkerSource>& from)> onDrop = {};
    };

    void init() override;
    void setup(Ref<IWorkerSource> workerSource, Listeners listeners);
    /// Shows what the source holds now.
    void refresh();

    const Ref<IWorkerSource>& workerSource() const { return _workerSource; }
    State state() const;
    /// On the stage.
    Point hintAnchor() const;

    /// The worker of a selected slot can be dragged, and their pill pulses.
    void setSelected(bool isSelected);
    void setBonusVisible(bool isVisible);
    /// Begins a second later, when the dialog has come in.
    void playSparkle();

private:
    void onButtonTriggered();
    void onTouch(Event& event);
    void onDragEnter(Event& event);
    void onDragDrop(Event& event);
    void resetWorkerSprite();

    Ref<IWorkerSource> _workerSource;
    Listeners _listeners;
    Ref<WorkerSprite> _workerSprite;
    Ref<WorkerInfo> _shownWorker;
    Ref<BonusExperienceLabel> _bonusExperienceLabel;
    bool _isSelected = false;
    bool _isBonusVisible = false;
};

} // namespace zezuvuro
