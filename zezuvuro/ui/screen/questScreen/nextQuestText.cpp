/*
 * Words the hint about the next quest. A chain with a known start wins, and the player's level is
 * looked at only without one.
 */
#include "zezuvuro/ui/screen/questScreen/nextQuestText.h"

#include "base/Convert.h"
#include "corvex/utils/Localization.h"
#include "corvex/utils/TimeUtils.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/quests/LimitedTimeQuestManager.h"
#include "zezuvuro/core/quests/QuestManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"

namespace zezuvuro {

std::string nextQuestText()
{
    if (const double start = LimitedTimeQuestManager::instance()->getNextQuestChainStart(); start > 0) {
        // The start is in seconds and the clock in milliseconds: 1000 - 940000 / 1000 leaves 60
        // seconds.
        const int seconds = toInt32(start - CoreEngine::currentTime().millis / 1000);
        return Localization::parse("NEW_QUEST_SOON", {{"time", TimeUtils::durationText(seconds)}});
    }
    const int level = QuestManager::instance()->getNextQuestAvalibleLevel(CoreEngine::playerInfo()->level());
    return level > 0 ? Localization::parse("NEXT_QUEST_AT_LEVEL", {{"level", level}}) : "";
}

} // namespace zezuvuro
