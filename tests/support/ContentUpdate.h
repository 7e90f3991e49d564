#pragma once

#include "tests/support/ServedContent.h"

#include <string>
#include <vector>

namespace zezuvuro {

/// Calls change(record, key) for every member below the value.
void forEachMember(const Value& value, const std::function<void(Value record, std::string_view key)>& change);

/// A change of the content that players meet at their next start: one that happens every month, or a slip of an author.
struct ContentUpdate {
    std::string name;
    std::function<void(const ServedContent::Files& files)> apply;
    /// Without its product, a building gives back what was put in: that is told by WithdrawnContent.
    bool hasIdleBuildings = false;

    friend void PrintTo(const ContentUpdate& update, std::ostream* out) { *out << update.name; }

    /// Other prices and levels, longer calendars, a broken record of each kind.
    static std::vector<ContentUpdate> frequent();
    /// Each kind of definition in turn, one half of it after the other.
    static std::vector<ContentUpdate> withdrawals();
    /// Chests, contests and quest chains: withdrawn, or with slips in them.
    static std::vector<ContentUpdate> calendars();
    /// One value in every fifth record is wrong, misspelt or missing. `seed` decides which.
    static ContentUpdate slips(unsigned seed);
};

} // namespace zezuvuro
