#pragma once

#include <string_view>

namespace zezuvuro {

/// Dispatches INPUT_RESOURCE. `source` says what was fed: "inputContraption", "inputGizmo" or "inputWorker".
void announceInput(std::string_view source, std::string_view targetId, std::string_view item, double quantity);

} // namespace zezuvuro
