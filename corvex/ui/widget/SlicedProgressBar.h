#pragma once

#include "corvex/ui/widget/IProgressBar.h"
#include "corvex/ui/widget/NineSliceBorder.h"
#include "corvex/ui/widget/ThreeSliceSprite.h"

namespace corvex {

/// A border or strip that is as long as there is progress, and gone at 0.
template <class Slices> class SlicedProgressBar : public Slices, public IProgressBar {
public:
    void setupFromLayout(const Value& itemDescriptor) override;

    double progress() const override { return _progress; }
    void setProgress(double progress) override;
    const std::string& progressDirection() const override { return _progressDirection; }
    void setProgressDirection(const std::string& direction) override;

    /// Takes the present size as the full one. Call it after a change of the size.
    void invalidate();

protected:
    virtual void updateProgressView();
    /// Null when the bar is made of pieces.
    virtual Ref<Image> slicedImage() const = 0;
    /// In the bar's own space.
    virtual Point presentSize() const = 0;
    /// What setWidth() and setHeight() divide by.
    virtual Point sizeFactor() const { return {1, 1}; }

    double _progress = 0;
    std::string _progressDirection;
    double _fixedWidth = 0; ///< Of the full bar.
    double _fixedHeight = 0;

private:
    Rectangle placeInParent() const;
};

extern template class SlicedProgressBar<NineSliceBorder>;
extern template class SlicedProgressBar<ThreeSliceSprite>;

} // namespace corvex
