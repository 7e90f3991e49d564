#include "zezuvuro/ui/screen/homeScreen/isometric/ZeIsometricTile.h"

#include "corvex/core/LayoutManager.h"
#include "corvex/core/ScreenManager.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/ButtonGroup.h"
#include "corvex/ui/widget/ShapeSprite.h"
#include "stage/Stage.h"
#include "stage/Tween.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/tutorial/TutorialFlags.h"
#include "zezuvuro/core/ZeZuvuroSounds.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"
#include "zezuvuro/ui/hud/Hud.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/GridOutline.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/HomeScreenIsometricGrid.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/RaisedItem.h"
#include "zezuvuro/ui/widget/MoveArrow.h"
#include "zezuvuro/ui/widget/SpeechBubble.h"
#include "zezuvuro/ui/widget/timers/ProgressTimer.h"

namespace zezuvuro {

namespace {

constexpr double hopHeight = 12;
constexpr double hopSeconds = 0.45;
/// What the HUD covers of the map's upper edge, and a bubble's tail. It is most on other players' farms.
constexpr double hudHeight = 190;

} // namespace

ZeIsometricTile::ZeIsometricTile()
{
    _doCull = false; // The grid does it, without the tick's delay.
}

ZeIsometricTile::~ZeIsometricTile() = default;

void ZeIsometricTile::setupFromLayout(const Value& itemDescriptor)
{
    _moveDelaySeconds = LayoutUtil::getNumberValue(itemDescriptor, "moveDelaySeconds");
    _moveDistanceThreshold = LayoutUtil::getIntValue(itemDescriptor, "moveDistanceThreshold");
    _hitBoxesForUpgradeLevel = LayoutUtil::getArrayValue(itemDescriptor, "hitboxes", Value::list());
    _moveFailedBubbleSettings = LayoutUtil::getValue(itemDescriptor, "moveFailedBubbleSettings");
    _visitorBubbleSettings = LayoutUtil::getValue(itemDescriptor, "visitorBubbleSettings");
    _levelBubbleSettings = LayoutUtil::getValue(itemDescriptor, "levelBubbleSettings");
    _altLevelBubbleSettings = LayoutUtil::getValue(itemDescriptor, "altLevelBubbleSettings");
    IsometricTile::setupFromLayout(itemDescriptor);
}

void ZeIsometricTile::init()
{
    _moveArrowContainer = getLayoutItem("moveArrowContainer");
    if (_button) {
        _initialY = _button->y();
        _button->listen(ButtonBase::triggered, method<&ZeIsometricTile::onButtonTriggered>(this));
        Hud::mainButtonGroup()->addButton(_button);
        globalEvents()->listen(Events::PLAYER_INFO_UPDATED, method<&ZeIsometricTile::receivePlayerUpdate>(this));
    }
    IsometricTile::init();
}

void ZeIsometricTile::setup(
    const Ref<IsometricTileInfo>& tileInfo, const Ref<IsometricTileData>& tileData, double tileWidth, double tileHeight)
{
    IsometricTile::setup(tileInfo, tileData, tileWidth, tileHeight);
    updateFlippedState(isFlipped());
    _needsFirstRefresh = true;
}

void ZeIsometricTile::refresh(bool needsDataReset)
{
    if (needsDataReset) {
        _needsFirstRefresh = false;
        reloadExtraInfo();
    }
    refreshUpgradeTimer();
}

void ZeIsometricTile::refreshIfShown()
{
    if (showsCurrentFarm())
        refresh(false);
}

void ZeIsometricTile::onDispose()
{
    onLeftMap();
    IsometricTile::onDispose();
}

std::string_view ZeIsometricTile::key() const
{
    return _tileInfo ? std::string_view(_tileInfo->staticDataKey()) : "";
}

// The map and the farm

void ZeIsometricTile::onEnteredMap(const Ref<HomeScreenIsometricGrid>& grid)
{
    _homeScreenGrid = grid;
    _isOnMap = true;
    placeOverlay();
    applyHideFlag();
    refresh(_needsFirstRefresh);
}

void ZeIsometricTile::onLeftMap()
{
    endPress();
    removeSpeechBubble();
    _isOnMap = false;
    placeOverlay();
}

void ZeIsometricTile::setLandLocked(bool isLocked)
{
    _landLocked = isLocked;
    setTouchable(!isLocked);
}

Ref<HomeScreenIsometricGrid> ZeIsometricTile::grid() const
{
    return _homeScreenGrid.lock();
}

Ref<PlayerInfo> ZeIsometricTile::shownFarm()
{
    return CoreEngine::currentFarmPlayerInfo();
}

Ref<PlayerInfo> ZeIsometricTile::player()
{
    return CoreEngine::playerInfo();
}

bool ZeIsometricTile::isVisiting()
{
    return CoreEngine::isVisiting();
}

bool ZeIsometricTile::showsCurrentFarm() const
{
    return _isOnMap && grid()->showsCurrentFarm();
}

void ZeIsometricTile::receivePlayerUpdate(Event& event)
{
    if (const auto change = event.data().as<PlayerInfoUpdateEventData>(); change && showsCurrentFarm())
        onPlayerInfoUpdated(*change);
}

void ZeIsometricTile::hideWhileTutorialFlag(std::string_view flag)
{
    _hideFlag = flag;
    globalEvents()->listen(Events::TUTORIAL_COMPLETE, method<&ZeIsometricTile::applyHideFlag>(this));
}

void ZeIsometricTile::applyHideFlag()
{
    if (!_hideFlag.empty())
        setVisible(!isTutorialFlagSet(_hideFlag));
}

void ZeIsometricTile::onUpdateAfterChildren(double millis)
{
    if (_press.millisLeft > 0) {
        if (!stage() || !_button->isMouseDown())
            breakOffLongPress(); // A pinch, or a dialog has opened.
        else if (std::exchange(_press.wasUpdated, true) && (_press.millisLeft -= millis) <= 0)
            onLongPress();
    }
    if (_press.isDragging)
        followFinger();
    if (_upgradeTimer)
        updateUpgradeTimer();
    IsometricTile::onUpdateAfterChildren(millis);
}

// What is drawn above the map

void ZeIsometricTile::liftAboveMap(const Ref<DisplayObject>& item)
{
    if (!_overlay)
        _overlay = own(make<SpriteBase>());
    const Point place = item->parent()->getTransformationMatrix(this).transform(Point{item->x(), item->y()});
    _overlay->addChild(item);
    item->setX(place.x);
    item->setY(place.y);
    placeOverlay();
}

void ZeIsometricTile::raiseAboveMap(const Ref<DisplayObject>& item)
{
    if (!_overlay)
        _overlay = own(make<SpriteBase>());
    _raisedItem = make<RaisedItem>(item, *this);
    _overlay->addChild(_raisedItem);
    placeOverlay();
}

void ZeIsometricTile::placeRaisedItem()
{
    if (_raisedItem && !_raisedItem->isDisposed())
        _raisedItem->follow(_isOnMap && hasVisibleArea() && grid()->effectLayer()->visible());
}

void ZeIsometricTile::placeOverlay()
{
    if (!_overlay)
        return;
    if (!_isOnMap) {
        placeRaisedItem();
        return _overlay->removeFromParent();
    }
    if (!_overlay->parent())
        grid()->effectLayer()->addChildAt(_overlay, 0);
    _overlay->setPosition(position());
    _overlay->setVisible(visible());
}

void ZeIsometricTile::setVisible(bool isVisible)
{
    IsometricTile::setVisible(isVisible);
    placeOverlay();
}

void ZeIsometricTile::updatePosition()
{
    IsometricTile::updatePosition();
    placeOverlay();
}

void ZeIsometricTile::showSpeechBubble(const Value& settings, const Value& inserts)
{
    if (!_isOnMap || !settings.isRecord())
        return;
    Point place = position() + LayoutUtil::readPoint(settings);
    if (const Ref<DisplayObject> anchor = getLayoutItem("speechBubbleContainer"))
        place = place + Point{anchor->x(), anchor->y()};
    Value shown = settings.copy();
    shown.set("x", place.x);
    shown.set("y", place.y);
    if (inserts.isRecord())
        shown.set("inserts", inserts);
    grid()->speechBubble()->show({}, shown);
    const Point top = grid()->localToGlobal({place.x, place.y - toNumber(settings["height"])});
    const Rectangle screen = ScreenManager::instance()->bounds();
    if (top.y < hudHeight || top.x < screen.x || top.x > screen.right())
        bubble(CENTER_ON_TILE, this);
    _nextTouch.wait(method<&ZeIsometricTile::hideSpeechBubble>(this));
}

void ZeIsometricTile::showLevelBubble(int level)
{
    const bool isNearEdge = _altLevelBubbleSettings.isRecord() && parent()
        && bounds().right() + toNumber(_altLevelBubbleSettings["width"]) > parent()->getBounds(parent()).right();
    showSpeechBubble(isNearEdge ? _altLevelBubbleSettings : _levelBubbleSettings, Value::record({{"level", level}}));
}

void ZeIsometricTile::removeSpeechBubble()
{
    if (speechBubbleIsActive())
        hideSpeechBubble();
}

void ZeIsometricTile::hideSpeechBubble()
{
    _nextTouch.cancel();
    if (const Ref<HomeScreenIsometricGrid> map = grid())
        map->hideSpeechBubble();
    onSpeechBubbleHidden();
}

void ZeIsometricTile::refreshUpgradeTimer()
{
    const bool isWanted = _upgradeTimerContainer && !isVisiting() && shouldCreateUpgradeTimer();
    if (isWanted && !_upgradeTimer) {
        _upgradeTimer = as<ProgressTimer>(LayoutManager::instance()->createLayout("upgradeTimer"));
        _upgradeTimerContainer->addChild(_upgradeTimer);
        updateUpgradeTimer();
    } else if (!isWanted && _upgradeTimer) {
        std::exchange(_upgradeTimer, nullptr)->removeFromParent(Then::dispose);
    }
}

void ZeIsometricTile::updateUpgradeTimer()
{
    const Ref<UpgradeInfo> upgrades = player()->upgradeInfo();
    if (const double seconds = upgrades->getUpgradeTimeRemaining(); seconds > 0)
        _upgradeTimer->setSecondsRemaining(seconds, upgrades->totalUpgradeSeconds());
}

// Taps and long presses

void ZeIsometricTile::setupHitbox(int level)
{
    if (_button && level >= 0 && std::cmp_less(level, _hitBoxesForUpgradeLevel.size()))
        _button->setHitbox(make<ShapeSprite>(_hitBoxesForUpgradeLevel[static_cast<std::size_t>(level)], 0xFF0000, 0));
}

void ZeIsometricTile::onTileTouch(Event& event)
{
    if (!_press.touch) {
        const auto& touches = static_cast<TouchEvent&>(event);
        const Ref<Touch> touch = touches.touch(*this, TouchPhase::began);
        const bool isOnlyFingerOnMap = _isOnMap && touches.touches(*grid()->parent()).size() == 1;
        if (touch && _button && isOnlyFingerOnMap && !isVisiting())
            beginPress(touch);
    } else if (_press.touch->phase() == TouchPhase::ended) {
        if (_press.isDragging && !_press.touch->isCancelled())
            followFinger();
        endPress();
    } else if (_press.start.distanceTo(_press.touch->stagePosition()) > _moveDistanceThreshold) {
        breakOffLongPress();
        removeSpeechBubble();
    }
}

void ZeIsometricTile::beginPress(const Ref<Touch>& touch)
{
    _press = {.touch = touch, .start = touch->stagePosition(), .closedBubble = speechBubbleIsActive()};
    _pieceTouchOffset = touch->position(this);
    if (_isMoving)
        return beginDrag();
    if (Hud::mainButtonGroup()->isBlockingInput(_button))
        return;
    _press.millisLeft = _moveDelaySeconds * 1000;
    if (!isMovable())
        return;
    if (_moveDelaySeconds <= 0)
        return onLongPress();
    if (const auto container = as<Container>(_moveArrowContainer)) {
        const auto arrow = make<MoveArrow>();
        arrow->init();
        _moveArrow = container->addChild(arrow);
    }
}

void ZeIsometricTile::breakOffLongPress()
{
    _press.millisLeft = 0;
    if (_moveArrow)
        std::exchange(_moveArrow, nullptr)->removeFromParent(Then::dispose);
}

void ZeIsometricTile::endPress()
{
    breakOffLongPress();
    if (std::exchange(_press, {}).isDragging)
        bubble(TILE_DRAG_END, this);
}

void ZeIsometricTile::onLongPress()
{
    breakOffLongPress();
    if (isMovable() && showsCurrentFarm() && grid()->isComplete()) {
        beginDrag();
        startMoving();
    } else if (!isMovable() && !speechBubbleIsActive()
        && !isTutorialFlagSet(TUTORIAL_FLAG_DISABLE_MOVE_MODE_SPEECH_BUBBLE)) {
        showSpeechBubble(_moveFailedBubbleSettings);
    }
}

/// The button's trigger comes before the tile sees the release, so the long press still has its remaining time.
void ZeIsometricTile::onButtonTriggered()
{
    const bool isShort = _press.millisLeft > _moveDelaySeconds * 1000 / 2;
    if (!_press.closedBubble && (isShort || !isMovable() || isVisiting()))
        runTapAction();
}

void ZeIsometricTile::simulateTap()
{
    if (_button && (_moveDelaySeconds > 0 || !isMovable()))
        runTapAction();
}

void ZeIsometricTile::runTapAction()
{
    if (speechBubbleIsActive() || _isMoving || !takesTaps())
        return;
    playEffect(ZeZuvuroSounds::buttonClick);
    _button->setY(_initialY - hopHeight);
    moveButtonTo(_initialY, hopSeconds, "easeOutBounce");
    if (isVisiting() && !answersVisitors())
        showSpeechBubble(_visitorBubbleSettings);
    else
        onButtonTouch();
}

} // namespace zezuvuro
