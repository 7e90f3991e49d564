#pragma once

#include "zezuvuro/data/serialization/gizmos/GizmoInfo.h"

namespace zezuvuro {

/// The gizmos of a player, at most one of each kind.
class GizmoInfoList : public Object {
public:
    int length() const { return static_cast<int>(_list.size()); }
    const std::vector<Ref<GizmoInfo>>& all() const { return _list; }
    const Ref<GizmoInfo>& getItem(int index) const { return _list.at(static_cast<std::size_t>(index)); }
    // Empty when there is none.
    Ref<GizmoInfo> getByInstanceId(int instanceId) const;
    Ref<GizmoInfo> getByDataId(std::string_view gizmoId) const;

    /// For a new one.
    int nextInstanceId() const { return _lastInstanceId + 1; }
    /// A second one of a kind is reported and left out.
    void addItem(const Ref<GizmoInfo>& gizmo);
    void removeItem(const Ref<GizmoInfo>& gizmo);
    void removeItemAt(int index);

    Value serialize() const;
    void deserialize(const Value& saved, RestoreContext& context);

protected:
    void onDispose() override;

private:
    std::vector<Ref<GizmoInfo>> _list;
    std::vector<Value> _parked; // Saved records of kinds that the definitions do not know.
    int _lastInstanceId = 0;
};

} // namespace zezuvuro
