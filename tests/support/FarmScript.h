#pragma once

#include "tests/support/SmallWorld.h"

namespace zezuvuro {

/// Plays a farm by a script, one operation a line:
///
///     level 12
///     give storage wood 20
///     plant giggle_mint 0
///     wait 2h
///     harvest 0
///
/// help() lists them all. Screens get their farms from such scripts, since a saved record grows old.
class FarmScript {
public:
    /// An Error names the line. What stands before it has happened.
    static void run(SmallWorld& world, std::string_view script);
    /// Seconds that it waits in all.
    static double duration(std::string_view script);
    static std::string help();
};

} // namespace zezuvuro
