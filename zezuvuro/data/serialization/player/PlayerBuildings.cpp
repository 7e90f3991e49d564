#include "zezuvuro/data/serialization/player/PlayerBuildings.h"

#include "zezuvuro/core/NotBuilt.h"

namespace zezuvuro {

PlayerBuildings::PlayerBuildings(PlayerInfo& player) : PlayerPart(player), _gizmos(make<GizmoInfoList>()) {}

void PlayerBuildings::release()
{
    const auto all = std::exchange(_contraptions, {});
    for (const auto& [key, contraptions] : all.entries())
        for (const Ref<ContraptionInfo>& contraption : contraptions)
            contraption->dispose();
    std::exchange(_gizmos, make<GizmoInfoList>())->dispose();
}

std::vector<Ref<ContraptionInfo>> PlayerBuildings::getAllContraptions(std::string_view) const
{
    notBuilt();
}

Ref<ContraptionInfo> PlayerBuildings::getContraption(std::string_view, int) const
{
    notBuilt();
}

Ref<ContraptionInfo> PlayerBuildings::addNewContraption(std::string_view)
{
    notBuilt();
}

Ref<ContraptionInfo> PlayerBuildings::findContraptionForWorker(const WorkerData&)
{
    notBuilt();
}

Ref<GizmoInfo> PlayerBuildings::addGizmoInfoByKey(std::string_view)
{
    notBuilt();
}

void PlayerBuildings::save(Value&) const
{
    notBuilt();
}

void PlayerBuildings::restoreGizmos(const Value&, RestoreContext&)
{
    notBuilt();
}

void PlayerBuildings::restoreContraptions(const Value&, RestoreContext&)
{
    notBuilt();
}

void PlayerBuildings::addMissingContraptions()
{
    notBuilt();
}

} // namespace zezuvuro
