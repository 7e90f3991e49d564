#include "zezuvuro/ui/screen/homeScreen/isometric/producer/crowdedSigns.h"

#include "zezuvuro/ui/screen/homeScreen/isometric/building/contraption/ContraptionTile.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/character/SlackerTile.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/gizmo/GizmoTile.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/producer/ProducerDisplay.h"
#include "zezuvuro/ui/widget/ProductReward.h"

namespace zezuvuro {

namespace {

constexpr double signWidth = 112;
constexpr double signHeight = 90;

struct Sign {
    Ref<ProducerDisplay> display;
    Point place;
    int seconds; // 0 for a bubble.
};

Ref<ProducerDisplay> displayOf(const Ref<ZeIsometricTile>& tile)
{
    if (const auto slacker = as<SlackerTile>(tile))
        return slacker->display();
    const auto gizmo = as<GizmoTile>(tile);
    return gizmo ? gizmo->display() : nullptr;
}

bool overlap(const Sign& one, const Sign& other)
{
    return std::abs(one.place.x - other.place.x) < signWidth && std::abs(one.place.y - other.place.y) < signHeight;
}

/// Of a bubble at rest: while it bobs, a timer beside it would come and go.
Rectangle bodyOf(const ProductReward& bubble, const DisplayObject& map)
{
    constexpr double width = 100, height = 110, aboveTip = 25;
    const Point tip = bubble.parent()->getTransformationMatrix(&map).transform(bubble.position());
    return {tip.x - width / 2, tip.y - aboveTip - height, width, height};
}

void thinOutBuildingTimers(const std::vector<Ref<ZeIsometricTile>>& tiles)
{
    std::vector<Ref<ContraptionTile>> buildings;
    std::vector<Rectangle> bubbles;
    for (const Ref<ZeIsometricTile>& tile : tiles)
        if (const auto building = as<ContraptionTile>(tile)) {
            buildings.push_back(building);
            if (building->productReward()->visible())
                bubbles.push_back(bodyOf(*building->productReward(), *tile->parent()));
        }
    for (const Ref<ContraptionTile>& building : buildings) {
        const Rectangle timers = building->timers()->getBounds(building->parent());
        const bool isCovered =
            std::ranges::any_of(bubbles, [&](const auto& bubble) { return bubble.intersects(timers); });
        building->timers()->setAlpha(isCovered ? 0 : 1);
    }
}

} // namespace

void thinOutSigns(const std::vector<Ref<ZeIsometricTile>>& tiles)
{
    thinOutBuildingTimers(tiles);
    std::vector<Sign> signs;
    for (const Ref<ZeIsometricTile>& tile : tiles)
        if (const Ref<ProducerDisplay> display = displayOf(tile))
            if (const std::optional<int> seconds = display->secondsOnSign())
                signs.push_back(
                    {display, display->getTransformationMatrix(tile->parent()).transform(Point{}), *seconds});
    std::ranges::stable_sort(signs, {}, &Sign::seconds);
    std::vector<Sign> shown;
    for (const Sign& sign : signs) {
        const bool isFree = std::ranges::none_of(shown, [&](const Sign& other) { return overlap(sign, other); });
        sign.display->setTimerHidden(!isFree);
        if (isFree || sign.seconds == 0)
            shown.push_back(sign);
    }
}

} // namespace zezuvuro
