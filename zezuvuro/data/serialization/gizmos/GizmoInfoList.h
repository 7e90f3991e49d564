#pragma once

#include "zezuvuro/data/serialization/gizmos/GizmoInfo.h"
#include "zezuvuro/data/serialization/UnreadEntries.h"

namespace zezuvuro {

/// The gizmos of a player, at most one of each kind.
class GizmoInfoList : public Object {
public:
    int length() const { return static_cast<int>(_list.size()); }
    const std::vector<Ref<GizmoInfo>>& all() const { return _list; }
    const Ref<GizmoInfo>& getItem(int index) const { return _list.at(static_cast<std::size_t>(index)); }
    // Null if there is none.
    Ref<GizmoInfo> getByInstanceId(int instanceId) const;
    Ref<GizmoInfo> getByDataId(std::string_view gizmoId) const;

    /// The instance id for a new gizmo.
    int nextInstanceId() const { return _lastInstanceId + 1; }
    /// Reports and ignores a second gizmo of the same kind.
    void addItem(const Ref<GizmoInfo>& gizmo);
    void removeItem(const Ref<GizmoInfo>& gizmo);
    void removeItemAt(int index);

    Value serialize() const;
    void deserialize(const Value& saved, RestoreContext& context);

protected:
    void onDispose() override;

private:
    std::vector<Ref<GizmoInfo>> _list;
    UnreadRecords _unread;
    int _lastInstanceId = 0;
};

} // namespace zezuvuro
