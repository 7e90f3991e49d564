#include "zezuvuro/ui/action/ScopeActions.h"

#include "corvex/core/AudioManager.h"
#include "corvex/core/GameLoop.h"
#include "corvex/core/ObjectConstructor.h"
#include "stage/DelayedCall.h"

namespace zezuvuro {

VisibilityAction::VisibilityAction(const Value& objectKeyOrArray, bool visibility)
    : _objectKeys(namesIn(objectKeyOrArray)), _visibility(visibility)
{
    saves("objectKey", _objectKeys);
    saves("visibility", _visibility);
}

void VisibilityAction::perform()
{
    for (const std::string& key : _objectKeys)
        require(key)->setVisible(_visibility);
}

TransformAction::TransformAction(std::string targetName, const Value& transformation, bool relative)
    : _targetName(std::move(targetName)), _transformation(transformation), _relative(relative)
{
    saves("targetName", _targetName);
    saves("transformation", _transformation);
    saves("relative", _relative);
}

void TransformAction::perform()
{
    const Ref<ObjectConstructor> classes = ObjectConstructor::instance();
    const Ref<DisplayObject> target = require(_targetName);
    const ClassInfo& type = classes->of<DisplayObject>();
    for (const char* key : {"x", "y", "scaleX", "scaleY", "rotation"}) {
        if (!_transformation.isRecord() || !_transformation.has(key))
            continue;
        const ClassInfo::Member& member = *type.member(key);
        member.set(*target, toNumber(_transformation[key]) + (_relative ? toNumber(member.get(*target)) : 0));
    }
}

SetPropertyAction::SetPropertyAction(std::string target, std::string property, const Value& value)
    : _target(std::move(target)), _property(std::move(property)), _value(value)
{
    saves("target", _target);
    saves("property", _property);
    saves("value", _value);
}

void SetPropertyAction::perform()
{
    ObjectConstructor::instance()->set(*require<Object>(_target), _property, _value);
}

RemoveObjectAction::RemoveObjectAction(const Value& objectKeys, bool dispose)
    : _objectKeys(namesIn(objectKeys)), _dispose(dispose)
{
    saves("objectKeys", _objectKeys);
    saves("dispose", _dispose);
}

void RemoveObjectAction::perform()
{
    const Ref<ActionQueue> queue = actionQueue();
    for (const std::string& key : _objectKeys) {
        if (const Ref<Object> object = find<Object>(key); object && !queue->isObjectInScopeOwned(key)) {
            if (const auto shown = as<DisplayObject>(object))
                shown->removeFromParent();
            if (_dispose)
                object->dispose();
        }
        if (_dispose)
            queue->removeObjectInScope(key);
    }
}

PlaySoundAction::PlaySoundAction(std::string groupName, std::string soundReference, double delay)
    : _groupName(std::move(groupName)), _soundReference(std::move(soundReference)), _delay(delay)
{
}

void PlaySoundAction::perform()
{
    if (_soundReference.empty()) // Restored: the sound is not saved.
        return;
    const auto play = [group = _groupName, sound = _soundReference] {
        const bool isFile = sound.find('/') != sound.npos;
        AudioManager::instance()->playSound(group, isFile ? SoundReference(SoundClass{sound}) : SoundReference(sound));
    };
    GameLoop::instance()->addAnimatable(make<DelayedCall>(Callback<>(this, play), _delay));
}

} // namespace zezuvuro
