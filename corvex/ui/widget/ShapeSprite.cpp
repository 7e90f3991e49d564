#include "corvex/ui/widget/ShapeSprite.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/utils/Debugger.h"
#include "corvex/utils/GeometryUtils.h"
#include "stage/Mesh.h"
#include "stage/Quad.h"

namespace corvex {

ShapeSprite::ShapeSprite(const Value& points, Color fillColor, double fillAlpha)
{
    if (truthy(points))
        createShape(points, fillColor, fillAlpha);
}

void ShapeSprite::getRequiredProps(std::vector<std::string>& requiredProps) const
{
    requiredProps.emplace_back("points");
    SpriteBase::getRequiredProps(requiredProps);
}

void ShapeSprite::setupFromLayout(const Value& itemDescriptor)
{
    if (LayoutUtil::hasValue(itemDescriptor, "points"))
        createShape(LayoutUtil::getArrayValue(itemDescriptor, "points"),
            LayoutUtil::getColorValue(itemDescriptor, "fillColor", 0),
            LayoutUtil::getNumberValue(itemDescriptor, "fillAlpha", 1));
    SpriteBase::setupFromLayout(itemDescriptor);
}

void ShapeSprite::createShape(const Value& points, Color fillColor, double fillAlpha)
{
    std::vector<Point> outline;
    if (points.isList())
        for (const Value& point : points.items())
            outline.push_back(LayoutUtil::readPoint(point));
    if (outline.size() < 3) {
        Debugger::logError(this, "Invalid shape");
        return;
    }
    if (outline.back() == outline.front())
        outline.pop_back();

    const std::vector<std::size_t> corners = Triangulate::process(outline);
    if (corners.empty()) {
        Debugger::log(this, "Failed to triangulate the list of vertices. Creating a quad bounding box instead.");
        const Rectangle box = GeometryUtils::getRectangle(outline);
        _shape = make<Quad>(box.width, box.height, fillColor);
        _shape->setX(box.x);
        _shape->setY(box.y);
    } else {
        auto mesh = make<Mesh>();
        for (std::size_t i = 0; i + 2 < corners.size(); i += 3)
            mesh->addTriangle(outline[corners[i]], outline[corners[i + 1]], outline[corners[i + 2]], {fillColor, 1});
        _shape = mesh;
    }
    _shape->setAlpha(fillAlpha);
    SpriteBase::addChildAt(_shape, numChildren());
}

Ref<DisplayObject> ShapeSprite::hitTest(Point local)
{
    return _shape ? _shape->hitTest(local - Point{_shape->x(), _shape->y()}) : nullptr;
}

} // namespace corvex
