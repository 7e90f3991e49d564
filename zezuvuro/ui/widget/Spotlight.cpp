#include "zezuvuro/ui/widget/Spotlight.h"

#include "corvex/core/ScreenManager.h"

#include <algorithm>
#include <cmath>

namespace zezuvuro {

void Spotlight::lightUp(const Rectangle& area)
{
    const Rectangle stage = ScreenManager::instance()->bounds();
    const double radius = std::round(std::max(area.width, area.height) * 0.6 + 90), size = 2 * radius;
    const double left = std::round(area.center().x) - radius, top = std::round(area.center().y) - radius;
    cover("hole", {left, top, size, size});
    cover("above", {0, 0, stage.width, top});
    cover("below", {0, top + size, stage.width, stage.height - top - size});
    cover("left", {0, top, left, size});
    cover("right", {left + size, top, stage.width - left - size, size});
}

void Spotlight::cover(std::string_view item, const Rectangle& area)
{
    const auto piece = requireLayoutItem<SpriteBase>(item);
    const Rectangle own = piece->getBounds(piece);
    piece->setPosition({area.x, area.y});
    piece->setScaleX(std::max(area.width, 0.0) / own.width);
    piece->setScaleY(std::max(area.height, 0.0) / own.height);
}

} // namespace zezuvuro
