/*
 * Chooses where a hint's arrow and text bubble go by trying a few rectangles and keeping the one
 * that costs least. A cost is a sum of covered areas times weights, so the constants in it are
 * areas on the stage, too. placeBubble() runs placeArrow() itself when there is a target but no
 * goal, and counts the room of that arrow among the things to keep clear.
 */
#include "zezuvuro/ui/action/hintPlaces.h"

#include <algorithm>
#include <limits>
#include <numbers>

namespace zezuvuro {

namespace {

constexpr double ARROW_WIDTH = 120, ARROW_LENGTH = 180; // With the way that it bobs.
/// The tip reaches this far into a button. Of what is taller than a button the box has empty corners, so there it
/// stays near the middle.
constexpr double TIP_DEPTH = 8, MAX_BUTTON_HEIGHT = 150, MAX_TIP_DISTANCE = 70;
constexpr double BUBBLE_STEP = 20;

double areaOf(const Rectangle& rectangle)
{
    return rectangle.width * rectangle.height;
}

// Things that overlap each other are counted once each, so a button with a text on it weighs more
// than its area.
double coveredOf(const std::vector<Rectangle>& things, const Rectangle& cover)
{
    double area = 0;
    for (const Rectangle& thing : things)
        area += areaOf(cover.intersection(thing));
    return area;
}

double coveredOf(const HintSurroundings& around, const Rectangle& cover)
{
    constexpr double pictureWeight = 0.6;
    return coveredOf(around.contents, cover) + pictureWeight * coveredOf(around.pictures, cover);
}

} // namespace

ArrowPlace arrowFrom(ArrowPlace::Side side, const Rectangle& target)
{
    constexpr double quarter = std::numbers::pi / 2;
    // Indexed by ArrowPlace::Side, so the rows have to stay in the order of that enum.
    static constexpr struct {
        Point tail; // Its direction from the tip.
        double rotation;
    } sides[] = {{{0, -1}, 0}, {{0, 1}, 2 * quarter}, {{-1, 0}, -quarter}, {{1, 0}, quarter}};

    const auto& [tail, rotation] = sides[side];
    const double half = (tail.x == 0 ? target.height : target.width) / 2 - TIP_DEPTH;
    // A button 60 high gets its tip 60 / 2 - 8 = 22 above the middle. For a target 400 high, 192
    // is cut to 70, and for one 10 high, -3 becomes 0, which is the middle itself. The height
    // decides about the cut even for an arrow from the side.
    const double distance = std::max(target.height > MAX_BUTTON_HEIGHT ? std::min(half, MAX_TIP_DISTANCE) : half, 0.0);
    const Point tip = target.center() + tail * distance, end = tip + tail * ARROW_LENGTH;
    // Swapping the coordinates turns the direction across the arrow. The result can be negative,
    // as it is for an arrow from above, which is why the room below is built with min and abs.
    const Point halfWidth = Point{tail.y, tail.x} * (ARROW_WIDTH / 2);
    const Point corner = tip - halfWidth, opposite = end + halfWidth;
    const Rectangle room{std::min(corner.x, opposite.x), std::min(corner.y, opposite.y),
        std::abs(opposite.x - corner.x), std::abs(opposite.y - corner.y)};
    return {.side = side, .tip = tip, .rotation = rotation, .room = room};
}

ArrowPlace placeArrow(const HintSurroundings& around)
{
    constexpr double outsideWeight = 4, reluctance = 800;
    ArrowPlace best;
    double leastCost = std::numeric_limits<double>::max();
    for (const ArrowPlace::Side side : {ArrowPlace::above, ArrowPlace::below, ArrowPlace::left, ArrowPlace::right}) {
        const ArrowPlace place = arrowFrom(side, around.target);
        const double outside = areaOf(place.room) - areaOf(place.room.intersection(around.stage));
        // Another side has to be cheaper by more than 800. If 10 of the arrow's width of 120 would
        // lie off the stage along its whole length, that is 10 * 180 * 4 = 7200, so a free side
        // wins.
        const double cost =
            outside * outsideWeight + coveredOf(around, place.room) + (side == ArrowPlace::above ? 0 : reluctance);
        if (cost < leastCost) {
            best = place;
            leastCost = cost;
        }
    }
    return best;
}

Point placeBubble(const HintSurroundings& around, Point size, double top, double bottom, std::optional<double> last)
{
    constexpr double subjectWeight = 10;
    std::vector<Rectangle> subjects{around.target, around.goal};
    if (!around.target.isEmpty() && around.goal.isEmpty())
        subjects.push_back(placeArrow(around).room);

    Point best;
    double leastCost = std::numeric_limits<double>::max();
    const auto consider = [&](double y) {
        const Rectangle bubble{around.stage.center().x - size.x / 2, y - size.y / 2, size.x, size.y};
        const double cost = coveredOf(subjects, bubble) * subjectWeight + coveredOf(around, bubble);
        if (cost < leastCost) {
            best = bubble.center();
            leastCost = cost;
        }
    };
    // Tried first, and later heights have to be strictly cheaper, so the bubble does not jump
    // between places that are equally good.
    if (last)
        consider(*last);
    // Goes inward from both ends and on past the middle. From 100 to 150 it tries 100, 150, 120,
    // 130, 140 and 110. These are heights of the bubble's middle, not of its edges, and on equal
    // cost the earlier one stays.
    for (double inward = 0; top + inward <= bottom; inward += BUBBLE_STEP) {
        consider(top + inward);
        consider(bottom - inward);
    }
    return best;
}

} // namespace zezuvuro
