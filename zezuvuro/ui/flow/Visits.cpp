#include "zezuvuro/ui/flow/Visits.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/ui/flow/IDispensaryScreen.h"
#include "zezuvuro/ui/flow/openScreen.h"
#include "zezuvuro/ui/flow/ZeScreenManager.h"

namespace zezuvuro {

void visitFriend(const Ref<PlayerInfo>& visited, VisitOptions options)
{
    CoreEngine::beginVisit(visited);
    const bool isFromList = ZeScreenManager::isScreen(options.fromScreen, ZeScreenManager::DERUVA_DAZE_SCREEN);
    options.onTargetScreenAvailable.callOnce();
    if (isFromList || ZeScreenManager::isScreen(options.fromScreen, ZeScreenManager::DISPENSARY_SCREEN))
        openScreen<IDispensaryScreen>(ZeScreenManager::DISPENSARY_SCREEN, SCREEN_LAYER_SCREENS,
            [isFromList](IDispensaryScreen& screen) { screen.setup(isFromList); });
    else if (options.arrival == VisitOptions::growOp)
        ZeScreenManager::instance()->openGrowOpScreen();
    else
        ZeScreenManager::instance()->openHomeScreen();
}

void returnHome()
{
    CoreEngine::endVisit();
    ZeScreenManager::instance()->openHomeScreen();
}

} // namespace zezuvuro
