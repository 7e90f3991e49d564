#pragma once

#include "corvex/ui/SpriteBase.h"

namespace zezuvuro {

using namespace corvex;

class AwardProgressTimer;
class WorkerInfo;

/// A worker's name, rarity and bonus, and what they make while slacking.
///
/// Layout "workerDetails". Items: "workerName", "starContainer", "bonusExperienceLabel", and
/// "slackerProgressTimer", or "personality" for a worker who makes nothing.
class WorkerDetails : public SpriteBase {
public:
    void init() override;
    void show(const Ref<WorkerInfo>& worker);
    void onUpdateBeforeChildren(double millis) override;

private:
    void showSlackerTime();

    Ref<WorkerInfo> _worker;
    Ref<AwardProgressTimer> _timer;
};

/// Lights one star more than the rarity, which counts from 0. The stars are the container's children.
void showRarityStars(const SpriteBase& starContainer, int rarity);

} // namespace zezuvuro
