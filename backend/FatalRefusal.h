#pragma once

#include "base/Error.h"

namespace backend {

/// The game cannot go on as it is. Its player reads the text with this id, or in a game that lacks it the English one,
/// and then it starts again.
struct FatalRefusal : base::Error {
    FatalRefusal(const char* id, const char* english) : Error(english), textId(id) {}
    const char* textId;
};

} // namespace backend
