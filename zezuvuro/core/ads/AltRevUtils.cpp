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

} // namespace

VideoCut VideoCut::ofKind(std::string_view kind, std::string_view placement)
{
    return {.placement = std::string(placement),
        .isOffered = TweakableData::getTweakableAsBoolean(concat({"timerReductionActive", kind})),
        .percent = TweakableData::getTweakableAsInt(concat({"timerReductionPercentage", kind})),
        .minSeconds = TweakableData::getTweakableAsInt(concat({"timerReductionMinimum", kind}))};
}

VideoCut VideoCut::ofUpgrade(const Ref<IUpgradeIdentifier>& identifier)
{
    const UpgradeKind* kind = kindOf(identifier);
    return kind ? ofKind(kind->name, kind->placement) : VideoCut();
}

std::string_view AltRevUtils::getSpeedBuyDialogId(const Upgrade& upgrade, bool useVodiSpeedUp)
{
    if (VideoCut::ofUpgrade(upgrade).isOffered)
        return useVodiSpeedUp ? "vodiSpeedUpAdDialog" : "speedBuyAdDialog";
    return useVodiSpeedUp ? "vodiSpeedUpDialog" : "speedBuyDialog";
}

} // namespace zezuvuro
