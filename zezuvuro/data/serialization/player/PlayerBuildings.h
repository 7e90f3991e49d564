#pragma once

#include "base/OrderedMap.h"
#include "zezuvuro/data/serialization/contraption/ContraptionInfo.h"
#include "zezuvuro/data/serialization/gizmos/GizmoInfoList.h"
#include "zezuvuro/data/serialization/player/PlayerPart.h"
#include "zezuvuro/data/serialization/UnreadEntries.h"
#include "zezuvuro/data/static/WorkerData.h"

namespace zezuvuro {

/// The player's production buildings, by key, and gizmos. From loading on there is at least one building of each kind,
/// with id 0 and maybe not built.
class PlayerBuildings : protected PlayerPart {
public:
    const OrderedMap<std::vector<Ref<ContraptionInfo>>>& contraptions() const { return _contraptions; }
    /// Empty when there is none.
    std::vector<Ref<ContraptionInfo>> getAllContraptions(std::string_view key) const;
    Ref<ContraptionInfo> getContraption(std::string_view key, int id = 0) const;
    bool hasContraption(std::string_view key, int id) const { return getContraption(key, id) != nullptr; }
    Ref<ContraptionInfo> addNewContraption(std::string_view key);
    /// A building that the worker could staff, preferably one with an empty slot.
    Ref<ContraptionInfo> findContraptionForWorker(const WorkerData& worker);

    const Ref<GizmoInfoList>& gizmos() const { return _gizmos; }
    /// The new gizmo has level 0.
    Ref<GizmoInfo> addGizmoInfoByKey(std::string_view key);

protected:
    explicit PlayerBuildings(PlayerInfo& player);
    void release();
    void save(Value& record) const;
    void restoreGizmos(const Value& saved, RestoreContext& context);
    void restoreContraptions(const Value& saved, RestoreContext& context);
    /// Adds the raccoon at level 1, and an unbuilt building of each missing kind.
    void addMissingContraptions();

private:
    OrderedMap<std::vector<Ref<ContraptionInfo>>> _contraptions;
    UnreadEntries _unread;
    Ref<GizmoInfoList> _gizmos;
};

} // namespace zezuvuro
