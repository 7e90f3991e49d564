#include "zezuvuro/core/messages/OneTimeTriggerManager.h"

#include "base/Convert.h"

namespace zezuvuro {

void OneTimeTriggerManager::removeTrigger(std::string_view name)
{
    if (auto found = _names.find(name); found != _names.end())
        _names.erase(found);
}

Value OneTimeTriggerManager::serialize() const
{
    Value names = Value::list();
    for (const std::string& name : _names)
        names.push(name);
    return names;
}

void OneTimeTriggerManager::deserialize(const Value& saved)
{
    for (const Value& name : saved.items())
        setTrigger(toText(name));
}

} // namespace zezuvuro
