#pragma once

#include "corvex/ui/SpriteBase.h"
#include "stage/Touch.h"

namespace corvex {

class ButtonGroup;

/// Everything that can be tapped: one picture for each state, and one event, "triggered", when the player means it.
///
/// A tap begins on the button and ends over it. A finger that moves 50 points away on the way scrolls something and
/// taps nothing. Subclasses change the look in the five functions from setUpState() on.
class ButtonBase : public SpriteBase {
public:
    // Announced on the button, without data.
    static constexpr const char* triggered = "triggered";
    static constexpr const char* triggeredDisabled = "triggeredDisabled"; ///< A tap while it is disabled.

    enum State { STATE_UP, STATE_HOVER, STATE_DOWN, STATE_SELECTED, STATE_DISABLED };

    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    /// When it triggers: "ended", "began" or "hover". Any other text changes nothing.
    const std::string& triggerPhase() const { return _triggerPhase; }
    virtual void setTriggerPhase(const std::string& phase);
    bool enabled() const { return _enabled; }
    virtual void setEnabled(bool isEnabled);
    /// A selected button takes no taps.
    bool selected() const { return _selected; }
    virtual void setSelected(bool isSelected);
    /// A finger is down on it that may still become a tap.
    bool isMouseDown() const { return _isMouseDown; }
    bool isDown() const { return _state == STATE_DOWN; }

    // Names of pictures. A state without one keeps showing the last.
    virtual void setUpAsset(const std::string& name);
    virtual void setHoverAsset(const std::string& name);
    virtual void setDownAsset(const std::string& name);
    virtual void setSelectedAsset(const std::string& name);
    virtual void setDisabledAsset(const std::string& name);

    const Ref<ButtonGroup>& buttonGroup() const { return _buttonGroup; }
    /// For the group: addButton() calls it.
    virtual void setButtonGroup(const Ref<ButtonGroup>& group) { _buttonGroup = group; }

    /// What takes the touches in place of the whole button: lies on top of it and is its child. A layout brings it as
    /// the item "hitbox". None gives them back to the button.
    const Ref<DisplayObject>& hitbox() const { return _hitbox; }
    virtual void setHitbox(const Ref<DisplayObject>& hitbox);

    /// Shows the present state again.
    virtual void refreshState();
    virtual void setUpState();
    virtual void setSelectedState();
    virtual void setHoverState();
    virtual void setDownState();
    virtual void setDisabledState();

    /// As if the player had tapped it, whatever its state. `targetId` is for screens that pass the tap on to an item.
    virtual void simulateTap(const std::string& targetId = "");
    /// Ends a press without a tap.
    virtual void letGo();

    void onUpdateBeforeChildren(double millis) override;

    /// Triggers also when the finger has left the button.
    bool ignoreReleasePos = false;
    /// The touch that triggered it is not dispatched to what lies behind the button.
    bool stopTouchPropagation = false;

protected:
    void onDispose() override;

    virtual void onTouch(Event& event);
    virtual void onDisabledTouch(Event& event);
    virtual bool canTrigger(const Touch& touch) const;
    /// Whether the finger is over the button, or still where it went down: buttons shrink when they are pressed.
    virtual bool isMouseOverButton(const Touch& touch) const;
    virtual void playPressButtonSound();
    virtual void playReleaseButtonSound();
    /// Shows a picture, or keeps the last for an empty name. A size that is not a number is the picture's own.
    virtual void setState(const std::string& textureName, double width, double height, State state);
    void beginPress(const Touch& touch);
    /// Ends a press without a tap. The look stays.
    void forgetPress();
    void noteMovement(Point from, Point to);
    /// Announces the tap; may keep the touch from those behind.
    void trigger(Event& touchEvent, const char* type = triggered);

    State _state = STATE_UP;
    bool _enabled = true;
    bool _selected = false;
    bool _isMouseDown = false;
    bool _hasMoved = false; ///< Too far for a tap.
    bool _useScrollingBehaviour = true;
    bool _desaturateOnDisabled = false; ///< Grey where there is no picture for the disabled state.
    std::string _triggerPhase;
    Ref<Touch> _currentTouch;
    Ref<DisplayObject> _hitbox;
    Ref<ButtonGroup> _buttonGroup;
    std::string _previousTextureName; ///< The one that shows now.
    std::string _upTextureName;
    std::string _hoverTextureName;
    std::string _downTextureName;
    std::string _selectedTextureName;
    std::string _disabledTextureName;
    std::string _pressSoundFile;
    std::string _releaseSoundFile;
    Point _originalPos; ///< On the stage, where the press began.
    double _pixelsBeforeScrolling = 50;
    double _upWidth = notANumber, _upHeight = notANumber;
    double _hoverWidth = notANumber, _hoverHeight = notANumber;
    double _downWidth = notANumber, _downHeight = notANumber;
    double _selectedWidth = notANumber, _selectedHeight = notANumber;
    double _disabledWidth = notANumber, _disabledHeight = notANumber;

private:
    void onPress(const Touch& touch, Event& event);
    void onRelease(const Touch& touch, Event& event);
    void listenForTouches();
    void unlistenForTouches();
    void setAsset(std::string& asset, const std::string& name, State state);
};

} // namespace corvex
