#include "zezuvuro/ui/screen/growOpScreen/tending/HarvestSweep.h"

#include <algorithm>
#include <cmath>

namespace zezuvuro {

namespace {

/// Whether the area has passed over the point, on a straight way from where its middle was.
bool passesOver(const Rectangle& area, Point from, Point point)
{
    const Point way = area.center() - from;
    const Point toPoint = point - from;
    const double lengthSquared = way.x * way.x + way.y * way.y;
    const double along = lengthSquared > 0 ? (toPoint.x * way.x + toPoint.y * way.y) / lengthSquared : 0;
    const Point rest = toPoint - way * std::clamp(along, 0.0, 1.0);
    return std::abs(rest.x) <= area.width / 2 && std::abs(rest.y) <= area.height / 2;
}

} // namespace

void HarvestSweep::setBuds(const std::vector<Ref<DisplayObject>>& buds)
{
    *this = {};
    for (const Ref<DisplayObject>& sprite : buds)
        _buds.push_back({sprite});
}

void HarvestSweep::liftTool()
{
    _lastCenter.reset();
    for (Bud& bud : _buds)
        bud.isTouched = false;
}

void HarvestSweep::moveTool(const Rectangle& area, const Space& space)
{
    const Point from = std::exchange(_lastCenter, area.center()).value_or(area.center());
    for (Bud& bud : _buds)
        if (!bud.isTouched && (bud.sprite != _lastPicked || _buds.size() == 1))
            bud.isTouched = passesOver(area, from, bud.sprite->getBounds(space).center());
}

bool HarvestSweep::hasTouchedBud() const
{
    return std::ranges::any_of(_buds, &Bud::isTouched);
}

HarvestSweep::Pick HarvestSweep::pick(int unitsLeft)
{
    const auto bud = std::ranges::find_if(_buds, &Bud::isTouched);
    const Pick result{bud->sprite, std::ssize(_buds) >= unitsLeft};
    _lastPicked = bud->sprite;
    bud->isTouched = false;
    if (result.isUsedUp)
        _buds.erase(bud);
    return result;
}

} // namespace zezuvuro
