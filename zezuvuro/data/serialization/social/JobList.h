#pragma once

#include "zezuvuro/core/KeptState.h"

namespace zezuvuro {

/// The player's job board.
class JobList : public KeptState {};

} // namespace zezuvuro
