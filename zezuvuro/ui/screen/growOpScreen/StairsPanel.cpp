#include "zezuvuro/ui/screen/growOpScreen/StairsPanel.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/contraption/ContraptionInfo.h"
#include "zezuvuro/data/serialization/Places.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/screen/growOpScreen/growRoom.h"
#include "zezuvuro/ui/screen/growOpScreen/raccoon/Raccoon.h"
#include "zezuvuro/ui/screen/growOpScreen/raccoon/RaccoonQuestCharacter.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/character/QuestCharacterTile.h"

namespace zezuvuro {

void StairsPanel::init()
{
    _raccoon = requireLayoutItem<Raccoon>("raccoon");
    if (QuestCharacterTile::isAvailable() && _raccoon->isLocked()) {
        _questCharacter = buildLayout<RaccoonQuestCharacter>("raccoonQuestCharacter");
        _questCharacter->setPuppet(_raccoon->puppet());
        addChild(_questCharacter);
    }
    BasePanel::init();
}

Ref<RaccoonQuestCharacter> StairsPanel::raccoon() const
{
    return _questCharacter && !_questCharacter->isDisposed() ? _questCharacter : nullptr;
}

bool StairsPanel::canSendAway()
{
    const Ref<ContraptionInfo> record = CoreEngine::playerInfo()->getContraption("raccoon");
    return !CoreEngine::isVisiting() && record && record->numWorkers() > 0 && record->isIdle()
        && !record->getSlotInputs(SlotId(0)).empty() && record->hasResourcesToRunProductSlot(SlotId(0));
}

bool StairsPanel::hasActionReady() const
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    if (CoreEngine::isVisiting() || player->raccoonNotificationSeenThisSession)
        return false;
    const Ref<ContraptionInfo> record = player->getContraption("raccoon");
    return RaccoonQuestCharacter::hasActionReady() || (record && record->isCompleted()) || canSendAway();
}

void StairsPanel::activate()
{
    BasePanel::activate();
    refresh();
}

void StairsPanel::deactivate()
{
    BasePanel::deactivate();
    refresh();
}

void StairsPanel::refresh()
{
    _raccoon->setTouchable(_active && !CoreEngine::isVisiting());
    _raccoon->showBubbles();
    if (const Ref<RaccoonQuestCharacter> quest = raccoon()) {
        quest->setTouchable(_active);
        quest->setCurrentState();
    }
}

void StairsPanel::onUpdateAfterChildren(double millis)
{
    if (_active && !CoreEngine::isVisiting()
        && isRoomUncovered()) // The strip begins here, behind the cover, before it goes to another panel.
        CoreEngine::playerInfo()->raccoonNotificationSeenThisSession = true;
    BasePanel::onUpdateAfterChildren(millis);
}

} // namespace zezuvuro
