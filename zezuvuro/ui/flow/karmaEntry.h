#pragma once

#include "base/Callback.h"

#include <string>

// The ways into the karma contests that the trailer and the HUD's button share. `source` names the way for analytics.

namespace zezuvuro {

/// For a player without a profile name: says why one is needed, and leads to its entry. With the name and the contest
/// there, `tap` runs again.
void askForKarmaName(const std::string& source, base::WeakCallback<> tap);
/// Opens the karma screen for the farm on screen. The first time, the sequence "karmaIntro" leads there.
void enterKarma(const std::string& source);

} // namespace zezuvuro
