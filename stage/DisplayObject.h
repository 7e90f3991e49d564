#pragma once

#include "base/Events.h"
#include "stage/Geometry.h"

#include <memory>
#include <string>

namespace stage {

using namespace base;

class Container;
class DisplayObject;
class Filter;
class Painter;
class Stage;

/// The object whose coordinates are meant. Null stands for the space above the top of the tree.
using Space = Ref<const DisplayObject>;

/// What happens to an object that leaves its parent: removeChild(*button, Then::dispose)
enum class Then { keep, dispose };

/// Everything that can be seen or touched on the stage. Coordinates are in points, y grows downwards, positive angles
/// turn clockwise.
///
/// Subclasses may override every property; whatever moves an object (tweens, layouts) goes through these setters.
class DisplayObject : public EventDispatcher {
public:
    /// Announced on an object when it comes to the stage, alone or with its parents. Does not bubble.
    static constexpr const char* addedToStage = "addedToStage";
    /// Announced on an object on the stage for every frame, with the seconds since the last one. Does not bubble.
    static constexpr const char* enterFrame = "enterFrame";

    /// Where the pivot lies in the parent.
    virtual double x() const { return _x; }
    virtual double y() const { return _y; }
    virtual void setX(double x);
    virtual void setY(double y);
    /// The own point that lies at x, y and about which the object scales and turns.
    virtual double pivotX() const { return _pivotX; }
    virtual double pivotY() const { return _pivotY; }
    virtual void setPivotX(double x);
    virtual void setPivotY(double y);
    /// Puts the pivot to an edge or the middle of the own bounds: "left", "center", "right"; "top", "center", "bottom".
    virtual void alignPivot(std::string_view horizontal = "center", std::string_view vertical = "center");
    /// Negative ones mirror.
    virtual double scaleX() const { return shape().scaleX; }
    virtual double scaleY() const { return shape().scaleY; }
    virtual void setScaleX(double scale);
    virtual void setScaleY(double scale);
    void setScale(double scale)
    {
        setScaleX(scale);
        setScaleY(scale);
    }
    /// Radians.
    virtual double rotation() const { return shape().rotation; }
    virtual void setRotation(double radians);
    virtual double skewX() const { return rare().skewX; }
    virtual double skewY() const { return rare().skewY; }
    virtual void setSkewX(double radians);
    virtual void setSkewY(double radians);
    /// Size of the bounds in the parent. Setting it changes the scale, and keeps the object mirrored if it is.
    virtual double width() const { return bounds().width; }
    virtual double height() const { return bounds().height; }
    virtual void setWidth(double width);
    virtual void setHeight(double height);

    /// From the own space to the parent's. Setting it replaces place, pivot, scale, skew and rotation.
    Matrix transformationMatrix() const { return matrix(); }
    virtual void setTransformationMatrix(const Matrix& matrix);
    /// From the own space to that of any other object.
    Matrix getTransformationMatrix(const Space& space) const;

    /// The upright rectangle around everything in the object, invisible parts included, in another object's space.
    virtual Rectangle getBounds(const Space& space) const = 0;
    /// The same in the parent's space.
    Rectangle bounds() const;
    /// From the own space to the stage's, and back.
    virtual Point localToGlobal(Point local) const;
    virtual Point globalToLocal(Point global) const;

    /// The topmost object at this own point that takes touches: the object itself, one in it, or none.
    virtual Ref<DisplayObject> hitTest(Point local);
    /// As if `leftOut` and what is in it were not there.
    Ref<DisplayObject> hitTestWithout(DisplayObject& leftOut, Point local);

    /// 0 to 1; counts for all that is in the object. At 0 it is not drawn but still takes touches.
    virtual double alpha() const { return _alpha; }
    virtual void setAlpha(double alpha);
    /// Whether it is drawn and touched, with all that is in it.
    virtual bool visible() const { return _isVisible; }
    virtual void setVisible(bool isVisible);
    /// Whether it and its children take touches. Other touches reach what lies behind.
    virtual bool touchable() const { return _isTouchable; }
    virtual void setTouchable(bool isTouchable) { _isTouchable = isTouchable; }
    virtual const std::string& name() const { return rare().name; }
    virtual void setName(const std::string& name) { changeRare().name = name; }
    /// Shows a hand while the mouse is over it.
    bool usesHandCursor() const { return _usesHandCursor; }
    virtual void setUsesHandCursor(bool usesHandCursor) { _usesHandCursor = usesHandCursor; }

