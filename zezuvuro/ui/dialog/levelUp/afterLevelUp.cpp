#include "zezuvuro/ui/dialog/levelUp/afterLevelUp.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaEvents.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/messages/RatingsManager.h"
#include "zezuvuro/core/tutorial/TutorialManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/TweakableData.h"

namespace zezuvuro {

void askForRatingAfterLevelUp()
{
    if (!TutorialManager::instance()->hasActiveTutorials())
        RatingsManager::instance()->checkForRatingsPrompt();
}

void makeOfferAfterUnlocks()
{
    constexpr int starterPackLevel = 4;
    if (CoreEngine::playerInfo()->level() != starterPackLevel || TweakableData::getStarterPackLevelUpEnabled() != 1)
        return askForRatingAfterLevelUp();
    sendAnalytic(make<QuentaActionEvent>("starterpackPopup", "level up"));
    CoreEngine::showStarterPack(true);
}

} // namespace zezuvuro
