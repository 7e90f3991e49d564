#pragma once

#include "zezuvuro/data/serialization/upgrade/IUpgradeIdentifier.h"

namespace zezuvuro {

/// Equipment of the grow room, or a plot to buy. "growLight" and "waterPump" name their plot by FloorIndex and place,
/// "generator" and "plot" their floor by FloorNumber. "" and -1 mean any.
class UpgradeEquipmentIdentifier : public IUpgradeIdentifier {
public:
    /// `plotData` is the definition of a plot to buy.
    explicit UpgradeEquipmentIdentifier(
        std::string_view subType = "", int floorIndex = -1, int plotIndex = -1, Ref<UpgradeData> plotData = nullptr);

    int floorIndex() const { return _floorIndex; }
    int plotIndex() const { return _plotIndex; }
    const Ref<UpgradeData>& plotData() const { return _plotData; }

    std::string_view type() const override { return TYPE_EQUIPMENT; }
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

private:
    std::string _subType;
    int _floorIndex;
    int _plotIndex;
    Ref<UpgradeData> _plotData;
    Ref<UpgradeData> _currentLevelData;
    Ref<UpgradeData> _nextLevelData;
};

} // namespace zezuvuro
