#pragma once

#include "zezuvuro/ui/flow/KitScreen.h"

namespace zezuvuro {

class PendingReward;
struct WorkerData;

/// The farewell of a worker who was sent away: the map darkens, the bus leaves, and a letter with a reward unfolds. A
/// tap skips the unfolding, and a later one collects.
///
/// Layout "letterScreen". Items: "touchQuad", "envelope", "tapHint", and "letterElements" with "greeting",
/// "letterContent", "farmName", "characterSprite" and "reward". "overlayQuad" darkens the map.
class LetterScreen : public KitScreen<ScreenBase> {
public:
    static void open(const Ref<WorkerData>& worker);

protected:
    void onDispose() override;

private:
    enum class Phase { busLeaves, unfolds, skipped, complete, collected };

    void setup(const Ref<WorkerData>& worker, Ref<PendingReward> reward);
    void dressLetter(const WorkerData& worker);
    void letBusLeave();
    void bringEnvelope();
    void unfold();
    void animate(const Ref<SpriteBase>& item, std::string_view easing);
    void showWholeLetter();
    void onTouch(Event& event);
    void advance();
    void collect();

    Phase _phase = Phase::busLeaves;
    Ref<PendingReward> _reward; // Null if there is none.
    Ref<SpriteBase> _letter;
    std::vector<Ref<Animatable>> _unfolding;
};

} // namespace zezuvuro
