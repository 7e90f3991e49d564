#pragma once

#include "corvex/core/action/EventActions.h"
#include "corvex/core/IUpdateable.h"
#include "zezuvuro/ui/action/ScriptAction.h"
#include "zezuvuro/ui/action/TapFilterOverlay.h"

namespace zezuvuro {

/// Waits until a finger is lifted from the named object, or from anywhere if there is no name. With `restrict` nothing
/// else can be touched. The name is looked up in every tick, since screens come and go.
class WaitForTapAction : public ScriptAction, public IUpdateable {
public:
    explicit WaitForTapAction(std::string name = "", bool restrict = false, bool doNotBubble = false);

    void pause() override;
    void update(double millis) override;

private:
    void begin() override;
    void resume() override { update(0); }
    void end() override;
    void watch(const Ref<DisplayObject>& target);
    void onTouch(Event& event);

    std::string _name;
    bool _restrict;
    bool _doNotBubble;
    Ref<DisplayObject> _target;
    Ref<TapFilterOverlay> _overlay;
};

/// Waits for a drag from the source that ends in a drop. With `restrict` only the trigger and the source can be
/// touched, and during the drag the target.
class WaitForDragAction : public ScriptAction, public IUpdateable {
public:
    explicit WaitForDragAction(std::string dragTriggerId = "", std::string dragSourceId = "", bool restrict = false,
        std::string dragTargetId = "");

    void update(double millis) override;

private:
    void begin() override;
    void end() override;
    void watch(const Ref<DisplayObject>& source);
    void restrictTo(const std::vector<std::string>& names);
    void onDragStart() { restrictTo({_triggerId, _sourceId, _targetId}); }
    void onDragComplete(Event& event);

    std::string _triggerId;
    std::string _sourceId;
    bool _restrict;
    std::string _targetId;
    Ref<DisplayObject> _source;
    Ref<TapFilterOverlay> _overlay;
};

/// Waits until a screen of a class is shown, which it may be already, or with `added` false until one is taken away.
class WaitForScreenAction : public ScriptAction {
public:
    explicit WaitForScreenAction(
        std::string screenClassName = "", bool added = true, bool checkRevealed = false, bool visitingAccepted = true);

private:
    void begin() override;
    bool isFarmAccepted() const;
    void checkCurrentScreens();
    void onScreenEvent(Event& event);
    void end() override { _listener->dispose(); }

    std::string _screenClassName;
    bool _added;
    bool _checkRevealed;
    bool _visitingAccepted;
    Ref<Object> _listener = make<Object>();
};

/// Waits until the player is on their own farm and at the end of their round through the greenhouse, no reward is
/// flying to the HUD, neither a new level nor news wait for their turn, and no other lesson shows a hint. While rewards
/// fly, which would cross the next speech, all touches are blocked for at most six seconds.
class WaitForQuietAction : public ScriptAction, public IUpdateable {
public:
    void update(double millis) override;

private:
    void begin() override;
    void end() override;

    Ref<TapFilterOverlay> _overlay;
    double _secondsLeft = 6; // For the rewards.
};

/// Waits until the terms of service are accepted and their dialog has gone.
class WaitForPrivacyPolicyAction : public ScriptAction {
private:
    void begin() override;
    void end() override;
};

} // namespace zezuvuro
