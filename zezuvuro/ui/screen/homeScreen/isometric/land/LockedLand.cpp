#include "zezuvuro/ui/screen/homeScreen/isometric/land/LockedLand.h"

#include "stage/Stage.h"
#include "stage/Touch.h"

namespace zezuvuro {

namespace {

constexpr Color veilColor = 0x1E3C46;
constexpr double veilAlpha = 0.2;
constexpr double maxTapDistance = 25;
constexpr double outlineSeconds = 4;

} // namespace

LockedLand::LockedLand(std::span<const Rectangle> cells, double tileWidth, double tileHeight)
    : _landArea(make<GridOutline>()), _landOutline(make<GridOutline>())
{
    _landArea->setup(cells, tileWidth, tileHeight, {.line = GridOutline::Line::none, .useFill = true});
    _landArea->tintFill(veilColor, veilAlpha);
    _landOutline->setup(cells, tileWidth, tileHeight, {});
    _landOutline->hide();
    addChild(_landArea);
    addChild(_landOutline);
    listen(TouchEvent::touched, method<&LockedLand::onTouch>(this));
}

void LockedLand::fadeOutline()
{
    _landOutline->fadeOutAfter(outlineSeconds);
}

void LockedLand::onTouch(Event& event)
{
    const Ref<Touch> touch = static_cast<TouchEvent&>(event).touch(*this);
    if (!touch || touch->phase() == TouchPhase::hover || !stage())
        return;
    if (touch->phase() == TouchPhase::began) {
        _tapStart = touch->stagePosition();
        _landOutline->show();
    }
    if (_tapStart
        && (touch->isCancelled() || stage()->numTouches() > 1
            || _tapStart->distanceTo(touch->stagePosition()) >= maxTapDistance))
        _tapStart.reset();
    if (touch->phase() == TouchPhase::ended) {
        fadeOutline();
        if (std::exchange(_tapStart, std::nullopt))
            dispatch(TAPPED);
    }
}

} // namespace zezuvuro
