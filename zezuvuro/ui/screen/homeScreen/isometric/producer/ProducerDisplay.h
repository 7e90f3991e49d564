#pragma once

#include "corvex/ui/SpriteBase.h"
#include "zezuvuro/rules/Producer.h"

namespace zezuvuro {

using namespace corvex;

class MysteryBoxSprite;
class ProgressTimer;
class WaitingReward;
struct PlayerInfoUpdateEventData;

/// What floats over a slacker or a gizmo: the bubble that asks for something, the timer, or the finished product. It
/// also collects that product. It belongs into the tile's button, and its origin above the figure's head.
///
/// Layout "producerDisplay". Items: "needsActionSpeechBubble" with "body.exclamationMark", "body.checkMark" and
/// "body.wrench"; "readyBubble" with "body.rewardIcon" and "body.amount"; "productTimer" and "resupplyTimer";
/// "crateContainer" and "sparkleContainer". Key "rewardIconSize": the size of the prize in a crate.
class ProducerDisplay : public SpriteBase {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    /// On a visited farm only a finished product is shown.
    void show(Producer producer);
    const Producer& producer() const { return _producer; }
    /// The time left on its timer, or 0 for a bubble. Nothing if it shows neither.
    std::optional<int> secondsOnSign() const;
    /// Where there is no room for the timer.
    void setTimerHidden(bool isHidden);
    /// True if what it shows may be out of date after this change.
    bool dependsOn(const PlayerInfoUpdateEventData& change) const;

    /// Grants the finished product, or the prize of its mystery box, and flies it to the HUD. If there is no room for
    /// it, or no prize can be drawn, it stays. The tile shows the new state afterwards.
    void collect();
    bool isOpeningCrate() const { return _crate != nullptr; }

    void onUpdateAfterChildren(double millis) override;

protected:
    void onDispose() override;

private:
    void showNeeds(bool isShown);
    void showTimeLeft();
    Point rewardOrigin() const;
    void collectOutput(const Producer& producer);
    void openMysteryBox(const Producer& producer);
    void releasePrize();

    double _rewardIconSize = 0;
    Producer _producer;
    Ref<ProgressTimer> _stateTimer; // The one that is shown, if any.
    Ref<MysteryBoxSprite> _crate;
    Ref<WaitingReward> _prize; // Granted already; it flies when the crate has opened.
};

} // namespace zezuvuro
