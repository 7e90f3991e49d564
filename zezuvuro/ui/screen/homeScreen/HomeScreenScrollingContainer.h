#pragma once

#include "base/Hold.h"
#include "corvex/ui/widget/ScrollingContainer.h"

#include <array>
#include <span>

namespace zezuvuro {

using namespace corvex;

/// The view of the farm's map, as large as the stage. A pinch, the mouse wheel and a double tap zoom it. It stays on
/// the ground, which is its item "bg", and within the diamond around the land. Its item "effectLayer" lies above all
/// tiles.
///
/// Scrolling, zooming and the effects each work while their switch is on (that is for scripts) and no hold stops them.
///
/// Layout key "customBounds": the diamond's left, top, right and bottom corners, as points {x, y} of the map.
class HomeScreenScrollingContainer : public ScrollingContainer {
public:
    /// What double taps go through. The first and the last limit all zooming by the player.
    static constexpr std::array<double, 3> ZOOM_SCALES{1, 1.25, 1.5};

    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    /// The part of the map that is seen.
    Rectangle view() const;

    // Who may scroll and zoom

    /// Stops the map at once, and keeps fingers from scrolling it. Scrolls by code go on.
    [[nodiscard]] Ref<Hold> holdScrolling();
    [[nodiscard]] Ref<Hold> holdZoom() { return _zoomHolds.take(); }
    bool scrollingEnabled() const { return enabled; }
    void setScrollingEnabled(bool isEnabled);
    bool zoomEnabled() const { return _zoomSwitch && !_zoomHolds.isHeld(); }
    void setZoomEnabled(bool isEnabled) { _zoomSwitch = isEnabled; }

    // Zooming

    double zoom() const { return _panel->scaleX(); }
    /// The index of the nearest of ZOOM_SCALES.
    std::size_t zoomLevel() const;
    /// Zooms in 0.3 s, and keeps what lies under the stage point there. The callback is dropped if another zoom begins
    /// before the end.
    void zoomToScale(double scale, Point stagePoint, Callback<> onComplete = {});
    /// The same at once. A scale outside ZOOM_SCALES only stops a running zoom.
    void zoomAtOnce(double scale, Point stagePoint);
    /// Back to scale 1 at once, about the middle of the view.
    void resetZoom();
    /// Scales and places the map so that points of `space` fill a box of the view, or all of it. Heeds no limits.
    void zoomToFit(std::span<const Point> points, const Space& space, std::optional<Rectangle> box = {});

    // The effect layer

    const Ref<SpriteBase>& effectLayer() const { return _effectLayer; }
    /// Moves an object there and keeps its place on the screen. For items of a tile, see
    /// ZeIsometricTile::liftAboveMap().
    void addEffect(const Ref<DisplayObject>& child);
    /// Does not dispose it.
    void removeEffect(const Ref<DisplayObject>& child);
    [[nodiscard]] Ref<Hold> hideEffects();

protected:
    void onTouch(Event& event) override;
    void onMouseWheel(Event& event) override;
    bool checkAndEnforceBounds() override;

private:
    /// The point of the map that a zoom keeps at one point of the view.
    struct Anchor {
        Point onMap;
        Point inView;
    };
    struct Pinch {
        Point center; ///< On the stage, where it began.
        double distance;
    };

    void fillStage();
    void updateEnabled();
    void showEffects() { _effectLayer->setVisible(true); }
    void watchForDoubleTap(const Touch& touch);
    void pinch(const Ref<Touch>& first, const Ref<Touch>& second);
    void anchorAt(Point stagePoint);
    void setZoomAboutAnchor(double scale);
    void scaleMap(double scale);
    void stopZoom();
    /// The shortest way of the view back behind the first edge that it has crossed.
    std::optional<Point> wayBack() const;

    std::vector<Point> _customBounds;
    Rectangle _ground;
    Ref<SpriteBase> _effectLayer;

    bool _scrollSwitch = true;
    bool _zoomSwitch = true;
    HoldCounter _scrollHolds;
    HoldCounter _zoomHolds;
    HoldCounter _effectHolds;

    Anchor _anchor;
    std::optional<Pinch> _pinch;
    std::optional<Point> _secondTap; // Where it began, while it can still become a double tap.
    Ref<Tween> _zoomTween;
    Ref<Hold> _stillWhileZooming;
};

} // namespace zezuvuro
