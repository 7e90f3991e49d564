// A tile's own part in move mode.

#include "corvex/utils/IsometricUtils.h"
#include "stage/Tween.h"
#include "zezuvuro/data/serialization/isometric/ZeIsometricTileInfo.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/GridOutline.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/ZeIsometricTile.h"

namespace zezuvuro {

namespace {

constexpr double MOVE_HEIGHT_OFFSET = -30;
constexpr Color VALID_OUTLINE_TINT = 0xF6FFD9;
constexpr Color VALID_FILL_TINT = 0xD2FF8C;
constexpr Color INVALID_OUTLINE_TINT = 0xFFE3D6;
constexpr Color INVALID_FILL_TINT = 0xB3202C;
constexpr Color UNMOVABLE_OUTLINE_TINT = 0xFFFFFF;
constexpr double fillOpacity = 0.75;
constexpr double dimmedOpacity = 0.5;
constexpr double pulseSeconds = 0.7;
constexpr double pulseBrightness = 100;

} // namespace

// Entering and leaving

void ZeIsometricTile::startMoving()
{
    breakOffLongPress();
    lift();
    setHighlight(true);
    bubble(TILE_MOVE_START, this);
}

void ZeIsometricTile::onStartMoveMode()
{
    if (!_button)
        return;
    endPress();
    removeSpeechBubble();
    _button->setTouchable(false);
    fadeButtonTo(dimmedOpacity);
    if (isMovable() && !_isMoving)
        lift();
}

void ZeIsometricTile::lift()
{
    _isMoving = true;
    _beforeMove = {_tileInfo->row(), _tileInfo->column(), isFlipped()};
    _button->setTouchable(false);
    setIsIntersecting(false);
    showFootprint(true);
    moveButtonTo(_initialY + MOVE_HEIGHT_OFFSET, 1, "easeOutElastic");
}

void ZeIsometricTile::onMoveConfirm()
{
    if (_isMoving) {
        const int row = toInt32(_isoBounds.x);
        const int column = toInt32(_isoBounds.y);
        const bool hasMoved = row != _tileInfo->row() || column != _tileInfo->column();
        const auto record = as<ZeIsometricTileInfo>(_tileInfo);
        record->setRow(row);
        record->setColumn(column);
        stopMoving();
        dispatch(TILE_MOVE_COMPLETE);
        globalEvents()->dispatch(Events::OBJECT_MOVED,
            Value::record({{"key", record->staticDataKey()}, {"moved", hasMoved}, {"isNew", isNew},
                {"type", record->getType()}}));
    }
    onStopMoveMode();
}

void ZeIsometricTile::onMoveCancel()
{
    if (_isMoving) {
        _tileInfo->setRow(_beforeMove.row);
        _tileInfo->setColumn(_beforeMove.column);
        _tileInfo->setFlipped(_beforeMove.isFlipped);
        updateFlippedState(_beforeMove.isFlipped);
        stopMoving();
        dispatch(TILE_MOVE_CANCELLED);
    }
    onStopMoveMode();
}

void ZeIsometricTile::stopMoving()
{
    endPress(); // The back key can end a move while the finger still drags.
    setHighlight(false);
    _isMoving = false;
    updatePosition();
    dropTile();
    bubble(TILE_MOVE_END, this);
}

void ZeIsometricTile::dropTile()
{
    moveButtonTo(_initialY, 0.5, "easeOutBounce");
}

void ZeIsometricTile::onStopMoveMode()
{
    if (_button) {
        _button->setTouchable(true);
        fadeButtonTo(1);
    }
    hideFootprint();
    isNew = false;
}

void ZeIsometricTile::moveButtonTo(double y, double seconds, std::string_view easing)
{
    if (_buttonTween)
        removeAnimatable(_buttonTween);
    _buttonTween = make<Tween>(_button, seconds, easing);
    _buttonTween->animate<&DisplayObject::y, &DisplayObject::setY>(y);
    addAnimatable(_buttonTween);
}

void ZeIsometricTile::fadeButtonTo(double alpha)
{
    constexpr double seconds = 0.15;
    if (_fadeTween)
        removeAnimatable(_fadeTween);
    _fadeTween = make<Tween>(_button, seconds);
    _fadeTween->fadeTo(alpha);
    addAnimatable(_fadeTween);
}

// Dragging

Ref<DisplayObject> ZeIsometricTile::hitTest(Point local)
{
    if (!_isMoving)
        return IsometricTile::hitTest(local);
    // A lifted tile is picked up by its picture as well as by its footprint, but its button must not see the touch.
    _button->setTouchable(true);
    const bool isHit = IsometricTile::hitTest(local) != nullptr;
    _button->setTouchable(false);
    return isHit ? this : nullptr;
}

void ZeIsometricTile::beginDrag()
{
    _press.isDragging = true;
    bubble(TILE_DRAG_START, this);
}

std::optional<Point> ZeIsometricTile::dragPosition() const
{
    return _press.isDragging ? std::optional(_press.touch->stagePosition()) : std::nullopt;
}

/// The record keeps its cell until the move is confirmed.
void ZeIsometricTile::followFinger()
{
    const Point cell =
        IsometricUtils::screenToIso(_press.touch->position(parent()) - _pieceTouchOffset, _tileWidth, _tileHeight);
    if (cell == Point{_isoBounds.x, _isoBounds.y})
        return;
    _isoBounds.x = cell.x;
    _isoBounds.y = cell.y;
    setPosition(IsometricUtils::isoToScreen(cell, _tileWidth, _tileHeight));
    bubble(TILE_MOVE_ISO_POS_UPDATED, this);
}

Rectangle ZeIsometricTile::boundsInHand(const Space& space)
{
    const Ref<DisplayObject> figure = _button->getLayoutItem("figure"); // Without its bubbles, hidden or not.
    const double top = (figure ? figure : Ref<DisplayObject>(_button))->getBounds(space).y;
    const Rectangle place = _outline->getBounds(space);
    return {place.x, top, place.width, place.bottom() - top};
}

// The look

void ZeIsometricTile::flip()
{
    _tileInfo->setFlipped(!_tileInfo->flipped());
    updateFlippedState(_tileInfo->flipped());
}

void ZeIsometricTile::updateFlippedState(bool isFlipped)
{
    const Ref<DisplayObject> figure = _button ? _button->getLayoutItem("figure") : nullptr;
    if (!figure)
        return;
    figure->setScaleX(isFlipped ? -1 : 1);
    figure->setX(isFlipped ? _tileWidth * _isoBounds.height : 0);
}

Ref<DisplayObject> ZeIsometricTile::highlightObject() const
{
    return _button->numChildren() > 0 ? _button->getChildAt(0) : Ref<DisplayObject>(_button);
}

void ZeIsometricTile::setHighlight(bool isHighlighted)
{
    _isHighlighted = isHighlighted;
    fadeButtonTo(isHighlighted ? 1 : dimmedOpacity);
    if (const Ref<Tween> pulse = std::exchange(_highlightTween, nullptr)) {
        as<DisplayObject>(pulse->target())->setAddColor(0);
        removeAnimatable(pulse);
    }
    if (isHighlighted && isBeingPlaced) {
        _highlightTween = make<Tween>(highlightObject(), pulseSeconds, "easeOut");
        _highlightTween->addColorTo(pulseBrightness);
        _highlightTween->setRepeat(Tween::Repeat::backAndForth);
        addAnimatable(_highlightTween);
    }
}

bool ZeIsometricTile::testIntersection() const
{
    return IsometricTile::testIntersection() && isMovable() && !_landLocked;
}

void ZeIsometricTile::onTileIntersecting()
{
    IsometricTile::onTileIntersecting();
    showFootprint(false);
}

void ZeIsometricTile::onTileNotIntersecting()
{
    IsometricTile::onTileNotIntersecting();
    if (_isMoving)
        showFootprint(true);
    else
        hideFootprint();
}

void ZeIsometricTile::showFootprint(bool fits)
{
    if (!_outline) {
        const Rectangle cells[] = {{0, 0, _isoBounds.width, _isoBounds.height}};
        _outline = make<GridOutline>();
        _outline->setup(cells, _tileWidth, _tileHeight, GridOutline::Fill::yes);
        _outline->setDoUpdate(false);
        addChildAt(_outline, 0);
    }
    _outline->setVisible(true);
    if (_isMoving) {
        _outline->tintOutline(fits ? VALID_OUTLINE_TINT : INVALID_OUTLINE_TINT, 1);
        _outline->tintFill(fits ? VALID_FILL_TINT : INVALID_FILL_TINT, fillOpacity);
    } else {
        _outline->tintOutline(UNMOVABLE_OUTLINE_TINT, 1);
        _outline->tintFill(0, 0);
    }
}

void ZeIsometricTile::hideFootprint()
{
    if (_outline)
        _outline->setVisible(false);
}

} // namespace zezuvuro
