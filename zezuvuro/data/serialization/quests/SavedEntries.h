#pragma once

#include "base/Value.h"

#include <functional>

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

/// Saved entries that could not be restored. They are written back unchanged, so that one broken record costs nothing
/// else, and is there again when its definition has been mended.
class UnreadEntries {
public:
    /// Calls `restore` for each entry of the saved map. If it throws, the failure is logged and the entry is kept.
    void restoreEach(const Value& saved, const std::function<void(std::string_view key, const Value& entry)>& restore);
    /// Keeps all entries of the saved map.
    void keepAll(const Value& saved);

    bool has(std::string_view key) const { return _entries.has(key); }
    void remove(std::string_view key) { _entries.remove(key); }
    /// A new record with the kept entries, to which the owner adds its live ones.
    Value serialize() const { return _entries.copy(); }

private:
    Value _entries = Value::record();
};

} // namespace zezuvuro
