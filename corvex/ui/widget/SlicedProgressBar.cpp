#include "corvex/ui/widget/SlicedProgressBar.h"

#include "base/Text.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/NineSliceProgressBar.h"
#include "corvex/ui/widget/ThreeSliceProgressBar.h"
#include "stage/Image.h"

#include <algorithm>
#include <cmath>

namespace corvex {

template <class Slices> void SlicedProgressBar<Slices>::setupFromLayout(const Value& itemDescriptor)
{
    _progress = LayoutUtil::getNumberValue(itemDescriptor, "initialProgress", 1);
    setProgressDirection(LayoutUtil::getStringValue(itemDescriptor, "direction"));
    Slices::setupFromLayout(itemDescriptor);
    invalidate();
}

template <class Slices> void SlicedProgressBar<Slices>::setProgress(double progress)
{
    _progress = std::clamp(progress, 0.0, 1.0);
    updateProgressView();
}

template <class Slices> void SlicedProgressBar<Slices>::setProgressDirection(const std::string& direction)
{
    _progressDirection = LayoutUtil::isValidDirection(direction) ? toLowerCase(direction) : "";
    if (this->initialized())
        updateProgressView();
}

template <class Slices> void SlicedProgressBar<Slices>::invalidate()
{
    const Point size = presentSize();
    _fixedWidth = size.x;
    _fixedHeight = size.y;
    updateProgressView();
}

template <class Slices> Rectangle SlicedProgressBar<Slices>::placeInParent() const
{
    const Ref<Image> image = slicedImage();
    return image ? image->getBounds(this->parent()) : this->bounds();
}

template <class Slices> void SlicedProgressBar<Slices>::updateProgressView()
{
    const bool hasPieces = static_cast<bool>(this->_borderLeft);
    if (!hasPieces && !slicedImage())
        return;
    const bool isUpright = _progressDirection == LayoutUtil::DIR_UP || _progressDirection == LayoutUtil::DIR_DOWN;
    const bool isVisible = _progress > 0;
    double length = (isUpright ? _fixedHeight : _fixedWidth) * _progress;
    if (hasPieces) {
        const Ref<SpriteBase>& first = this->_borderLeft;
        const Ref<SpriteBase>& last = this->_borderRight;
        if (length <= (isUpright ? first->height() + last->height() : first->width() + last->width()))
            length = 0;
        first->setVisible(isVisible);
        last->setVisible(isVisible);
        if (this->_image)
            this->_image->setVisible(isVisible);
    } else {
        this->setVisible(isVisible);
    }

    const Rectangle before = placeInParent();
    if (isUpright)
        this->setHeight(length * sizeFactor().y);
    else
        this->setWidth(length * sizeFactor().x);
    const Rectangle after = placeInParent();
    // Bars that grow to the left or up keep their other end where it is.
    if (_progressDirection == LayoutUtil::DIR_LEFT)
        this->setX(this->x() + roundHalfUp(before.width) - roundHalfUp(after.width));
    else if (_progressDirection == LayoutUtil::DIR_UP)
        this->setY(this->y() + roundHalfUp(before.height) - roundHalfUp(after.height));
}

template class SlicedProgressBar<NineSliceBorder>;
template class SlicedProgressBar<ThreeSliceSprite>;

Point NineSliceProgressBar::presentSize() const
{
    if (_scaleNineImage)
        return {_scaleNineImage->width(), _scaleNineImage->height()};
    return {_maxWidth, _maxHeight};
}

Point ThreeSliceProgressBar::presentSize() const
{
    if (_scaleThreeImage)
        return {_scaleThreeImage->width(), _scaleThreeImage->height()};
    return {_maxWidth, _maxHeight};
}

Point ThreeSliceProgressBar::sizeFactor() const
{
    return {scaleX() == 0 ? 1 : std::abs(scaleX()), scaleY() == 0 ? 1 : std::abs(scaleY())};
}

} // namespace corvex
