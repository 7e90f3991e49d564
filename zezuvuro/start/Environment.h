#pragma once

#include <span>
#include <string_view>

namespace zezuvuro {

/// For whom a build is. Earlier ones log more.
struct Environment {
    std::string_view name;
    bool debugMode;             ///< Asks whose farm to load, and writes a log.
    bool extendedErrorsEnabled; ///< Shows failures with all that is known of them.

    static std::span<const Environment> all();
    /// Throws when there is none of that name.
    static const Environment& find(std::string_view name);

    /// Fills the properties of the framework and of the platform, and puts the game's own classes in their places. The
    /// way into the backend has to be there already: a game without it cannot start.
    void apply(std::string_view clientVersion) const;
};

} // namespace zezuvuro
