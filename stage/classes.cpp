#include "stage/classes.h"

#include "stage/Filter.h"
#include "stage/Image.h"
#include "stage/Stage.h"

#include "base/ClassRegistry.h"

namespace stage {

void registerStageClasses(ClassRegistry& classes)
{
    ClassPackage package = classes.package("stage");

    package.describe<DisplayObject>("DisplayObject")
        .member<&DisplayObject::x, &DisplayObject::setX>("x")
        .member<&DisplayObject::y, &DisplayObject::setY>("y")
        .member<&DisplayObject::width, &DisplayObject::setWidth>("width")
        .member<&DisplayObject::height, &DisplayObject::setHeight>("height")
        .member<&DisplayObject::pivotX, &DisplayObject::setPivotX>("pivotX")
        .member<&DisplayObject::pivotY, &DisplayObject::setPivotY>("pivotY")
        .member<&DisplayObject::scaleX, &DisplayObject::setScaleX>("scaleX")
        .member<&DisplayObject::scaleY, &DisplayObject::setScaleY>("scaleY")
        .member<&DisplayObject::skewX, &DisplayObject::setSkewX>("skewX")
        .member<&DisplayObject::skewY, &DisplayObject::setSkewY>("skewY")
        .member<&DisplayObject::rotation, &DisplayObject::setRotation>("rotation")
        .member<&DisplayObject::alpha, &DisplayObject::setAlpha>("alpha")
        .member<&DisplayObject::visible, &DisplayObject::setVisible>("visible")
        .member<&DisplayObject::touchable, &DisplayObject::setTouchable>("touchable")
        .member<&DisplayObject::name, &DisplayObject::setName>("name")
        .member<&DisplayObject::mask, &DisplayObject::setMask>("mask")
        .member<&DisplayObject::filter, &DisplayObject::setFilter>("filter")
        .member<&DisplayObject::colorMultiplier, &DisplayObject::setColorMultiplier>("colorMultiplier")
        .member<&DisplayObject::addColor, &DisplayObject::setAddColor>("addColor")
        .member<&DisplayObject::addColorR, &DisplayObject::setAddColorR>("addColorR")
        .member<&DisplayObject::addColorG, &DisplayObject::setAddColorG>("addColorG")
        .member<&DisplayObject::addColorB, &DisplayObject::setAddColorB>("addColorB")
        .member<&DisplayObject::parent>("parent")
        .member<&DisplayObject::stage>("stage");
    package.describe<Container, DisplayObject>("Container").member<&Container::numChildren>("numChildren");
    package.describe<Stage, Container>("Stage")
        .member<&Stage::stageWidth>("stageWidth")
        .member<&Stage::stageHeight>("stageHeight")
        .member<&Stage::color, &Stage::setColor>("color");
    package.add<Quad, DisplayObject>("Quad").member<&Quad::color, &Quad::setColor>("color");
    package.describe<Image, Quad>("Image");

    package.describe<ColorFilter>("ColorFilter")
        .member<&ColorFilter::saturation, &ColorFilter::setSaturation>("saturation")
        .member<&ColorFilter::brightness, &ColorFilter::setBrightness>("brightness");
    package.describe<GlowFilter>("GlowFilter")
        .member<&GlowFilter::color, &GlowFilter::setColor>("color")
        .member<&GlowFilter::alpha, &GlowFilter::setAlpha>("alpha")
        .member<&GlowFilter::blur, &GlowFilter::setBlur>("blur");
}

} // namespace stage
