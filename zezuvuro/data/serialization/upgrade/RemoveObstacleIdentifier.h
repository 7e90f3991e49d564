#pragma once

#include "zezuvuro/data/serialization/upgrade/IUpgradeIdentifier.h"
#include "zezuvuro/data/static/ObstacleData.h"

namespace zezuvuro {

class ObstacleTileInfo;

/// Clearing one obstacle from the home map.
class RemoveObstacleIdentifier : public IUpgradeIdentifier {
public:
    RemoveObstacleIdentifier(int row, int column, std::string_view staticDataKey);

    int row() const { return _row; }
    int column() const { return _column; }
    const std::string& staticDataKey() const { return _staticDataKey; }

    std::string_view type() const override { return TYPE_OBSTACLE; }
    const std::string& subType() const override { return _subType; }
    std::string name() const override;
    std::string untranslatedName() const override;
    bool matches(const IUpgradeIdentifier& other) const override;
    Ref<UpgradeData> nextLevelData() const override { return _data; }
    Ref<UpgradeData> currentLevelData() const override { return _data; }
    bool canUpgrade(bool resourceCheck = true) const override;
    bool shouldShowUpgradeIcon() const override { return false; }
    void doUpgrade() override;
    Ref<UpgradeCompleteEventData> getUpgradeCompleteEvent() const override;
    Value serialize() const override;

private:
    /// Null if the map has none there.
    Ref<ObstacleTileInfo> findObstacle() const;

    std::string _subType{TYPE_OBSTACLE};
    int _row;
    int _column;
    std::string _staticDataKey;
    Ref<ObstacleData> _data;
};

} // namespace zezuvuro
