#include "zezuvuro/ui/screen/homeScreen/isometric/land/UnlockLandSignTile.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/ButtonGroup.h"
#include "corvex/ui/widget/TextField.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/tutorial/TutorialFlags.h"
#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"
#include "zezuvuro/ui/hud/Hud.h"
#include "zezuvuro/ui/screen/homeScreen/dialog/LandUnlockDialog.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/MapPlaces.h"

namespace zezuvuro {

void UnlockLandSignTile::setupFromLayout(const Value& itemDescriptor)
{
    _neighbourBubbleSettings = LayoutUtil::getValue(itemDescriptor, "neighbourBubbleSettings");
    _notForSaleBubbleSettings = LayoutUtil::getValue(itemDescriptor, "notForSaleBubbleSettings");
    ZeIsometricTile::setupFromLayout(itemDescriptor);
}

void UnlockLandSignTile::init()
{
    _button = requireLayoutItem<ButtonBase>("button");
    hideWhileTutorialFlag(TUTORIAL_FLAG_HIDE_UNLOCK_LAND_SIGNS);
    ZeIsometricTile::init();
}

void UnlockLandSignTile::initialize(const Ref<LandSegmentData>& landSegmentData, const Ref<SpriteBase>& groundLayer)
{
    _landSegmentData = landSegmentData;
    const auto [row, column] = landSegmentData->unlockLandSignCoords.value_or(LandSegmentData::Cell{});
    _land = make<LockedLand>(
        rectanglesOf(landSegmentData->coordinates), Point{double(row), double(column)}, _tileWidth, _tileHeight);
    _land->listen(LockedLand::TAPPED, method<&UnlockLandSignTile::onLandTapped>(this));
    groundLayer->addChildAt(_land, 0);
    applyOutlineFlag();
    globalEvents()->listen(Events::TUTORIAL_COMPLETE, method<&UnlockLandSignTile::applyOutlineFlag>(this));
}

void UnlockLandSignTile::onDispose()
{
    removeSpeechBubble();
    if (_land)
        _land->removeFromParent(Then::dispose);
    ZeIsometricTile::onDispose();
}

void UnlockLandSignTile::applyOutlineFlag()
{
    _land->outline()->setVisible(!isTutorialFlagSet(TUTORIAL_FLAG_HIDE_LAND_OUTLINES));
}

void UnlockLandSignTile::setVisible(bool isVisible)
{
    ZeIsometricTile::setVisible(isVisible);
    if (_land)
        _land->setVisible(isVisible);
}

bool UnlockLandSignTile::canUnlock() const
{
    return player()->homeIsometricGridInfo()->canUnlockLand(*_landSegmentData, false);
}

void UnlockLandSignTile::refresh(bool needsDataReset)
{
    ZeIsometricTile::refresh(needsDataReset);
    _button->requireLayoutItem<SpriteBase>("saleBubble")->setVisible(canUnlock());
    _button->requireLayoutItem<SpriteBase>("lockBadge")->setVisible(player()->level() < _landSegmentData->unlockLevel);
    _button->requireLayoutItem<TextField>("lockBadge.level")->setText(concat({_landSegmentData->unlockLevel}));
}

void UnlockLandSignTile::onPlayerInfoUpdated(const PlayerInfoUpdateEventData& change)
{
    if (change.levelChanged)
        refresh(false);
}

void UnlockLandSignTile::onLandTapped()
{
    if (!Hud::mainButtonGroup()->isBlockingInput(_button))
        simulateTap();
}

void UnlockLandSignTile::onButtonTouch()
{
    _land->outline()->show();
    const std::string& name = _landSegmentData->name;
    if (canUnlock()) {
        CoreEngine::logFirstActionAfterTutorial("UnlockLandSign_" + name, false);
        LandUnlockDialog::open(_landSegmentData, method<&LockedLand::fadeOutline>(_land));
    } else {
        CoreEngine::logFirstActionAfterTutorial("UnlockLandSignLevelLocked_" + name, false);
        if (player()->level() < _landSegmentData->unlockLevel)
            showLevelBubble(_landSegmentData->unlockLevel);
        else
            showSpeechBubble(HomeScreenIsometricGridInfo::isForSale(*_landSegmentData) ? _neighbourBubbleSettings
                                                                                       : _notForSaleBubbleSettings);
    }
    bubble(CENTER_ON_TILE, this);
}

void UnlockLandSignTile::onSpeechBubbleHidden()
{
    _land->fadeOutline();
}

void UnlockLandSignTile::onStartMoveMode()
{
    ZeIsometricTile::onStartMoveMode();
    _land->setTouchable(false);
    _land->outline()->show();
}

void UnlockLandSignTile::onStopMoveMode()
{
    ZeIsometricTile::onStopMoveMode();
    _land->setTouchable(true);
    _land->outline()->hide();
}

} // namespace zezuvuro
