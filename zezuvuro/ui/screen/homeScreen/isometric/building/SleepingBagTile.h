#pragma once

#include "zezuvuro/ui/screen/homeScreen/isometric/building/WorkerLandingTile.h"

namespace zezuvuro {

/// Dezo's place. While he is on the farm he stands there in place of the sleeping bag; otherwise a tap tells when he
/// comes back.
class SleepingBagTile : public WorkerLandingTile {
public:
    SleepingBagTile();

protected:
    Ref<WorkerInfo> visitor() const override;
    Ref<Countdown> countdown() const override;
    void updateWorker(bool needsDataReset) override;
    std::optional<int> lockedUntil() const override;
    void onButtonTouch() override;
};

} // namespace zezuvuro
