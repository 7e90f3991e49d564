#pragma once

#include "corvex/ui/widget/SlicedProgressBar.h"

namespace corvex {

/// A strip that grows with the progress, but is never shorter than its two ends.
class ThreeSliceProgressBar : public SlicedProgressBar<ThreeSliceSprite> {
protected:
    Ref<Image> slicedImage() const override { return _scaleThreeImage; }
    Point presentSize() const override;
    Point sizeFactor() const override;
};

} // namespace corvex
