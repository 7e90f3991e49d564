#pragma once

#include "corvex/ui/widget/SlicedProgressBar.h"

namespace corvex {

/// A border that grows with the progress.
class NineSliceProgressBar : public SlicedProgressBar<NineSliceBorder> {
protected:
    Ref<Image> slicedImage() const override { return _scaleNineImage; }
    Point presentSize() const override;
};

} // namespace corvex
