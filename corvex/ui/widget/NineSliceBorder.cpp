/*
 * Sizes a frame in one of two ways. With a sliced picture, width and height go straight to that
 * image. Otherwise they are kept in _maxWidth and _maxHeight, positionBorder() lays out the pieces
 * for them and works out _innerBounds, and tileImage() fits the middle picture into these.
 */
#include "corvex/ui/widget/NineSliceBorder.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "stage/Image.h"

#include <cmath>

namespace corvex {

void NineSliceBorder::setupFromLayout(const Value& itemDescriptor)
{
    findPieces();
    _maxWidth = LayoutUtil::getNumberValue(itemDescriptor, "width", 0);
    _maxHeight = LayoutUtil::getNumberValue(itemDescriptor, "height", 0);
    _overdraw = *LayoutUtil::getRectValue(itemDescriptor, "overdraw", Rectangle());
    if (std::string asset = LayoutUtil::getStringValue(itemDescriptor, "sliceAsset"); !asset.empty())
        makeSlicedImage(itemDescriptor, asset);
    // Has to follow makeSlicedImage(), as setColor() does nothing without the sliced image.
    setColor(LayoutUtil::getColorValue(itemDescriptor, "color", white));
    SpriteBase::setupFromLayout(itemDescriptor);
}

void NineSliceBorder::findPieces()
{
    // The top left piece decides: without it the border has no pieces, with it the other seven are
    // required.
    _borderTopLeft = findLayoutItem<SpriteBase>("borderTopLeft");
    if (!_borderTopLeft)
        return;
    _borderTop = requireLayoutItem<SpriteBase>("borderTop");
    _borderTopRight = requireLayoutItem<SpriteBase>("borderTopRight");
    _borderLeft = requireLayoutItem<SpriteBase>("borderLeft");
    _borderRight = requireLayoutItem<SpriteBase>("borderRight");
    _borderBottomLeft = requireLayoutItem<SpriteBase>("borderBottomLeft");
    _borderBottom = requireLayoutItem<SpriteBase>("borderBottom");
    _borderBottomRight = requireLayoutItem<SpriteBase>("borderBottomRight");
}

void NineSliceBorder::makeSlicedImage(const Value& itemDescriptor, const std::string& asset)
{
    Ref<Texture> texture = takeTexture(asset);
    // Without "slices" the whole picture stretches, corners included.
    _innerBounds =
        *LayoutUtil::getRectValue(itemDescriptor, "slices", Rectangle{0, 0, texture->width(), texture->height()});
    _scaleNineImage = make<Image>(texture);
    _scaleNineImage->setScaleGrid(_innerBounds);
    addChildAt(_scaleNineImage, 0);
    // _scaleNineImage must be set by now, or the sizes would go to the pieces.
    setWidth(std::floor(LayoutUtil::getNumberValue(itemDescriptor, "width", texture->width())));
    setHeight(std::floor(LayoutUtil::getNumberValue(itemDescriptor, "height", texture->height())));
    _readsAsset = false;
}

void NineSliceBorder::init()
{
    SpriteBase::init();
    if (!_scaleNineImage)
        positionBorder();
}

void NineSliceBorder::setWidth(double width)
{
    if (_scaleNineImage) {
        _scaleNineImage->setWidth(width);
        cullDirty();
        return;
    }
    if (_image || !_borderTopLeft) // Scaled as well, pieces would grow twice.
        SpriteBase::setWidth(width);
    _maxWidth = width;
    positionBorder();
}

void NineSliceBorder::setHeight(double height)
{
    if (_scaleNineImage) {
        _scaleNineImage->setHeight(height);
        cullDirty();
        return;
    }
    if (_image || !_borderTopLeft)
        SpriteBase::setHeight(height);
    _maxHeight = height;
    positionBorder();
}

void NineSliceBorder::setColor(Color color)
{
    if (_scaleNineImage)
        _scaleNineImage->setColor(color);
}

void NineSliceBorder::setImage(const std::string& imageName)
{
    SpriteBase::setImage(imageName);
    // The new picture has to be fitted into the present inner bounds.
    tileImage();
}

void NineSliceBorder::positionBorder()
{
    if (!_borderTopLeft) {
        // Without pieces the middle takes up the whole area.
        _innerBounds = {0, 0, _maxWidth, _maxHeight};
        tileImage();
        return;
    }
    const double left = _borderTopLeft->width();
    const double top = _borderTopLeft->height();
    // The top left corner stands for all four, so they need the same size for the edges to meet.
    // At a width of 200 with corners of 16 the middle is 168 wide and the right pieces start at
    // 184; 200.5 gives the same, as fractions are cut off.
    const double innerWidth = std::floor(_maxWidth - 2 * left);
    const double innerHeight = std::floor(_maxHeight - 2 * top);
    const double right = left + innerWidth;
    const double bottom = top + innerHeight;

    _borderTopLeft->setPosition({0, 0});
    _borderTop->setPosition({left, 0});
    _borderTop->setWidth(innerWidth);
    _borderTopRight->setPosition({right, 0});
    _borderLeft->setPosition({0, top});
    _borderLeft->setHeight(innerHeight);
    _borderRight->setPosition({right, top});
    _borderRight->setHeight(innerHeight);
    _borderBottomLeft->setPosition({0, bottom});
    _borderBottom->setPosition({left, bottom});
    _borderBottom->setWidth(innerWidth);
    _borderBottomRight->setPosition({right, bottom});
    _innerBounds = {left, top, innerWidth, innerHeight};
    tileImage();
}

void NineSliceBorder::tileImage()
{
    if (!_image)
        return;
    // The overdraw moves and widens the picture: with a middle at 16 that is 168 wide, x -2 and
    // width 4 give 14 and 172, so it reaches 2 points beyond the middle on both sides.
    _image->setX(_innerBounds.x + _overdraw.x);
    _image->setY(_innerBounds.y + _overdraw.y);
    _image->setWidth(_innerBounds.width + _overdraw.width);
    _image->setHeight(_innerBounds.height + _overdraw.height);
    // How often the texture fits into the picture: 256 points of a texture 64 wide give 4.
    if (_tileUVs)
        tileUV(_image->width() / _image->texture()->width(), _image->height() / _image->texture()->height());
}

} // namespace corvex
