#pragma once

#include "corvex/core/Runtime.h"

#include <set>
#include <string>

namespace zezuvuro {

using namespace corvex;

/// Remembers by name what should happen once, such as a greeting at the first visit of a building.
class OneTimeTriggerManager : public Object {
public:
    static constexpr Life life = Life::process;
    static Ref<OneTimeTriggerManager> instance() { return Runtime::current().service<OneTimeTriggerManager>(); }

    static constexpr std::string_view INITIAL_WORKERS_POPUP = "INITIAL_WORKERS_POPUP";
    /// Preceded by a building's key and "_".
    static constexpr std::string_view FIRST_VISIT_POPUP = "FIRST_VISIT_POPUP";

    void setTrigger(std::string_view name) { _names.emplace(name); }
    bool getTrigger(std::string_view name) const { return _names.contains(name); }
    void removeTrigger(std::string_view name);
    void reset() { _names.clear(); }

    /// A list of the names.
    Value serialize() const;
    /// Keeps the triggers that are set already.
    void deserialize(const Value& saved);

private:
    std::set<std::string, std::less<>> _names;
};

} // namespace zezuvuro
