#include "zezuvuro/data/serialization/player/PlayerBuildings.h"

#include "zezuvuro/data/serialization/PlayerInfo.h"

#include <algorithm>

namespace zezuvuro {

PlayerBuildings::PlayerBuildings(PlayerInfo& player) : PlayerPart(player), _gizmos(make<GizmoInfoList>()) {}

void PlayerBuildings::release()
{
    const auto all = std::exchange(_contraptions, {});
    for (const auto& [key, contraptions] : all.entries())
        for (const Ref<ContraptionInfo>& contraption : contraptions)
            contraption->dispose();
    _unread = {};
    std::exchange(_gizmos, make<GizmoInfoList>())->dispose();
}

std::vector<Ref<ContraptionInfo>> PlayerBuildings::getAllContraptions(std::string_view key) const
{
    const auto* contraptions = _contraptions.find(key);
    return contraptions ? *contraptions : std::vector<Ref<ContraptionInfo>>();
}

Ref<ContraptionInfo> PlayerBuildings::getContraption(std::string_view key, int id) const
{
    for (const Ref<ContraptionInfo>& contraption : getAllContraptions(key))
        if (contraption->id() == id)
            return contraption;
    return nullptr;
}

Ref<ContraptionInfo> PlayerBuildings::addNewContraption(std::string_view key)
{
    if (!ContraptionData::getContraptionDataById(key))
        return nullptr;
    std::vector<Ref<ContraptionInfo>> contraptions = getAllContraptions(key);
    int lastId = -1;
    for (const Ref<ContraptionInfo>& contraption : contraptions)
        lastId = std::max(lastId, contraption->id());
    auto added = make<ContraptionInfo>(key, lastId + 1);
    added->initialize();
    contraptions.push_back(added);
    _contraptions.set(key, std::move(contraptions));
    return added;
}

Ref<ContraptionInfo> PlayerBuildings::findContraptionForWorker(const WorkerData& worker)
{
    auto* contraptions = _contraptions.find(worker.contraption);
    if (!contraptions || contraptions->empty())
        return nullptr;
    std::ranges::stable_partition(
        *contraptions, [](const Ref<ContraptionInfo>& contraption) { return contraption->hasEmptyProductSlot(); });
    return contraptions->front();
}

Ref<GizmoInfo> PlayerBuildings::addGizmoInfoByKey(std::string_view key)
{
    auto gizmo = make<GizmoInfo>(key, _gizmos->nextInstanceId());
    _gizmos->addItem(gizmo);
    return gizmo;
}

// The saved record

void PlayerBuildings::save(Value& record) const
{
    Value all = _unread.serialize();
    for (const auto& [key, contraptions] : _contraptions.entries())
        if (!contraptions.empty())
            all.set(key, saveValue(contraptions));
    record.set("contraptions", all);
    record.set("gizmos", _gizmos->serialize());
}

void PlayerBuildings::restoreGizmos(const Value& saved, RestoreContext& context)
{
    if (const Value gizmos = saved["gizmos"]; gizmos.isRecord())
        _gizmos->deserialize(gizmos, context);
}

void PlayerBuildings::restoreContraptions(const Value& saved, RestoreContext& context)
{
    _unread.restoreEach(saved["contraptions"], [&](std::string_view key, const Value& list) {
        if (!list.isList())
            return;
        if (!ContraptionData::getContraptionDataById(key))
            throw Error("There is no such building.");
        std::vector<Ref<ContraptionInfo>> contraptions;
        for (const Value& record : list.items()) {
            auto contraption = make<ContraptionInfo>(key, record.isRecord() ? toInt(record["id"]) : 0);
            contraption->deserialize(record, context);
            for (SlotId slot{0}; slot.value < contraption->slotCount(); ++slot.value)
                if (Ref<WorkerInfo> worker = contraption->getWorkerInProductSlot(slot))
                    player().keepWorkerId(worker->id());
            contraptions.push_back(contraption);
        }
        _contraptions.set(key, std::move(contraptions));
    });
}

void PlayerBuildings::addMissingContraptions()
{
    if (!hasContraption("raccoon", 0))
        addNewContraption("raccoon");
    if (Ref<ContraptionInfo> raccoon = getContraption("raccoon")) {
        if (raccoon->level() < 1)
            raccoon->upgrade();
        const EventListener onNews{&player(), [this] { player().raccoonNotificationSeenThisSession = false; }};
        raccoon->listen(ContraptionInfo::EVENT_PRODUCTION_ENDED, onNews);
        raccoon->listen(ContraptionInfo::EVENT_MAINTENANCE_ENDED, onNews);
    }
    for (const Ref<ContraptionData>& data : allDefinitions<ContraptionData>())
        if (!hasContraption(data->key(), 0))
            addNewContraption(data->key());
}

} // namespace zezuvuro
