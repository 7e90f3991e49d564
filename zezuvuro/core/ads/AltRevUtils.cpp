#include "zezuvuro/core/ads/AltRevUtils.h"

#include "zezuvuro/data/serialization/upgrade/IUpgradeIdentifier.h"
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
    {"Workshop", "workshopSpeedUp", {"stash", "vehicle", "mill", "dairy", "bakery", "pasture", "busStop"}},
    {"Dispensary", "dispensarySpeedUp", {"dispensary"}},
    {"GrowOp", "growOpUpgradeSpeedUp", {"growLight", "waterPump", "generator", "plot"}},
};

const UpgradeKind* kindOf(const Ref<IUpgradeIdentifier>& identifier)
{
    if (identifier)
        for (const UpgradeKind& kind : kinds)
            if (std::ranges::count(kind.subTypes, identifier->subType()) > 0)
                return &kind;
    return nullptr;
}

int tunableOf(const Ref<IUpgradeIdentifier>& identifier, std::string_view prefix)
{
    const UpgradeKind* kind = kindOf(identifier);
    return kind ? TweakableData::getTweakableAsInt(concat({prefix, kind->name})) : 0;
}

bool offersVideo(const Ref<IUpgradeIdentifier>& identifier)
{
    const UpgradeKind* kind = kindOf(identifier);
    if (!kind)
        return false;
    const std::string tunable = concat({"timerReductionActive", kind->name});
    return TweakableData::hasTweakable(tunable) && TweakableData::getTweakableAsBoolean(tunable);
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
