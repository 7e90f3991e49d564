#pragma once

#include "base/Object.h"
#include "zezuvuro/data/serialization/player/Reason.h"

namespace zezuvuro {

struct AwardData;

/// Grants the own player what a slacker or gizmo has made, and reports it to analytics. What the stash or storage has
/// no room for goes to the gift box. A mystery box is only reported: the caller opens it.
void grantProduct(const base::Ref<AwardData>& product, const Reason& reason, std::string_view producerType);

} // namespace zezuvuro
