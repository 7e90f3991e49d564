#pragma once

#include "base/Value.h"

#include <functional>

namespace zezuvuro {

using namespace base;

/// What the content lacks, cannot read or has changed is kept as it was saved, and comes back with its definition. So
/// one broken record costs nothing else, and no update takes anything from a player.
///
/// These are the entries of a saved map that could not be restored.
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

/// The same for the records of a saved list. The kept ones come behind the others.
class UnreadRecords {
public:
    void restoreEach(const Value& saved, const std::function<void(const Value& record)>& restore);
    void keep(const Value& record) { _records.push_back(record); }
    void addTo(const Value& savedList) const;
    void clear() { _records.clear(); }

private:
    std::vector<Value> _records;
};

} // namespace zezuvuro
