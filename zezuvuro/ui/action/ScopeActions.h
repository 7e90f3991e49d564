#pragma once

#include "zezuvuro/ui/action/ScriptAction.h"

namespace zezuvuro {

/// Shows or hides one named object, or a list of them.
class VisibilityAction : public InstantAction {
public:
    explicit VisibilityAction(const Value& objectKeyOrArray = nullptr, bool visibility = false);

private:
    void perform() override;

    std::vector<std::string> _objectKeys;
    bool _visibility;
};

/// Sets, or with `relative` adds to, those of "x", "y", "scaleX", "scaleY" and "rotation" (radians) that a record has.
class TransformAction : public InstantAction {
public:
    explicit TransformAction(std::string targetName = "", const Value& transformation = nullptr, bool relative = false);

private:
    void perform() override;

    std::string _targetName;
    Value _transformation;
    bool _relative;
};

/// Sets a member that the object's class has registered.
class SetPropertyAction : public InstantAction {
public:
    explicit SetPropertyAction(std::string target = "", std::string property = "", const Value& value = nullptr);

private:
    void perform() override;

    std::string _target;
    std::string _property;
    Value _value;
};

/// Disposes objects and removes them from the scope; missing keys are ignored. Without `dispose`, objects that screens
/// have named are only taken off the screen, and objects that steps have made are left alone.
class RemoveObjectAction : public InstantAction {
public:
    explicit RemoveObjectAction(const Value& objectKeys = nullptr, bool dispose = true);

private:
    void perform() override;

    std::vector<std::string> _objectKeys;
    bool _dispose;
};

/// Plays a registered sound or a sound file after some seconds, and does not wait for that.
class PlaySoundAction : public InstantAction {
public:
    explicit PlaySoundAction(std::string groupName = "", std::string soundReference = "", double delay = 0);

private:
    void perform() override;

    std::string _groupName;
    std::string _soundReference;
    double _delay;
};

} // namespace zezuvuro
