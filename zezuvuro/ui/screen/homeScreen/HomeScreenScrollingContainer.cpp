#include "zezuvuro/ui/screen/homeScreen/HomeScreenScrollingContainer.h"

#include "base/Convert.h"
#include "corvex/Corvex.h"
#include "corvex/ui/layout/LayoutUtil.h"

namespace zezuvuro {

namespace {

constexpr std::size_t cornerCount = 4;
constexpr int mostCorrections = 32; // A view that does not fit is sent from edge to edge.

} // namespace

void HomeScreenScrollingContainer::setupFromLayout(const Value& itemDescriptor)
{
    for (const Value& corner : LayoutUtil::getArrayValue(itemDescriptor, "customBounds").items())
        _customBounds.push_back({toNumber(corner["x"]), toNumber(corner["y"])});
    if (_customBounds.size() != cornerCount)
        throw Error("\"customBounds\" needs four corners: left, top, right, bottom.");
    ScrollingContainer::setupFromLayout(itemDescriptor);
}

void HomeScreenScrollingContainer::init()
{
    ScrollingContainer::init();
    _panelBounds = requireLayoutItem<SpriteBase>("bg")->getBounds(_panel);
    globalEvents()->listen("resize", method<&HomeScreenScrollingContainer::fillStage>(this));
    fillStage();
}

void HomeScreenScrollingContainer::fillStage()
{
    const Point middle = view().center();
    setWidth(Corvex::properties().stageWidth());
    setHeight(Corvex::properties().stageHeight());
    centerOnPoint(middle, _panel, false);
}

Rectangle HomeScreenScrollingContainer::view() const
{
    return getBounds(_panel);
}

bool HomeScreenScrollingContainer::checkAndEnforceBounds()
{
    bool isCorrected = ScrollingContainer::checkAndEnforceBounds();
    int corrections = 0;
    for (std::optional<Point> way; corrections < mostCorrections && (way = wayBack()); ++corrections) {
        _panel->setPosition(_panel->position() - *way);
        ScrollingContainer::checkAndEnforceBounds();
        isCorrected = true;
    }
    // Along one edge the map glides on; in a corner it rests.
    if (corrections > 1)
        _distanceX = _distanceY = 0;
    return isCorrected;
}

std::optional<Point> HomeScreenScrollingContainer::wayBack() const
{
    const Rectangle seen = view();
    const Point corners[cornerCount] = {
        {seen.x, seen.y}, {seen.right(), seen.y}, {seen.right(), seen.bottom()}, {seen.x, seen.bottom()}};
    for (std::size_t i = 0; i < cornerCount; ++i) {
        const Point along = (_customBounds[(i + 1) % cornerCount] - _customBounds[i]).normalized();
        const Point outward{along.y, -along.x};
        const Point corner = corners[i] - _customBounds[i];
        // One point more, since the panel stands on whole ones.
        if (const double beyond = corner.x * outward.x + corner.y * outward.y; beyond > 0)
            return outward * -(beyond + 1);
    }
    return {};
}

} // namespace zezuvuro
