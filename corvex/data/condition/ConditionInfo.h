#pragma once

#include "base/Value.h"

namespace corvex {

using namespace base;

/// The saved progress of a condition.
class ConditionInfo : public Object {
public:
    virtual Value serialize() const { return nullptr; }
    virtual void deserialize(const Value&) {}
};

} // namespace corvex
