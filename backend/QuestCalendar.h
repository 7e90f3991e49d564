#pragma once

#include "base/Value.h"

namespace backend {

/// The settings' "limitedTimeQuestChains": the round of this period, the next one, and every earlier one that is among
/// the player's `savedChains`, since a reward may still wait in it.
///
/// `calendar` is content/questChains.json. Its "chains" take turns: round n starts n periods after "firstStart". Each
/// round has a key of its own, such as "tea_12", so that the progress of an earlier round is never restored into it.
/// What the player has is served by that name, whatever the calendar lists for its round by now.
base::Value datedQuestChains(const base::Value& calendar, double nowMillis, const base::Value& savedChains);

} // namespace backend
