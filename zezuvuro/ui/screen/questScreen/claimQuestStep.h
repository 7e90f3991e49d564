#pragma once

#include "zezuvuro/data/serialization/quests/QuestChainInfo.h"

namespace zezuvuro {

/// The award that the claim of the live step pays. Null if it has none, or if it has been paid before.
Ref<AwardData> awardToClaim(const QuestInfo& quest);

/// Presents the award of a step that is ready to claim, and finishes the step when the player takes it. A step without
/// an award is finished at once.
void claimQuestStep(const Ref<QuestInfo>& quest);

/// The same for the last reward of a chain whose time is up. Does nothing if none waits, so it pays once.
void claimRewardExpired(const Ref<QuestChainInfo>& chain);

} // namespace zezuvuro
