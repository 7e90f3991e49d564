#include "zezuvuro/ui/screen/homeScreen/HomeScreen.h"

#include "corvex/core/ScreenManager.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/ZeZuvuroSounds.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/hud/Hud.h"

namespace zezuvuro {

void HomeScreen::setupFromLayout(const Value& itemDescriptor)
{
    _initialScroll = LayoutUtil::getPointValue(itemDescriptor, "initialScroll");
    GameScreen::setupFromLayout(itemDescriptor);
}

void HomeScreen::init()
{
    GameScreen::init();
    _scroller = requireLayoutItem<HomeScreenScrollingContainer>("scroller");
    _grid = requireLayoutItem<HomeScreenIsometricGrid>("scroller.grid");
    globalEvents()->listen(Events::ADD_TILES_COMPLETE, method<&HomeScreen::onMapComplete>(this));
    _scroller->scrollTo(_initialScroll.x, _initialScroll.y + ScreenManager::instance()->bounds().height, false);
    ZeZuvuroSounds::playAmbience();
    CoreEngine::instance()->rebuildFarm = false;
    _grid->build();
    Hud::show();
}

void HomeScreen::rebuild()
{
    if (std::exchange(CoreEngine::instance()->rebuildFarm, false))
        _grid->build();
    else
        announceReady();
}

void HomeScreen::announceReady()
{
    globalEvents()->dispatch(Events::HOME_SCREEN_READY, this);
    Hud::finishScreenTransition();
}

void HomeScreen::onMapComplete()
{
    if (_life)
        _life->removeFromParent(Then::dispose);
    _life = make<FarmLife>(*_grid);
    _scroller->addChild(_life);
    announceReady();
}

} // namespace zezuvuro
