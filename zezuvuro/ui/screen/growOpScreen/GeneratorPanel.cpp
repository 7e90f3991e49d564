#include "zezuvuro/ui/screen/growOpScreen/GeneratorPanel.h"

#include "corvex/core/Runtime.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/growOp/GrowOpFloorInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"
#include "zezuvuro/ui/screen/growOpScreen/equipment/Generator.h"

namespace zezuvuro {

void GeneratorPanel::init()
{
    _generator = requireLayoutItem<Generator>("generator");
    globalEvents()->listen(Events::PLAYER_INFO_UPDATED, method<&GeneratorPanel::onPlayerInfoUpdated>(this));
    globalEvents()->listen(Events::PLANT_READY_TO_HARVEST, method<&GeneratorPanel::refresh>(this));
    BasePanel::init();
}

void GeneratorPanel::setup(FloorNumber growOpFloor)
{
    _growOpFloor = growOpFloor;
    _generator->setup(CoreEngine::currentFarmPlayerInfo()->getGrowOpFloor(growOpFloor));
}

void GeneratorPanel::activate()
{
    _generator->activate();
    BasePanel::activate();
}

void GeneratorPanel::deactivate()
{
    _generator->deactivate();
    BasePanel::deactivate();
}

void GeneratorPanel::refresh()
{
    _generator->refresh();
}

void GeneratorPanel::onPlayerInfoUpdated(Event& event)
{
    const auto update = event.data().as<PlayerInfoUpdateEventData>();
    if (update->levelChanged || update->plotListChanged)
        refresh();
}

} // namespace zezuvuro
