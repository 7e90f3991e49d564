#pragma once

#include "base/Error.h"

namespace backend {

/// The game cannot go on as it is. Its player reads the text with this id, and then it starts again.
struct FatalRefusal : base::Error {
    explicit FatalRefusal(std::string_view textId) : Error(textId) {}
};

} // namespace backend
