#include "zezuvuro/data/serialization/gizmos/GizmoInfoList.h"

#include "base/Fields.h"
#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaErrorEvent.h"

#include <algorithm>

namespace zezuvuro {

void GizmoInfoList::onDispose()
{
    for (const Ref<GizmoInfo>& gizmo : std::exchange(_list, {}))
        gizmo->dispose();
    _unread.clear();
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

void GizmoInfoList::addItem(const Ref<GizmoInfo>& gizmo)
{
    if (getByDataId(gizmo->data()->gizmoId())) {
        sendAnalytic(make<QuentaErrorEvent>(concat({"Attempted to add duplicate Gizmo ", gizmo->data()->gizmoId()}), "",
            "PlayerInfo", "", "", "", "addItem"));
        return;
    }
    _lastInstanceId = std::max(_lastInstanceId, gizmo->instanceId());
    _list.push_back(gizmo);
}

void GizmoInfoList::removeItem(const Ref<GizmoInfo>& gizmo)
{
    Ref<GizmoInfo> removed = gizmo; // It may be the list's own.
    if (std::erase(_list, removed) > 0 && removed->instanceId() == _lastInstanceId)
        --_lastInstanceId;
}

void GizmoInfoList::removeItemAt(int index)
{
    getItem(index); // Throws when it is not there.
    _list.erase(_list.begin() + index);
}

Value GizmoInfoList::serialize() const
{
    Value list = Value::list();
    for (const Ref<GizmoInfo>& gizmo : _list)
        list.push(gizmo->serialize());
    _unread.addTo(list);
    return Value::record({{"list", list}, {"lastInstanceId", _lastInstanceId}});
}

void GizmoInfoList::deserialize(const Value& saved, RestoreContext& context)
{
    _lastInstanceId = toInt(saved["lastInstanceId"]);
    _unread.restoreEach(saved["list"], [&](const Value& record) {
        auto gizmo = make<GizmoInfo>();
        gizmo->deserialize(record, context);
        addItem(gizmo);
        if (std::ranges::count(_list, gizmo) == 0)
            gizmo->dispose();
    });
}

} // namespace zezuvuro
