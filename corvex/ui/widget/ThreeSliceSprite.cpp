#include "corvex/ui/widget/ThreeSliceSprite.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "stage/Image.h"

#include <algorithm>
#include <cmath>

namespace corvex {

namespace {

/// What a length in the parent is in the sprite's own points. One that pops in from nothing keeps the length.
double ownLength(double length, double scale)
{
    return scale == 0 ? length : length / std::abs(scale);
}

} // namespace

void ThreeSliceSprite::setupFromLayout(const Value& itemDescriptor)
{
    _maxWidth = LayoutUtil::getNumberValue(itemDescriptor, "width", 0);
    _maxHeight = LayoutUtil::getNumberValue(itemDescriptor, "height", 0);
    _orientation = LayoutUtil::getStringValue(itemDescriptor, "orientation", "horizontal");
    if (std::string asset = LayoutUtil::getStringValue(itemDescriptor, "sliceAsset"); !asset.empty())
        makeSlicedImage(itemDescriptor, asset);
    SpriteBase::setupFromLayout(itemDescriptor);
}

void ThreeSliceSprite::makeSlicedImage(const Value& itemDescriptor, const std::string& asset)
{
    Ref<Texture> texture = takeTexture(asset);
    const double length = isHorizontal() ? texture->width() : texture->height();
    const int start = LayoutUtil::getIntValue(itemDescriptor, "sliceStart", 0);
    // The width counts for upright strips too: layouts are drawn for that.
    const int end = LayoutUtil::getIntValue(itemDescriptor, "sliceEnd", toInt32(texture->width() - start));
    const double from = std::clamp<double>(start, 0, length);
    const double stretched = std::clamp<double>(end, from, length) - from;

    _scaleThreeImage = make<Image>(texture);
    _scaleThreeImage->setScaleGrid(isHorizontal() ? Rectangle{from, 0, stretched, texture->height()}
                                                  : Rectangle{0, from, texture->width(), stretched});
    _minWidth = texture->width() - stretched;
    _minHeight = texture->height();
    setColor(LayoutUtil::getColorValue(itemDescriptor, "color", white));
    addChildAt(_scaleThreeImage, 0);
    setWidth(std::floor(LayoutUtil::getNumberValue(itemDescriptor, "width", texture->width())));
    setHeight(std::floor(LayoutUtil::getNumberValue(itemDescriptor, "height", texture->height())));
    _readsAsset = false;
}

bool ThreeSliceSprite::isHorizontal() const
{
    return _orientation == "horizontal";
}

void ThreeSliceSprite::init()
{
    _borderLeft = findLayoutItem<SpriteBase>("borderLeft");
    _borderRight = _borderLeft ? requireLayoutItem<SpriteBase>("borderRight") : nullptr;
    if (!_scaleThreeImage)
        positionSections();
    SpriteBase::init();
}

void ThreeSliceSprite::setWidth(double width)
{
    const double own = ownLength(width, scaleX());
    if (_scaleThreeImage) {
        _scaleThreeImage->setWidth(isHorizontal() ? std::max(own, _minWidth) : own);
        setPivotXPercent(pivotXPercent());
        cullDirty();
        return;
    }
    if (_image || !_borderLeft) // Scaled as well, pieces would grow twice.
        SpriteBase::setWidth(own);
    _maxWidth = own;
    positionSections();
}

void ThreeSliceSprite::setHeight(double height)
{
    const double own = ownLength(height, scaleY());
    if (_scaleThreeImage) {
        _scaleThreeImage->setHeight(_orientation == "vertical" ? std::max(own, _minHeight) : own);
        setPivotYPercent(pivotYPercent());
        cullDirty();
        return;
    }
    if (_image || !_borderLeft)
        SpriteBase::setHeight(own);
    _maxHeight = own;
    positionSections();
}

void ThreeSliceSprite::setColor(Color color)
{
    if (_scaleThreeImage)
        _scaleThreeImage->setColor(color);
    else
        SpriteBase::setColor(color);
}

Color ThreeSliceSprite::color() const
{
    const Ref<Image>& shown = _scaleThreeImage ? _scaleThreeImage : _image;
    return shown ? shown->color() : white;
}

void ThreeSliceSprite::positionSections()
{
    if (!_borderLeft) {
        _innerBounds = {0, 0, _maxWidth, _maxHeight};
        return;
    }
    _borderLeft->setPosition({0, 0});
    if (isHorizontal()) {
        _borderLeft->setHeight(_maxHeight);
        _borderRight->setHeight(_maxHeight);
        const double left = _borderLeft->width();
        const double middle = std::max(_maxWidth - left - _borderRight->width(), 0.0);
        _borderRight->setPosition({std::floor(left + middle), 0});
        _innerBounds = {left - 1, 0, middle + 2, _maxHeight}; // Under the ends by a point, so that no gap shows.
    } else {
        _borderLeft->setWidth(_maxWidth);
        _borderRight->setWidth(_maxWidth);
        const double top = _borderLeft->height();
        const double middle = std::max(_maxHeight - top - _borderRight->height(), 0.0);
        _borderRight->setPosition({0, std::floor(top + middle)});
        _innerBounds = {0, top, _maxWidth, middle};
    }
    if (_image)
        fitImage();
}

void ThreeSliceSprite::fitImage()
{
    _image->setX(std::floor(_innerBounds.x));
    _image->setY(std::floor(_innerBounds.y));
    _image->setWidth(_innerBounds.width);
    _image->setHeight(_innerBounds.height);
    if (_tileUVs)
        tileUV(std::floor(_innerBounds.width / _image->texture()->width()),
            std::floor(_innerBounds.height / _image->texture()->height()));
}

} // namespace corvex
