#include "corvex/ui/widget/UntexturedSprite.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/utils/Debugger.h"
#include "stage/Quad.h"

namespace corvex {

UntexturedSprite::UntexturedSprite(double width, double height) : _quad(make<Quad>(width, height))
{
    SpriteBase::addChildAt(_quad, 0);
}

void UntexturedSprite::setupFromLayout(const Value& itemDescriptor)
{
    SpriteBase::setupFromLayout(itemDescriptor);
    setWidth(std::floor(LayoutUtil::getNumberValue(itemDescriptor, "width", _quad->width())));
    setHeight(std::floor(LayoutUtil::getNumberValue(itemDescriptor, "height", _quad->height())));
}

void UntexturedSprite::setWidth(double width)
{
    _quad->setUnscaledSize(width, _quad->height());
    SpriteBase::setWidth(width);
}

void UntexturedSprite::setHeight(double height)
{
    _quad->setUnscaledSize(_quad->width(), height);
    SpriteBase::setHeight(height);
}

void UntexturedSprite::throwInvalid(std::string_view function) const
{
    throw Error("Function [", function, "] is invalid for use on ", LogCaller(this).className());
}

void UntexturedSprite::setImage(const std::string& /*imageName*/)
{
    throwInvalid("setImage");
}

void UntexturedSprite::setHFlip(bool /*isFlipped*/)
{
    throwInvalid("set hFlip");
}

void UntexturedSprite::setVFlip(bool /*isFlipped*/)
{
    throwInvalid("set vFlip");
}

void UntexturedSprite::tileUV(double /*u*/, double /*v*/)
{
    throwInvalid("tileUV");
}

void UntexturedSprite::setTextureCoords(const Rectangle& /*coords*/)
{
    throwInvalid("setTextureCoords");
}

} // namespace corvex
