#pragma once

#include "base/Hold.h"
#include "corvex/core/IUpdateable.h"
#include "zezuvuro/ui/action/FlowActions.h"
#include "zezuvuro/ui/action/Pulse.h"
#include "zezuvuro/ui/action/TutorialHint.h"

namespace zezuvuro {

/// Shows the player the way to a result, and waits for that result.
///
///     {"locks": true, "speaker": "character_zodav", "until": [{"ifAction": …, "thenSequence": …}], "show": [
///         {"drag": "seedButton_giggle_mint", "onto": "plotPanel2.plantPot", "text": "DRAG_THE_SEED"},
///         {"tap": "plotPanel2.pot.clayPot", "text": "TAP_THE_POT"}]}
///
/// "until" holds the branches of a BranchAction. Of the gestures in "show", the first whose object can be touched is
/// shown, so a player who closes a screen is led back to it. A gesture is "tap" or "drag" with a scope name, "tapTile"
/// with the key of a tile on the home map, or only a "text"; a drag goes "onto" an object or "through" it. With
/// "at" the arrow points at that object instead, for a button that is larger than it looks. "speaker" names the picture
/// beside the text; a gesture may have its own.
///
/// The player may be anywhere. The hint first leads them to where the object is: from the map to the grow room or back,
/// or home from another player's farm. During a visit no branch of "until" runs, and afterwards all of them start over.
/// What is out of view is scrolled into view, also when the player has scrolled on and then left the farm alone for a
/// while.
///
/// With "locks" only that object can be touched, or the tile with its signs, and the map stands still. The lock never
/// covers a dialog that the hint does not know, and the step gives up if the farm shows none of its objects for a long
/// time.
class HintAction : public BranchAction, public IUpdateable {
public:
    static constexpr double GIVE_UP_SECONDS = 15;

    explicit HintAction(const Value& hint = nullptr);

    void update(double millis) override;
    Value serialize() const override { return _hint; }
    void deserialize(const Value& saved) override;

private:
    class Lock;
    struct Choice {
        std::size_t rank; ///< The first gesture has 0.
        Value gesture;
    };

    void begin() override;
    void end() override;
    Ref<DisplayObject> targetOf(const Value& gesture) const;
    /// The script's gestures, and those that lead back to its objects. On another player's farm only the way back.
    std::vector<Value> gesturesHere() const;
    std::optional<Choice> firstPossible(const std::vector<Value>& gestures) const;
    /// For when none of them is possible.
    void lookFor(const std::vector<Value>& gestures, double seconds);
    void choose(double seconds);
    void pointAt(const Ref<DisplayObject>& target);
    TutorialHint::Picture pictureOf(const Value& gesture) const;
    bool locks() const { return flagOr(_hint, "locks", false); }
    bool blocks(Point stagePoint) const;

    Value _hint;
    std::optional<Choice> _choice;
    double _secondsWithoutTarget = 0;
    bool _isAway = false;    // On another player's farm.
    bool _wasInView = false; // From then on, the player may look elsewhere.
    Rectangle _lastView;
    double _secondsAtRest = 0;
    Ref<DisplayObject> _target;
    Ref<Pulse> _glow;
    Ref<TutorialHint> _view;
    Ref<DisplayObject> _lock;
    Ref<Hold> _stillMap;
};

} // namespace zezuvuro
