#include "zezuvuro/ui/screen/growOpScreen/growRoom.h"

#include "corvex/core/ScreenManager.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/screen/ScreenBase.h"
#include "zezuvuro/analytics/FirebaseTraces.h"
#include "zezuvuro/ui/hud/Hud.h"

namespace zezuvuro {

void countRoomAction(const std::string& counter)
{
    FirebaseTraces::instance()->increment("growop_actions", counter);
}

bool isRoomUncovered()
{
    const Ref<ScreenBase> room = ScreenManager::instance()->getCurrentScreen(ScreenManager::SCREEN_LAYER_GAME);
    return room && room->revealed() && !Hud::isScreenTransitionInProgress();
}

void Smileys::read(const Value& itemDescriptor)
{
    _sad = LayoutUtil::getStringValue(itemDescriptor, "sadSmiley");
    _indifferent = LayoutUtil::getStringValue(itemDescriptor, "indifferentSmiley");
    _complete = LayoutUtil::getStringValue(itemDescriptor, "completeSmiley");
}

const std::string& Smileys::forHappiness(int level, int maxLevel) const
{
    return level <= 0 ? _sad : level < maxLevel ? _indifferent : _complete;
}

} // namespace zezuvuro
