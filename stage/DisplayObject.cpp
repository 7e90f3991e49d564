#include "stage/DisplayObject.h"

#include "stage/Filter.h"
#include "stage/Stage.h"

#include "base/Error.h"

#include <algorithm>
#include <cmath>

namespace stage {

namespace {

Color channelOf(double value)
{
    return static_cast<Color>(std::lround(std::clamp(value, 0.0, 255.0)));
}

/// The scale at which an object of this size, turned or skewed, gets the wanted width or height. `across` is how much
/// of its own extent counts, `fixed` what the other extent adds. Keeps it mirrored.
double scaleFor(double wanted, double across, double fixed, double oldScale)
{
    const double scale = std::max(0.0, (wanted - fixed) / across);
    return std::signbit(oldScale) ? -scale : scale;
}

} // namespace

void DisplayObject::setX(double x)
{
    _x = x;
}

void DisplayObject::setY(double y)
{
    _y = y;
}

void DisplayObject::setPivotX(double x)
{
    _pivotX = x;
}

void DisplayObject::setPivotY(double y)
{
    _pivotY = y;
}

void DisplayObject::alignPivot(std::string_view horizontal, std::string_view vertical)
{
    const Rectangle own = getBounds(this);
    if (horizontal == "left")
        setPivotX(own.x);
    else if (horizontal == "center")
        setPivotX(own.x + own.width / 2);
    else if (horizontal == "right")
        setPivotX(own.right());
    else
        throw ArgumentError("Pivots align to \"left\", \"center\" or \"right\", not to \"", horizontal, "\".");

    if (vertical == "top")
        setPivotY(own.y);
    else if (vertical == "center")
        setPivotY(own.y + own.height / 2);
    else if (vertical == "bottom")
        setPivotY(own.bottom());
    else
        throw ArgumentError("Pivots align to \"top\", \"center\" or \"bottom\", not to \"", vertical, "\".");
}

void DisplayObject::setScaleX(double scale)
{
    setShape(scale, shape().scaleY, shape().rotation);
}

void DisplayObject::setScaleY(double scale)
{
    setShape(shape().scaleX, scale, shape().rotation);
}

void DisplayObject::setRotation(double radians)
{
    setShape(shape().scaleX, shape().scaleY, radians);
}

void DisplayObject::setSkewX(double radians)
{
    shape(); // While the matrix still has the old skew.
    changeRare().skewX = radians;
    setShape(_shape.scaleX, _shape.scaleY, _shape.rotation);
}

void DisplayObject::setSkewY(double radians)
{
    shape();
    changeRare().skewY = radians;
    setShape(_shape.scaleX, _shape.scaleY, _shape.rotation);
}

void DisplayObject::setShape(double scaleX, double scaleY, double rotation)
{
    _shape.scaleX = scaleX;
    _shape.scaleY = scaleY;
    _shape.rotation = rotation;
    const double skewX = _rare ? _rare->skewX : 0;
    const double skewY = _rare ? _rare->skewY : 0;
    if (rotation == 0 && skewX == 0 && skewY == 0) {
        _a = scaleX;
        _d = scaleY;
        _b = _c = 0;
        return;
    }
    const Turn across(rotation + skewY);
    const Turn down = skewX == skewY ? across : Turn(rotation + skewX);
    _a = scaleX * across.cosine;
    _b = scaleX * across.sine;
    _c = -scaleY * down.sine;
    _d = scaleY * down.cosine;
}

/// Takes the matrix apart. Most objects that are placed by a matrix are never asked, so this waits until one is.
void DisplayObject::findShape() const
{
    constexpr double sameAngle = 1e-9;

    _isShapeKnown = true;
    double skewY = std::atan2(_b, _a);
    double skewX = std::atan2(-_c, _d);
    _shape = {std::hypot(_a, _b), std::hypot(_c, _d), 0};
    if (_a * _d - _b * _c < 0) { // Mirrored: in the direction that needs the smaller turn.
        if (_a < 0) {
            _shape.scaleX = -_shape.scaleX;
            skewY = std::atan2(-_b, -_a);
        } else {
            _shape.scaleY = -_shape.scaleY;
            skewX = std::atan2(_c, -_d);
        }
    }
    if (std::abs(skewX - skewY) < sameAngle) {
        _shape.rotation = skewY;
        skewX = skewY = 0;
    }
    if (skewX != rare().skewX)
        changeRare().skewX = skewX;
    if (skewY != rare().skewY)
        changeRare().skewY = skewY;
}

const DisplayObject::Rare& DisplayObject::nothingRare()
{
    static const Rare nothing;
    return nothing;
}

DisplayObject::Rare& DisplayObject::changeRare() const
{
    if (!_rare)
        _rare = std::make_unique<Rare>();
    return *_rare;
}

void DisplayObject::updateLook()
{
    _hasLook = _rare->mask || _rare->filter || _rare->colorMultiplier != 0xFFFFFFFF || _rare->addColor;
}

// Both measure the unscaled object, so that a size of 0 can be left again.
void DisplayObject::setWidth(double width)
{
    const Rectangle own = getBounds(this);
    const Shape shape = this->shape();
    const double across = own.width * std::abs(Turn(shape.rotation + skewY()).cosine);
    const double fixed = own.height * std::abs(shape.scaleY * Turn(shape.rotation + skewX()).sine);
    if (across > 0)
        setScaleX(scaleFor(width, across, fixed, shape.scaleX));
}

void DisplayObject::setHeight(double height)
{
    const Rectangle own = getBounds(this);
    const Shape shape = this->shape();
    const double across = own.height * std::abs(Turn(shape.rotation + skewX()).cosine);
    const double fixed = own.width * std::abs(shape.scaleX * Turn(shape.rotation + skewY()).sine);
    if (across > 0)
        setScaleY(scaleFor(height, across, fixed, shape.scaleY));
}

void DisplayObject::setTransformationMatrix(const Matrix& matrix)
{
    _pivotX = _pivotY = 0;
    _x = matrix.tx;
    _y = matrix.ty;
    _a = matrix.a;
    _b = matrix.b;
    _c = matrix.c;
    _d = matrix.d;
    _isShapeKnown = false;
}

Matrix DisplayObject::getTransformationMatrix(const Space& space) const
{
    if (space == this)
        return {};
    const auto depth = [](const DisplayObject* object) {
        int above = 0;
        for (; object; object = object->_parent)
            ++above;
        return above;
    };

    // Both ways up to where they meet, which is above the top for objects that share no tree.
    const DisplayObject* from = this;
    const DisplayObject* to = space.get();
    int fromDepth = depth(from);
    int toDepth = depth(to);
    Matrix up;
    Matrix down;
    while (from != to) {
        const bool isFromDeeper = fromDepth >= toDepth;
        const bool isToDeeper = toDepth >= fromDepth;
        if (isFromDeeper) {
            up = up * from->matrix();
            from = from->_parent;
            --fromDepth;
        }
        if (isToDeeper) {
            down = down * to->matrix();
            to = to->_parent;
            --toDepth;
        }
    }
    if (down == Matrix())
        return up;
    return up * down.inverse().value_or(Matrix{0, 0, 0, 0, 0, 0});
}

Rectangle DisplayObject::bounds() const
{
    return getBounds(_parent);
}

Point DisplayObject::localToGlobal(Point local) const
{
    return getTransformationMatrix(nullptr).transform(local);
}

Point DisplayObject::globalToLocal(Point global) const
{
    return getTransformationMatrix(nullptr).inverse().value_or(Matrix{0, 0, 0, 0, 0, 0}).transform(global);
}

bool DisplayObject::takesTouchesAt(Point local) const
{
    if (!visible() || !touchable() || _isLeftOut || isDisposed())
        return false;
    return !rare().mask || rare().mask->bounds().contains(local);
}

Ref<DisplayObject> DisplayObject::hitTest(Point local)
{
    return takesTouchesAt(local) && getBounds(this).contains(local) ? this : nullptr;
}

Ref<DisplayObject> DisplayObject::hitTestWithout(DisplayObject& leftOut, Point local)
{
    struct LeaveOut {
        explicit LeaveOut(DisplayObject& o) : object(&o), wasLeftOut(std::exchange(o._isLeftOut, true)) {}
        ~LeaveOut() { object->_isLeftOut = wasLeftOut; }
        Ref<DisplayObject> object;
        bool wasLeftOut;
    } leaveOut(leftOut);
    return hitTest(local);
}

void DisplayObject::setAlpha(double alpha)
{
    _alpha = std::clamp(alpha, 0.0, 1.0);
}

void DisplayObject::setVisible(bool isVisible)
{
    _isVisible = isVisible;
}

void DisplayObject::setMask(Ref<DisplayObject> mask)
{
    changeRare().mask = std::move(mask);
    updateLook();
}

void DisplayObject::setFilter(Ref<Filter> filter)
{
    changeRare().filter = std::move(filter);
    updateLook();
}

void DisplayObject::setColorMultiplier(Color color)
{
    changeRare().colorMultiplier = color;
    updateLook();
}

void DisplayObject::setAddColorR(double red)
{
    changeRare().addColor = (addColor() & 0x00FFFF) | channelOf(red) << 16;
    updateLook();
}

void DisplayObject::setAddColorG(double green)
{
    changeRare().addColor = (addColor() & 0xFF00FF) | channelOf(green) << 8;
    updateLook();
}

void DisplayObject::setAddColorB(double blue)
{
    changeRare().addColor = (addColor() & 0xFFFF00) | channelOf(blue);
    updateLook();
}

void DisplayObject::setAddColor(Color color)
{
    setAddColorR((color >> 16) & 255);
    setAddColorG((color >> 8) & 255);
    setAddColorB(color & 255);
}

Ref<Container> DisplayObject::parent() const
{
    return _parent;
}

Ref<Stage> DisplayObject::stage() const
{
    const DisplayObject* top = this;
    while (top->_parent)
        top = top->_parent;
    return dynamic_cast<Stage*>(const_cast<DisplayObject*>(top));
}

void DisplayObject::removeFromParent(Then then)
{
    const Ref<DisplayObject> self = this; // The parent may be the last to hold it.
    if (_parent)
        _parent->removeChild(*this, then);
    if (_parent) // It redirects removeChild() to an inner container, but this is its own child.
        _parent->Container::removeChildAt(_parent->ownIndexOf(*this), then);
}

void DisplayObject::listen(Name type, EventListener listener)
{
    EventDispatcher::listen(type, std::move(listener));
    if (type == enterFrame)
        if (Ref<Stage> onStage = stage())
            onStage->addFrameListener(*this);
}

EventDispatcher* DisplayObject::eventParent() const
{
    return _parent;
}

void DisplayObject::onDispose()
{
    if (_rare) {
        _rare->mask = nullptr;
        _rare->filter = nullptr;
        updateLook();
    }
    unlistenAll();
    EventDispatcher::onDispose();
}

} // namespace stage
