#pragma once

#include <string>

// The ways into the karma contests that the trailer and the HUD's button share. `source` names the way for analytics.

namespace zezuvuro {

/// For a player without a profile name: says why one is needed, and leads to its entry.
void askForKarmaName(const std::string& source);
/// Opens the karma screen for the farm on screen. The first time, the sequence "karmaIntro" leads there.
void enterKarma(const std::string& source);

} // namespace zezuvuro
