#pragma once

#include "zezuvuro/data/serialization/upgrade/LevelUpgradeIdentifier.h"
#include "zezuvuro/data/static/WorkerData.h"

#include <optional>

namespace zezuvuro {

class PlayerInfo;

/// A building or one of the stores: "storage", "decorationStorage", "workerStorage", "stash", "busStop", "dispensary",
/// "vehicle", "mill", "dairy", "bakery", "pasture". "" means any of them.
class UpgradeBuildingIdentifier : public LevelUpgradeIdentifier {
public:
    explicit UpgradeBuildingIdentifier(std::string_view subType = "");

    std::string_view type() const override { return TYPE_BUILDING; }
    std::string untranslatedName() const override;
    bool matches(const IUpgradeIdentifier& other) const override;
    bool canUpgrade(bool resourceCheck = true) const override;
    bool shouldShowUpgradeIcon() const override;
    void doUpgrade() override;

    /// Those without production, in the order of the table: "dispensary", "stash" and so on.
    static std::vector<std::string_view> subTypes();
    /// Whether it is one of the three stores in the storage building: "storage", "decorationStorage", "workerStorage".
    static bool isInStorageBuilding(std::string_view subType);
    /// The level of the building, or of the "workshop", on any farm. Empty for an unknown subtype.
    static std::optional<int> levelOn(const PlayerInfo& farm, std::string_view subType);

    /// The worker who comes with a production building's first level. Null unless that is its present level.
    Ref<WorkerData> getInitialWorker() const;
};

} // namespace zezuvuro
