#pragma once

#include "stage/Animatable.h"

#include <vector>

namespace stage {

/// The animatables that a sprite or the game loop moves on, in the order in which they joined.
/// Who joins and who leaves is settled only by applyChanges(), though one that leaves is not moved on any more.
/// An animatable that asks to be removed leaves, and a tween that is complete brings in its next tween.
class AnimatableList final : public Object {
public:
    /// Does nothing for one that is listed already, even when it is about to leave.
    void add(const Ref<Animatable>& animatable);
    /// Also takes back an addition that was not settled yet.
    void remove(const Ref<Animatable>& animatable);
    /// Whether it is being moved on. One that was just added is not yet.
    bool contains(const Ref<Animatable>& animatable) const;
    bool isEmpty() const { return _listed.empty() && _joining.empty(); }

    void applyChanges();
    void advanceTime(double seconds);
    /// Lets go of all at once: for the end of the list's owner, whose tweens hold it.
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
