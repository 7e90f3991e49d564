#pragma once

#include "base/Object.h"

#include <string>

namespace zezuvuro {

using namespace base;

/// Which product of which production building: the data of "CONTRAPTION_STARTED" and "CONTRAPTION_COLLECTED".
struct ContraptionEventData : Object {
    ContraptionEventData(std::string contraption, int slot) : contraptionId(std::move(contraption)), slotId(slot) {}

    std::string contraptionId; ///< The definition's key.
    int slotId;
};

} // namespace zezuvuro
