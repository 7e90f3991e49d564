#pragma once

#include "base/Events.h"

namespace zezuvuro {

using namespace base;

/// Saved state whose own classes are still to be written: kept as it was loaded, and saved back unchanged.
class KeptState : public EventDispatcher {
public:
    Value serialize() const { return _saved.copy(); }
    void deserialize(const Value& saved) { _saved = saved.copy(); }

protected:
    Value _saved = nullptr;
};

} // namespace zezuvuro
