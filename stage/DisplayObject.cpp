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
/// of its own extent counts, `fixed` what the other extent adds. Keeps it mirrored. Nothing when no scale can do it.
double scaleFor(double wanted, double across, double fixed, double oldScale)
{
    const double scale = std::max(0.0, (wanted - fixed) / across);
    return std::signbit(oldScale) ? -scale : scale;
}

} // namespace

void DisplayObject::setX(double x)
{
    _x = x;
    _isMatrixStale = true;
}

void DisplayObject::setY(double y)
{
    _y = y;
    _isMatrixStale = true;
}

void DisplayObject::setPivotX(double x)
{
    _pivotX = x;
    _isMatrixStale = true;
}

void DisplayObject::setPivotY(double y)
{
    _pivotY = y;
    _isMatrixStale = true;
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
    _scaleX = scale;
    _isMatrixStale = true;
}

void DisplayObject::setScaleY(double scale)
{
    _scaleY = scale;
    _isMatrixStale = true;
}

void DisplayObject::setRotation(double radians)
{
    _rotation = radians;
    _isMatrixStale = true;
}

void DisplayObject::setSkewX(double radians)
{
    _skewX = radians;
    _isMatrixStale = true;
}

void DisplayObject::setSkewY(double radians)
{
    _skewY = radians;
    _isMatrixStale = true;
}

// Both measure the unscaled object, so that a size of 0 can be left again.
void DisplayObject::setWidth(double width)
{
    const Rectangle own = getBounds(this);
    const double across = own.width * std::abs(std::cos(_rotation + _skewY));
    const double fixed = own.height * std::abs(_scaleY * std::sin(_rotation + _skewX));
    if (across > 0)
        setScaleX(scaleFor(width, across, fixed, _scaleX));
}

void DisplayObject::setHeight(double height)
{
    const Rectangle own = getBounds(this);
    const double across = own.height * std::abs(std::cos(_rotation + _skewX));
    const double fixed = own.width * std::abs(_scaleX * std::sin(_rotation + _skewY));
    if (across > 0)
        setScaleY(scaleFor(height, across, fixed, _scaleY));
}

void DisplayObject::updateMatrix() const
{
    if (_rotation == 0 && _skewX == 0 && _skewY == 0) {
        _matrix = {_scaleX, 0, 0, _scaleY, _x - _pivotX * _scaleX, _y - _pivotY * _scaleY};
    } else {
        const double cosX = std::cos(_rotation + _skewY);
        const double sinX = std::sin(_rotation + _skewY);
        const double cosY = _skewX == _skewY ? cosX : std::cos(_rotation + _skewX);
        const double sinY = _skewX == _skewY ? sinX : std::sin(_rotation + _skewX);
        _matrix = {_scaleX * cosX, _scaleX * sinX, -_scaleY * sinY, _scaleY * cosY, 0, 0};
        _matrix.tx = _x - _pivotX * _matrix.a - _pivotY * _matrix.c;
        _matrix.ty = _y - _pivotX * _matrix.b - _pivotY * _matrix.d;
    }
    _isMatrixStale = false;
}

void DisplayObject::setTransformationMatrix(const Matrix& matrix)
{
    constexpr double sameAngle = 1e-9;

    _pivotX = _pivotY = 0;
    _x = matrix.tx;
    _y = matrix.ty;
    _scaleX = std::hypot(matrix.a, matrix.b);
    _scaleY = std::hypot(matrix.c, matrix.d);
    _skewY = std::atan2(matrix.b, matrix.a);
    _skewX = std::atan2(-matrix.c, matrix.d);
    if (matrix.a * matrix.d - matrix.b * matrix.c < 0) { // Mirrored: in the direction that needs the smaller turn.
        if (matrix.a < 0) {
            _scaleX = -_scaleX;
            _skewY = std::atan2(-matrix.b, -matrix.a);
        } else {
            _scaleY = -_scaleY;
            _skewX = std::atan2(matrix.c, -matrix.d);
        }
    }
    _rotation = 0;
    if (std::abs(_skewX - _skewY) < sameAngle) {
        _rotation = _skewY;
        _skewX = _skewY = 0;
    }
    _matrix = matrix;
    _isMatrixStale = false;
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
    return !_mask || _mask->bounds().contains(local);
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
    _mask = std::move(mask);
}

void DisplayObject::setFilter(Ref<Filter> filter)
{
    _filter = std::move(filter);
}

void DisplayObject::setColorMultiplier(Color color)
{
    _colorMultiplier = color;
}

void DisplayObject::setAddColorR(double red)
{
    _addColor = (_addColor & 0x00FFFF) | channelOf(red) << 16;
}

void DisplayObject::setAddColorG(double green)
{
    _addColor = (_addColor & 0xFF00FF) | channelOf(green) << 8;
}

void DisplayObject::setAddColorB(double blue)
{
    _addColor = (_addColor & 0xFFFF00) | channelOf(blue);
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
    if (_parent) // It sends its children elsewhere, and we are one of its own.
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
    _mask = nullptr;
    _filter = nullptr;
    unlistenAll();
    EventDispatcher::onDispose();
}

} // namespace stage
