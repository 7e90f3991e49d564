#pragma once

#include "base/Value.h"

namespace backend {

/// The "promoData" of a reply: for each entry of the calendar its running round, if there is one, and its next.
base::Value datedPromotions(const base::Value& calendar, double nowMillis);

} // namespace backend
