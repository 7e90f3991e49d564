#include "corvex/ui/widget/TiledSprite.h"

#include "corvex/Corvex.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "stage/Image.h"

#include <cmath>

namespace corvex {

void TiledSprite::setupFromLayout(const Value& itemDescriptor)
{
    readFill(itemDescriptor);
    _repeatX = LayoutUtil::getIntValue(itemDescriptor, "repeatX", 1);
    _repeatY = LayoutUtil::getIntValue(itemDescriptor, "repeatY", 1);
    const Color ground = LayoutUtil::getColorValue(itemDescriptor, "bgColor", 0);

    _tiledImage = make<Image>(takeTexture(LayoutUtil::getStringValue(itemDescriptor, "asset")));
    _tiledImage->setTileGrid(Rectangle());
    _tiledImage->setColor(LayoutUtil::getColorValue(itemDescriptor, "color", white));
    _tiledImage->setTextureSmoothing(readSmoothing(itemDescriptor));
    _bgQuad = make<Quad>(10, 10, ground & white);
    _bgQuad->setAlpha((ground >> 24) / 255.0);
    addChildAt(_tiledImage, 0);
    addChildAt(_bgQuad, 0);
    SpriteBase::setupFromLayout(itemDescriptor);
}

void TiledSprite::readFill(const Value& itemDescriptor)
{
    constexpr double unused = -1;
    _fillWidth = LayoutUtil::getIntValue(itemDescriptor, "fillWidth", 0);
    _fillHeight = LayoutUtil::getIntValue(itemDescriptor, "fillHeight", 0);
    const double percentWidth = LayoutUtil::getNumberValue(itemDescriptor, "percentWidth", unused);
    const double percentHeight = LayoutUtil::getNumberValue(itemDescriptor, "percentHeight", unused);
    if (_fillWidth > 0 || _fillHeight > 0)
        return;
    const Ref<Container> around =
        LayoutUtil::getBooleanValue(itemDescriptor, "useScreenSpace", false) ? nullptr : parent();
    const CorvexProperties& screen = Corvex::properties();
    if (percentWidth != unused)
        _fillWidth = toInt32(roundHalfUp(percentWidth / 100 * (around ? around->width() : screen.stageWidth())));
    if (percentHeight != unused)
        _fillHeight = toInt32(roundHalfUp(percentHeight / 100 * (around ? around->height() : screen.stageHeight())));
}

void TiledSprite::init()
{
    fill();
    SpriteBase::init();
}

void TiledSprite::onDispose()
{
    _tiledImage = nullptr;
    _bgQuad = nullptr;
    SpriteBase::onDispose();
}

void TiledSprite::fill()
{
    if (!_tiledImage)
        return;
    const Texture& texture = *_tiledImage->texture();
    if (_fillWidth == 0)
        _fillWidth = toInt32(_repeatX * texture.width());
    if (_fillHeight == 0)
        _fillHeight = toInt32(_repeatY * texture.height());
    _repeatX = toInt32(std::ceil(_fillWidth / texture.width()));
    _repeatY = toInt32(std::ceil(_fillHeight / texture.height()));
    _tiledImage->setUnscaledSize(_fillWidth, _fillHeight);
    _bgQuad->setUnscaledSize(_fillWidth, _fillHeight);
    cullDirty();
}

void TiledSprite::setFillWidth(int fillWidth)
{
    if (std::exchange(_fillWidth, fillWidth) != fillWidth)
        fill();
}

void TiledSprite::setFillHeight(int fillHeight)
{
    if (std::exchange(_fillHeight, fillHeight) != fillHeight)
        fill();
}

void TiledSprite::setRepeatX(double repeatX)
{
    setFillWidth(toInt32(repeatX * _tiledImage->texture()->width()));
}

void TiledSprite::setRepeatY(double repeatY)
{
    setFillHeight(toInt32(repeatY * _tiledImage->texture()->height()));
}

} // namespace corvex
