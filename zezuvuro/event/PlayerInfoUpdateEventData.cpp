#include "zezuvuro/event/PlayerInfoUpdateEventData.h"

namespace zezuvuro {

void announce(const Ref<PlayerInfoUpdateEventData>& update)
{
    globalEvents()->dispatch(Events::PLAYER_INFO_UPDATED, update);
}

} // namespace zezuvuro
