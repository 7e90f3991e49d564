#include "zezuvuro/data/serialization/gizmos/GizmoInfoList.h"

#include "zezuvuro/core/NotBuilt.h"

#include <algorithm>

namespace zezuvuro {

void GizmoInfoList::onDispose()
{
    for (const Ref<GizmoInfo>& gizmo : std::exchange(_list, {}))
        gizmo->dispose();
    _lastInstanceId = 0;
    Object::onDispose();
}

Ref<GizmoInfo> GizmoInfoList::getByInstanceId(int instanceId) const
{
    auto found = std::ranges::find(_list, instanceId, [](const Ref<GizmoInfo>& gizmo) { return gizmo->instanceId(); });
    return found == _list.end() ? nullptr : *found;
}

Ref<GizmoInfo> GizmoInfoList::getByDataId(std::string_view gizmoId) const
{
    auto found = std::ranges::find(
        _list, gizmoId, [](const Ref<GizmoInfo>& gizmo) -> std::string_view { return gizmo->data()->gizmoId(); });
    return found == _list.end() ? nullptr : *found;
}

void GizmoInfoList::addItem(const Ref<GizmoInfo>&)
{
    notBuilt();
}

void GizmoInfoList::removeItem(const Ref<GizmoInfo>&)
{
    notBuilt();
}

void GizmoInfoList::removeItemAt(int)
{
    notBuilt();
}

Value GizmoInfoList::serialize() const
{
    notBuilt();
}

void GizmoInfoList::deserialize(const Value&, RestoreContext&)
{
    notBuilt();
}

} // namespace zezuvuro
