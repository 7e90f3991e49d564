#pragma once

#include "zezuvuro/data/static/InputResourceData.h"

#include <vector>

namespace zezuvuro {

/// Dispatches RESUPPLY for a building, slacker or gizmo, and adds what the resupply is worth to the potbuck pipe, where
/// there is one. `kind` is one of the player's POTBUCK_PIPE_ACTION_ constants.
void reportResupply(
    std::string_view kind, std::string_view targetId, const std::vector<InputResourceData>& materials, int pipeAmount);

} // namespace zezuvuro
