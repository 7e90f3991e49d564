#pragma once

#include "zezuvuro/core/save/KeptState.h"

namespace zezuvuro {

/// The player's job board.
class JobList : public KeptState {};

} // namespace zezuvuro
