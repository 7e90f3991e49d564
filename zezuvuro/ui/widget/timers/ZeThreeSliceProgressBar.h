#pragma once

#include "corvex/ui/widget/ThreeSliceProgressBar.h"

namespace zezuvuro {

using namespace corvex;

/// A bar that, when it grows to the right, is uncovered instead of stretched: it can be shorter than its two ends.
class ZeThreeSliceProgressBar : public ThreeSliceProgressBar {
protected:
    void updateProgressView() override;
};

} // namespace zezuvuro
