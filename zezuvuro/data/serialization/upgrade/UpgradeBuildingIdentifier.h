#pragma once

#include "zezuvuro/data/serialization/upgrade/IUpgradeIdentifier.h"
#include "zezuvuro/data/static/WorkerData.h"

#include <optional>

namespace zezuvuro {

class PlayerInfo;

/// A building or one of the stores: "storage", "decorationStorage", "workerStorage", "stash", "busStop", "dispensary",
/// "vehicle", "mill", "dairy", "bakery", "pasture". "" means any of them.
class UpgradeBuildingIdentifier : public IUpgradeIdentifier {
public:
    explicit UpgradeBuildingIdentifier(std::string_view subType = "");

    std::string_view type() const override { return TYPE_BUILDING; }
    const std::string& subType() const override { return _subType; }
    std::string name() const override;
    std::string untranslatedName() const override;
    bool matches(const IUpgradeIdentifier& other) const override;
    Ref<UpgradeData> nextLevelData() const override { return _nextLevelData; }
    Ref<UpgradeData> currentLevelData() const override { return _currentLevelData; }
    bool canUpgrade(bool resourceCheck = true) const override;
    bool shouldShowUpgradeIcon() const override;
    void doUpgrade() override;
    Ref<UpgradeCompleteEventData> getUpgradeCompleteEvent() const override;
    Value serialize() const override;

    /// The level of the building, or of the "workshop", on any farm. Empty for an unknown subtype.
    static std::optional<int> levelOn(const PlayerInfo& farm, std::string_view subType);

    /// The worker who comes with a production building's first level. Null unless that is its present level.
    Ref<WorkerData> getInitialWorker() const;

private:
    std::string _subType;
    Ref<UpgradeData> _currentLevelData;
    Ref<UpgradeData> _nextLevelData;
};

} // namespace zezuvuro
