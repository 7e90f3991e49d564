#pragma once

#include "base/Value.h"

#include <string>
#include <vector>

namespace zezuvuro {

using namespace base;

/// How often each quest or achievement has been completed, by key.
class CompletionCounts {
public:
    bool has(std::string_view key) const;
    void add(std::string_view key);
    std::vector<std::string> keys() const;

    Value serialize() const { return _counts.copy(); }
    /// Also reads a list, whose indices are the keys.
    void deserialize(const Value& saved);

private:
    Value _counts = Value::record();
};

} // namespace zezuvuro
