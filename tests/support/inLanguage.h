#pragma once

#include "tests/support/ScreenWorld.h"

namespace zezuvuro {

/// For a desktop in this language, such as "de". The game takes it over at its first start.
ScreenWorld::Options inLanguage(const std::string& language, ScreenWorld::Options options = {});

} // namespace zezuvuro
