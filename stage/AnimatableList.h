#pragma once

#include "stage/Animatable.h"

#include <vector>

namespace stage {

/// The animatables that a sprite or the game loop moves on, in the order in which they joined.
/// Additions and removals take effect in applyChanges(), but a removed animatable stops at once.
/// An animatable that asks to be removed leaves, and a tween that is complete brings in its next tween.
class AnimatableList final : public Object {
public:
    /// Does nothing if it is listed already, even when it is about to be removed.
    void add(const Ref<Animatable>& animatable);
    /// Also cancels an addition that has not taken effect yet.
    void remove(const Ref<Animatable>& animatable);
    /// Whether it is being moved on; false until its addition takes effect.
    bool contains(const Ref<Animatable>& animatable) const;
    bool isEmpty() const { return _listed.empty() && _joining.empty(); }

    void applyChanges();
    void advanceTime(double seconds);
    /// Removes all at once. The owner calls it when it ends, since its tweens hold Refs to it.
    void clear();

protected:
    void onDispose() override;

private:
    void onRemoveRequest(Event& event);

    std::vector<Ref<Animatable>> _listed;
    std::vector<Ref<Animatable>> _joining;
    std::vector<Ref<Animatable>> _leaving;
};

} // namespace stage
