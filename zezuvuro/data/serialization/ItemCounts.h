#pragma once

#include "base/OrderedMap.h"
#include "base/Value.h"
#include "corvex/data/encryption/SecureNumber.h"

namespace zezuvuro {

using namespace base;
using namespace corvex;

/// Counts of items by their ids, masked in memory. An item keeps its entry when its count falls to 0.
class ItemCounts {
public:
    bool has(std::string_view id) const { return _counts.find(id); }
    /// 0 without an entry.
    int count(std::string_view id) const;
    int total() const;

    void set(std::string_view id, int count) { _counts.set(id, SecureNumber(count)); }
    void add(std::string_view id, int amount) { set(id, count(id) + amount); }
    /// Leaves 0 if there are fewer.
    void remove(std::string_view id, int amount);
    void clear() { _counts = {}; }

    /// In the order in which they were added.
    std::vector<std::string> ids() const;

    /// A list of {"id", "quantity"}.
    enum class Empty { isSaved, isLeftOut };
    Value serialize(Empty empty) const;
    void deserialize(const Value& saved);

private:
    OrderedMap<SecureNumber> _counts;
};

} // namespace zezuvuro
