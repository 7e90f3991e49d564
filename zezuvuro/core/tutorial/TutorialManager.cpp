#include "zezuvuro/core/tutorial/TutorialManager.h"

#include "base/Convert.h"
#include "zezuvuro/event/Events.h"

namespace zezuvuro {

// Flags

Value TutorialManager::getTutorialFlag(std::string_view name) const
{
    const Value* value = _flags.find(name);
    return value ? *value : nullptr;
}

void TutorialManager::setTutorialFlag(std::string_view name, Value value)
{
    _flags.set(name, std::move(value));
    globalEvents()->dispatch(Events::UPDATE_GROW_OP_TILE_NOTIFICATIONS);
}

Value getTutorialFlag(std::string_view name)
{
    return TutorialManager::instance()->getTutorialFlag(name);
}

bool isTutorialFlagSet(std::string_view name)
{
    return truthy(getTutorialFlag(name));
}

// Scope

Ref<Hold> TutorialManager::setObjectInTutorialScope(std::string_view name, const Ref<Object>& object)
{
    const int registration = ++_lastRegistration;
    _scope.set(name, {object, registration});
    return make<Hold>(WeakCallback<>(
        this, [this, name = std::string(name), registration] { removeObjectInTutorialScope(name, registration); }));
}

Ref<Object> TutorialManager::getObjectInTutorialScope(std::string_view name) const
{
    const ScopeEntry* entry = _scope.find(name);
    return entry ? entry->object.lock() : nullptr;
}

void TutorialManager::removeObjectInTutorialScope(std::string_view name, int registration)
{
    if (const ScopeEntry* entry = _scope.find(name); entry && entry->registration == registration)
        _scope.remove(name);
}

Ref<Hold> addToTutorialScope(std::string_view name, const Ref<Object>& object)
{
    return TutorialManager::instance()->setObjectInTutorialScope(name, object);
}

} // namespace zezuvuro
