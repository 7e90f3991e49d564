#include "corvex/core/LayoutManager.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/ScreenLayers.h"
#include "zezuvuro/core/IDispensaryScreen.h"
#include "zezuvuro/core/ZeScreenManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"

namespace zezuvuro {

namespace {

void openDispensary(bool isFromList)
{
    const auto onAvailable = [isFromList](const Ref<ScreenBase>& screen) {
        ScreenManager::instance()->disableTouchLock();
        dynamic_cast<IDispensaryScreen&>(*screen).setup(isFromList);
    };
    const Ref<ScreenBase> screen = LayoutManager::instance()->createScreen(ZeScreenManager::DISPENSARY_SCREEN);
    const Ref<ScreenManager> screens = ScreenManager::instance();
    screens->enableTouchLock(); // While its layout is being loaded.
    screens->pushScreen(SCREEN_LAYER_SCREENS, screen,
        {.onAvailable = unowned(onAvailable), .onUnavailable = method<&ScreenManager::disableTouchLock>(screens)});
}

} // namespace

void CoreEngine::visitFriend(const Ref<PlayerInfo>& visited, const Ref<ScreenBase>& fromScreen, Arrival arrival,
    Callback<> onTargetScreenAvailable)
{
    if (visited != visitingFriendInfo())
        endVisit();
    setVisitingFriendInfo(visited);
    instance()->rebuildFarm = true;

    const bool isFromList = ZeScreenManager::isScreen(fromScreen, ZeScreenManager::DERUVA_DAZE_SCREEN);
    onTargetScreenAvailable.callOnce();
    if (isFromList || ZeScreenManager::isScreen(fromScreen, ZeScreenManager::DISPENSARY_SCREEN))
        openDispensary(isFromList);
    else if (arrival == Arrival::growOp)
        ZeScreenManager::instance()->openGrowOpScreen();
    else
        ZeScreenManager::instance()->openHomeScreen();
}

void CoreEngine::returnHome()
{
    endVisit();
    ZeScreenManager::instance()->openHomeScreen();
}

void CoreEngine::endVisit()
{
    instance()->rebuildFarm = true;
    if (const Ref<PlayerInfo> visited = std::exchange(instance()->_visitingFriendInfo, nullptr))
        visited->dispose();
}

} // namespace zezuvuro
