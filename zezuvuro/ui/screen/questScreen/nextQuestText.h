#pragma once

#include <string>

namespace zezuvuro {

/// When the next quest comes: after a time or at a level. Empty if no more are known.
std::string nextQuestText();

} // namespace zezuvuro