    /// Only what lies inside the mask's bounds is drawn and touched. It stands in this object's space without being a
    /// child of it.
    virtual Ref<DisplayObject> mask() const { return rare().mask; }
    virtual void setMask(Ref<DisplayObject> mask);
    virtual Ref<Filter> filter() const { return rare().filter; }
    virtual void setFilter(Ref<Filter> filter);

    /// 0xAARRGGBB: colours are multiplied by it, and its alpha fades. Counts for all that is in the object.
    virtual Color colorMultiplier() const { return rare().colorMultiplier; }
    virtual void setColorMultiplier(Color color);
    /// 0 to 255, added after the multiplication. Reaches all that is in the object: of its own and the inherited value
    /// each part takes the larger one.
    virtual double addColorR() const { return addColor() >> 16 & 255; }
    virtual double addColorG() const { return addColor() >> 8 & 255; }
    virtual double addColorB() const { return addColor() & 255; }
    virtual void setAddColorR(double red);
    virtual void setAddColorG(double green);
    virtual void setAddColorB(double blue);
    /// All three as 0xRRGGBB.
    Color addColor() const { return rare().addColor; }
    void setAddColor(Color color);

    Ref<Container> parent() const;
    /// None while the object is not on it.
    Ref<Stage> stage() const;
    /// Takes it out of its parent, if it has one.
    void removeFromParent(Then then = Then::keep);

    /// Draws the object. Runs whenever it is drawn; an override may change the object first, even add a child for this
    /// one frame.
    virtual void render(Painter& painter) = 0;
    /// Keeps the object and what is in it from being drawn, without touching `visible`: for what is out of sight.
    void setHasVisibleArea(bool hasVisibleArea) { _hasVisibleArea = hasVisibleArea; }
    bool hasVisibleArea() const { return _hasVisibleArea; }
    /// Leaves the object out of the bounds of what it is in: for what lies there only for a while, like a shield
    /// against touches.
    void setCountsForBounds(bool countsForBounds) { _countsForBounds = countsForBounds; }
    bool countsForBounds() const { return _countsForBounds; }
    /// Called when what the object shows has changed: its content, colours or size, not its place.
    virtual void setRequiresRedraw() {}

    void listen(Name type, EventListener listener) override;

protected:
    DisplayObject() = default;

    /// Visible, touchable, and not outside the mask: what every hit test asks first.
    bool takesTouchesAt(Point local) const;
    EventDispatcher* eventParent() const override;
    void onDispose() override;

private:
    friend class Container;
    friend class Painter;

    struct Shape {
        double scaleX = 1, scaleY = 1;
        double rotation = 0;
    };
    /// Properties that few objects have or that drawing does not need.
    struct Rare {
        double skewX = 0, skewY = 0;
        Color colorMultiplier = 0xFFFFFFFF;
        Color addColor = 0;
        Ref<DisplayObject> mask;
        Ref<Filter> filter;
        std::string name;
    };

    Matrix matrix() const
    {
        return {_a, _b, _c, _d, _x - _pivotX * _a - _pivotY * _c, _y - _pivotX * _b - _pivotY * _d};
    }
    const Shape& shape() const
    {
        if (!_isShapeKnown)
            findShape();
        return _shape;
    }
    void findShape() const;
    void setShape(double scaleX, double scaleY, double rotation);
    const Rare& rare() const { return _rare ? *_rare : nothingRare(); }
    static const Rare& nothingRare();
    Rare& changeRare() const;
    void updateLook();

    // Thousands of these are read for every frame: what drawing needs lies together, in 128 bytes.
    Container* _parent = nullptr; // Cleared when we are removed and when the parent ends.
    double _x = 0, _y = 0;
    double _pivotX = 0, _pivotY = 0;
    double _a = 1, _b = 0, _c = 0, _d = 1; // As in a Matrix.
    double _alpha = 1;
    bool _isVisible = true;
    bool _isTouchable = true;
    bool _usesHandCursor = false;
    bool _hasVisibleArea = true;
    bool _countsForBounds = true;
    bool _isLeftOut = false; // Ignored by the running hit test.
    bool _hasLook = false;   // A mask, a filter or colours.
    mutable bool _isShapeKnown = true;
    mutable Shape _shape;
    mutable std::unique_ptr<Rare> _rare;
};

} // namespace stage
