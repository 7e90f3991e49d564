#include "zezuvuro/core/ads/AltRevUtils.h"

#include "zezuvuro/data/serialization/upgrade/IUpgradeIdentifier.h"
#include "zezuvuro/data/static/ContraptionData.h"
#include "zezuvuro/data/static/TweakableData.h"

namespace zezuvuro {

namespace {

struct UpgradeKind {
    std::string_view name;
    std::string_view placement;
    std::initializer_list<std::string_view> subTypes;
};

const UpgradeKind kinds[] = {
    {"Storage", "storageScreenSpeedUp", {"storage", "decorationStorage", "workerStorage"}},
    {"Workshop", "workshopSpeedUp", {"stash", "vehicle", "busStop"}},
    {"Dispensary", "dispensarySpeedUp", {"dispensary"}},
    {"GrowOp", "growOpUpgradeSpeedUp", {"growLight", "waterPump", "generator", "plot"}},
};

const UpgradeKind* kindOf(const Ref<IUpgradeIdentifier>& identifier)
{
    if (!identifier)
        return nullptr;
    const std::string& subType = identifier->subType();
    const auto found = std::ranges::find_if(kinds, [&](const UpgradeKind& kind) {
        return std::ranges::count(kind.subTypes, subType) > 0
            || (kind.name == "Workshop" && ContraptionData::isBuilding(subType));
    });
    return found == std::end(kinds) ? nullptr : found;
}

int tunableOf(const Ref<IUpgradeIdentifier>& identifier, std::string_view prefix)
{
    const UpgradeKind* kind = kindOf(identifier);
    return kind ? TweakableData::getTweakableAsInt(concat({prefix, kind->name})) : 0;
}

bool offersVideo(const Ref<IUpgradeIdentifier>& identifier)
{
    const UpgradeKind* kind = kindOf(identifier);
    return kind && TweakableData::getTweakableAsBoolean(concat({"timerReductionActive", kind->name}));
}

} // namespace

std::string_view AltRevUtils::getPlacementName(const Ref<IUpgradeIdentifier>& identifier)
{
    const UpgradeKind* kind = kindOf(identifier);
    return kind ? kind->placement : "";
}

std::string_view AltRevUtils::getSpeedBuyDialogId(const Ref<IUpgradeIdentifier>& identifier, bool useVodiSpeedUp)
{
    if (offersVideo(identifier))
        return useVodiSpeedUp ? "vodiSpeedUpAdDialog" : "speedBuyAdDialog";
    return useVodiSpeedUp ? "vodiSpeedUpDialog" : "speedBuyDialog";
}

int AltRevUtils::getTimeReductionPercentage(const Ref<IUpgradeIdentifier>& identifier)
{
    return tunableOf(identifier, "timerReductionPercentage");
}

int AltRevUtils::getTimeReductionMinimum(const Ref<IUpgradeIdentifier>& identifier)
{
    return tunableOf(identifier, "timerReductionMinimum");
}

} // namespace zezuvuro
