/*
 * Turns touches into taps and shows a picture for the state the button is in. While enabled,
 * onTouch() sorts touches by phase: onPress() marks the press and makes the button the active one
 * of its group, noteMovement() records a drag, and onRelease() decides whether it was a tap and
 * triggers. While disabled, onDisabledTouch() listens instead and announces refused taps. The
 * press flag, the movement flag and the group's active button have to change together, so the ways
 * out of a press go through onRelease() or forgetPress(). Looks go through setState(), which swaps
 * the picture only when its name changes.
 */
#include "corvex/ui/widget/ButtonBase.h"

#include "corvex/core/AudioManager.h"
#include "corvex/Corvex.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/ButtonGroup.h"
#include "stage/Image.h"
#include "stage/Stage.h"

#include <cmath>

namespace corvex {

namespace {

/// How far a finger that only taps may slip over the button's edge.
constexpr double wobble = 16;

/// The sound of a tap on a disabled button, if the game has registered one under this name.
constexpr const char* refusal = "ui_refusal";

} // namespace

void cancelButtonPresses(Stage& stage)
{
    // A button listens for this from its first press on, see beginPress(), and answers with
    // letGo().
    stage.dispatch(buttonPressesCancelled);
}

void ButtonBase::setupFromLayout(const Value& itemDescriptor)
{
    auto text = [&](std::string_view key) { return LayoutUtil::getStringValue(itemDescriptor, key); };
    // A missing size becomes not-a-number, which setState() takes as a sign to leave the picture's
    // own size alone.
    auto size = [&](std::string_view key) { return LayoutUtil::getNumberValue(itemDescriptor, key, notANumber); };

    _upTextureName = text("upAsset");
    _downTextureName = text("downAsset");
    _hoverTextureName = text("hoverAsset");
    _selectedTextureName = text("selectedAsset");
    _disabledTextureName = text("disabledAsset");
    _pressSoundFile = text("pressSoundFile");
    _releaseSoundFile = text("releaseSoundFile");
    setTriggerPhase(LayoutUtil::getStringValue(itemDescriptor, "triggerPhase", "ended"));
    ignoreReleasePos = LayoutUtil::getBooleanValue(itemDescriptor, "ignoreReleasePos", false);
    // The key is looked up in exactly this spelling. Without it the field keeps its present value,
    // whereas ignoreReleasePos goes back to false.
    stopTouchPropagation = LayoutUtil::getBooleanValue(itemDescriptor, "stopTouchPropogation", stopTouchPropagation);
    _useScrollingBehaviour = LayoutUtil::getBooleanValue(itemDescriptor, "useScrollingBehaviour", true);
    _upWidth = size("upAssetWidth");
    _upHeight = size("upAssetHeight");
    _downWidth = size("downAssetWidth");
    _downHeight = size("downAssetHeight");
    _hoverWidth = size("hoverAssetWidth");
    _hoverHeight = size("hoverAssetHeight");
    _selectedWidth = size("selectedAssetWidth");
    _selectedHeight = size("selectedAssetHeight");
    _disabledWidth = size("disabledAssetWidth");
    _disabledHeight = size("disabledAssetHeight");
    _desaturateOnDisabled = LayoutUtil::getBooleanValue(itemDescriptor, "desaturateOnDisabled", false);
    _readsAsset = false;
    SpriteBase::setupFromLayout(itemDescriptor);
}

void ButtonBase::init()
{
    SpriteBase::init();
    // Taken off before the flags are reset and put on again below, so that a second init() does
    // not leave the listener of a disabled button behind.
    unlistenForTouches();
    _enabled = true;
    _selected = false;
    _isMouseDown = false;
    _hasMoved = false;
    _state = STATE_UP;
    setUpState();
    listenForTouches();
    if (Ref<DisplayObject> hitbox = getLayoutItem("hitbox"))
        setHitbox(hitbox);
    setUsesHandCursor(true);
}

void ButtonBase::onDispose()
{
    // The group also gives up the press if this button is the one held; otherwise the others would
    // wait for a release that cannot come.
    if (_buttonGroup)
        _buttonGroup->removeButton(this);
    _hitbox = nullptr;
    _currentTouch = nullptr;
    SpriteBase::onDispose();
}

void ButtonBase::setTriggerPhase(const std::string& phase)
{
    if (phase == "began" || phase == "ended" || phase == "hover")
        _triggerPhase = phase;
}

// Touches

void ButtonBase::listenForTouches()
{
    // A disabled button listens as a whole even if it has a hitbox. An enabled one listens on the
    // hitbox alone, if there is one. The choice is made only here, so whoever changes _enabled or
    // _hitbox must call unlistenForTouches() before the change and this function after it.
    if (!_enabled)
        listen(TouchEvent::touched, method<&ButtonBase::onDisabledTouch>(this));
    else if (_hitbox)
        _hitbox->listen(TouchEvent::touched, method<&ButtonBase::onTouch>(this));
    else
        listen(TouchEvent::touched, method<&ButtonBase::onTouch>(this));
}

void ButtonBase::unlistenForTouches()
{
    unlisten(TouchEvent::touched, method<&ButtonBase::onDisabledTouch>(this));
    unlisten(TouchEvent::touched, method<&ButtonBase::onTouch>(this));
    if (_hitbox)
        _hitbox->unlisten(TouchEvent::touched, method<&ButtonBase::onTouch>(this));
}

void ButtonBase::setHitbox(const Ref<DisplayObject>& hitbox)
{
    if (hitbox == _hitbox)
        return;
    unlistenForTouches();
    // The old hitbox could no longer be reached for unlistening after this exchange, hence the
    // order. It is disposed here, so a caller must not use it again.
    Ref<DisplayObject> old = std::exchange(_hitbox, hitbox);
    if (old)
        old->removeFromParent(Then::dispose);
    if (_hitbox)
        addChild(_hitbox);
    // With a hitbox all other children stop taking touches; without one they all take them again.
    for (int i = 0; i < numChildren(); ++i)
        if (Ref<DisplayObject> child = getChildAt(i); child != _hitbox)
            child->setTouchable(!_hitbox);
    listenForTouches();
}

void ButtonBase::onTouch(Event& event)
{
    _currentTouch = static_cast<TouchEvent&>(event).touch(*this);
    if (_selected)
        return;
    // A reference of its own: a listener called further down may dispose the button, which clears
    // _currentTouch.
    const Ref<Touch> touch = _currentTouch;
    // Has to come before the question whether input is blocked, because a button that is still
    // held would block this one.
    if (_buttonGroup && touch && touch->phase() == TouchPhase::began)
        _buttonGroup->letGoOfOthers(this);
    const bool isBlocked = _buttonGroup && _buttonGroup->isBlockingInput(this);
    if (touch && touch->phase() == TouchPhase::began) {
        if (!isBlocked)
            onPress(*touch, event);
    } else if (touch && touch->phase() == TouchPhase::hover) {
        if (isBlocked)
            return;
        const CorvexProperties& properties = Corvex::properties();
        if (_state != STATE_HOVER && !_isMouseDown && !properties.isMobile && properties.enableHoverStates)
            setHoverState();
        // Asked even where hover pictures are switched off, so the trigger phase "hover" does not
        // depend on them. It triggers with each hover event, not only with the first.
        if (canTrigger(*touch))
            trigger(event);
    } else if (touch && touch->phase() == TouchPhase::moved) {
        if (!isBlocked && _isMouseDown)
            noteMovement(_originalPos, touch->stagePosition());
    } else if (touch && touch->phase() == TouchPhase::ended) {
        // Not held back by a block: a press that has begun needs its release, or the group would
        // keep the button as active.
        onRelease(*touch, event);
    } else if (!touch && _state != STATE_UP) {
        // No touch in the event means that the pointer has left the button.
        setUpState();
    }
}

void ButtonBase::onPress(const Touch& touch, Event& event)
{
    if (_state != STATE_DOWN)
        setDownState();
    if (_buttonGroup)
        _buttonGroup->setActiveButton(this);
    // Clears the movement flag of the last press, which would otherwise make canTrigger() refuse a
    // button that triggers on "began".
    beginPress(touch);
    if (canTrigger(touch)) {
        playPressButtonSound();
        trigger(event);
    }
}

void ButtonBase::beginPress(const Touch& touch)
{
    stage()->listen(buttonPressesCancelled, method<&ButtonBase::letGo>(this));
    _isMouseDown = true;
    _hasMoved = false;
    _originalPos = touch.stagePosition();
}

void ButtonBase::onRelease(const Touch& touch, Event& event)
{
    // Decided before anything changes, since isMouseOverButton() needs _isMouseDown and the bounds
    // of the pressed picture. With the trigger phase "began" canTrigger() is false here, so one
    // press does not trigger twice.
    const bool isTap = _isMouseDown && !touch.isCancelled() && stage() && canTrigger(touch)
        && (ignoreReleasePos || isMouseOverButton(touch));
    if (_state != STATE_UP)
        setUpState();
    _isMouseDown = false;
    if (_buttonGroup)
        _buttonGroup->removeActiveButton();
    // Comes last: the press is over and the group is already counting its frames when listeners
    // run, and these may open a screen or dispose the button.
    if (isTap) {
        playReleaseButtonSound();
        trigger(event);
    }
}

void ButtonBase::onDisabledTouch(Event& event)
{
    const Ref<Touch> touch = static_cast<TouchEvent&>(event).touch(*this);
    if (!touch)
        return;
    if (touch->phase() == TouchPhase::began) {
        _hasMoved = false;
        _originalPos = touch->stagePosition();
    } else if (touch->phase() == TouchPhase::moved) {
        // The place of release is not checked for a disabled button; only the movement counts. The
        // flag is asked for by itself below because canTrigger() ignores it when
        // _useScrollingBehaviour is off.
        noteMovement(_originalPos, touch->stagePosition());
    } else if (touch->phase() == TouchPhase::ended && !touch->isCancelled() && !_selected && !_hasMoved
        && canTrigger(*touch)) {
        AudioManager::instance()->playSound(AudioManager::GROUP_SFX, refusal);
        trigger(event, triggeredDisabled);
    }
}

void ButtonBase::noteMovement(Point from, Point to)
{
    // Measured along each axis, not as a distance: 40 across and 40 down is still a tap, 50 across
    // and 0 down is not. Moving back does not clear the flag; the next press does.
    if (std::abs(to.x - from.x) >= _pixelsBeforeScrolling || std::abs(to.y - from.y) >= _pixelsBeforeScrolling)
        _hasMoved = true;
}

void ButtonBase::trigger(Event& touchEvent, const char* type)
{
    if (stopTouchPropagation)
        touchEvent.stopPropagation();
    dispatch(type);
}

void ButtonBase::forgetPress()
{
    // Only a button that was really pressed may free the group. Otherwise disabling an idle button
    // would end the press of another one and start the block of three frames.
    if (!std::exchange(_isMouseDown, false))
        return;
    if (_buttonGroup)
        _buttonGroup->removeActiveButton();
}

void ButtonBase::letGo()
{
    forgetPress();
    // A selected button keeps its look, and so does one that shows something other than the
    // pressed picture.
    if (_state == STATE_DOWN && !_selected)
        setUpState();
}

bool ButtonBase::canTrigger(const Touch& touch) const
{
    return phaseName(touch.phase()) == _triggerPhase && !(_useScrollingBehaviour && _hasMoved);
}

bool ButtonBase::isMouseOverButton(const Touch& touch) const
{
    // Applies only during a press. A finger that went down at (10, 10) and is now at (19, 22) has
    // gone 15 points and still counts as over the button, even if its edge has shrunk away.
    // Hovering goes by the real bounds.
    if (_isMouseDown && touch.stagePosition().distanceTo(_originalPos) <= wobble)
        return true;
    if (_hitbox)
        return static_cast<bool>(_hitbox->hitTest(touch.position(_hitbox)));
    // Finger and bounds are both in the button's own coordinates, so its scale and place on the
    // stage need no further care. The edges belong to the button.
    const Point place = touch.position(this);
    const Rectangle own = getBounds(this);
    return place.x >= own.x && place.x <= own.right() && place.y >= own.y && place.y <= own.bottom();
}

void ButtonBase::onUpdateBeforeChildren(double millis)
{
    SpriteBase::onUpdateBeforeChildren(millis);
    // Checked with each tick because the button can move away from under a resting pointer without
    // any touch event.
    if (_state == STATE_HOVER && _currentTouch && !isMouseOverButton(*_currentTouch)) {
        setUpState();
        _currentTouch = nullptr;
    }
}

void ButtonBase::simulateTap(const std::string& /*targetId*/)
{
    // Goes past the group, the trigger phase and the enabled flag, and plays no release sound.
    playPressButtonSound();
    dispatch(triggered);
}

void ButtonBase::playPressButtonSound()
{
    if (!_pressSoundFile.empty())
        AudioManager::instance()->playSound(AudioManager::GROUP_SFX, _pressSoundFile);
}

void ButtonBase::playReleaseButtonSound()
{
    if (!_releaseSoundFile.empty())
        AudioManager::instance()->playSound(AudioManager::GROUP_SFX, _releaseSoundFile);
}

// States

void ButtonBase::setEnabled(bool isEnabled)
{
    if (isEnabled == _enabled)
        return;
    // The press ends while the old listeners are still in place; they must be removed before
    // _enabled changes, see listenForTouches().
    forgetPress();
    _hasMoved = true; // A finger that is down now taps nothing any more.
    unlistenForTouches();
    _enabled = isEnabled;
    listenForTouches();
    setUsesHandCursor(isEnabled);
    if (isEnabled)
        setUpState();
    else
        setDisabledState();
}

void ButtonBase::setSelected(bool isSelected)
{
    // Once _selected is set, onTouch() returns before it gets to the release, so the group would
    // never be freed.
    if (isSelected)
        forgetPress();
    _selected = isSelected;
    if (isSelected && _state != STATE_SELECTED)
        setSelectedState();
    else if (!isSelected && _state != STATE_UP)
        setUpState();
}

void ButtonBase::refreshState()
{
    switch (_state) {
    case STATE_UP: return setUpState();
    case STATE_HOVER: return setHoverState();
    case STATE_DOWN: return setDownState();
    case STATE_SELECTED: return setSelectedState();
    case STATE_DISABLED: return setDisabledState();
    }
}

void ButtonBase::setUpState()
{
    // Needed here as well as in setState(), which leaves the grey alone when there is no picture
    // name.
    if (_desaturateOnDisabled)
        setDesaturated(false);
    setState(_upTextureName, _upWidth, _upHeight, STATE_UP);
}

void ButtonBase::setSelectedState()
{
    setState(_selectedTextureName, _selectedWidth, _selectedHeight, STATE_SELECTED);
}

void ButtonBase::setHoverState()
{
    setState(_hoverTextureName, _hoverWidth, _hoverHeight, STATE_HOVER);
}

void ButtonBase::setDownState()
{
    setState(_downTextureName, _downWidth, _downHeight, STATE_DOWN);
}

void ButtonBase::setDisabledState()
{
    // Only lasts without a picture for the disabled state: setState() takes the grey off again
    // when it has a name to show.
    if (_desaturateOnDisabled)
        setDesaturated(true);
    setState(_disabledTextureName, _disabledWidth, _disabledHeight, STATE_DISABLED);
}

void ButtonBase::setState(const std::string& textureName, double width, double height, State state)
{
    if (!textureName.empty()) {
        if (_desaturateOnDisabled)
            setDesaturated(false);
        // Choosing the same picture again changes neither its size nor its place, so a new width
        // for the same name has no effect here.
        if (textureName != _previousTextureName) {
            setImage(textureName);
            if (_image && !std::isnan(width))
                _image->setWidth(width);
            if (_image && !std::isnan(height))
                _image->setHeight(height);
            // Uses the final width and so must follow the sizes above: a flipped picture 120 wide
            // is placed at x 120.
            if (_image && _hFlip)
                _image->setX(_image->width());
            if (_image && _vFlip)
                _image->setY(_image->height());
            // Set to themselves on purpose: a percentage has to be worked out again once the
            // picture's size has changed.
            setPivotXPercent(pivotXPercent());
            setPivotYPercent(pivotYPercent());
            _previousTextureName = textureName;
        }
    }
    // Changes even if no picture did, because the touch code goes by the state and not by what is
    // visible.
    _state = state;
}

void ButtonBase::setAsset(std::string& asset, const std::string& name, State state)
{
    asset = name;
    // The picture of another state is only remembered until that state comes. An empty name for
    // the present state leaves the old picture standing.
    if (_state == state)
        refreshState();
}

void ButtonBase::setUpAsset(const std::string& name)
{
    setAsset(_upTextureName, name, STATE_UP);
}

void ButtonBase::setHoverAsset(const std::string& name)
{
    setAsset(_hoverTextureName, name, STATE_HOVER);
}

void ButtonBase::setDownAsset(const std::string& name)
{
    setAsset(_downTextureName, name, STATE_DOWN);
}

void ButtonBase::setSelectedAsset(const std::string& name)
{
    setAsset(_selectedTextureName, name, STATE_SELECTED);
}

void ButtonBase::setDisabledAsset(const std::string& name)
{
    setAsset(_disabledTextureName, name, STATE_DISABLED);
}

} // namespace corvex
