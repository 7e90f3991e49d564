#pragma once

#include "stage/Animatable.h"

#include <vector>

namespace stage {

/// Moves animatables on once for every frame that is drawn, whatever the game loop does: frame clips, films, tooltips.
/// Unlike in an AnimatableList, additions and removals count at once.
class FrameClock final : public Object {
public:
    void add(const Ref<Animatable>& animatable);
    void remove(const Ref<Animatable>& animatable);
    bool contains(const Ref<Animatable>& animatable) const;

    /// A failure in one is reported and does not stop the others.
    void advanceTime(double seconds);

protected:
    void onDispose() override;

private:
    void onRemoveRequest(Event& event);

    std::vector<Ref<Animatable>> _listed; // Removing leaves an empty Ref until the next frame.
};

} // namespace stage
