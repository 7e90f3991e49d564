#include "zezuvuro/ui/screen/homeScreen/HomeScreen.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "stage/Touch.h"
#include "stage/Tween.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/Events.h"
#include "zezuvuro/core/ZeZuvuroSounds.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"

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
    _grid = requireLayoutItem<HomeScreenIsometricGrid>("scroller.content.grid");
    globalEvents()->listen(Events::ADD_TILES_COMPLETE, method<&HomeScreen::onMapComplete>(this));
    _scroller->listen(TouchEvent::touched, method<&HomeScreen::onTouch>(this));
    _scroller->centerOn(_initialScroll);
    ZeZuvuroSounds::playAmbience();
    _shownFarm = Ref<Object>(CoreEngine::currentFarmPlayerInfo());
    _grid->build();
}

void HomeScreen::rebuild()
{
    const Ref<Object> farm = CoreEngine::currentFarmPlayerInfo();
    if (_shownFarm.lock() == farm) {
        globalEvents()->dispatch(Events::HOME_SCREEN_READY, this);
        return;
    }
    _shownFarm = farm;
    _grid->build();
}

void HomeScreen::onMapComplete()
{
    if (_life)
        _life->removeFromParent(Then::dispose);
    _life = make<FarmLife>(*_grid, _scroller->scrollArea());
    _scroller->content()->addChild(_life);
    globalEvents()->dispatch(Events::HOME_SCREEN_READY, this);
}

void HomeScreen::onTouch(Event& event)
{
    const Ref<Touch> touch = static_cast<TouchEvent&>(event).touch(*_scroller, TouchPhase::ended);
    if (!touch || touch->isCancelled() || _scroller->isDragged())
        return;
    for (Ref<DisplayObject> object = touch->target(); object; object = object->parent())
        if (const auto tile = as<IsometricTile>(object))
            return bounce(*tile);
}

void HomeScreen::bounce(const IsometricTile& tile)
{
    const Ref<SpriteBase> picture = tile.findLayoutItem<SpriteBase>("picture");
    if (!picture || (_bounce && !_bounce->isComplete()))
        return;
    AudioManager::instance()->playSound(AudioManager::GROUP_SFX, ZeZuvuroSounds::buttonClick);
    const double y = picture->y();
    picture->setY(y - 12);
    _bounce = make<Tween>(picture, 0.45, "easeOutBounce");
    _bounce->moveTo(picture->x(), y);
    addAnimatable(_bounce);
}

} // namespace zezuvuro
