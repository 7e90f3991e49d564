#pragma once

#include "zezuvuro/data/serialization/upgrade/LevelUpgradeIdentifier.h"

namespace zezuvuro {

/// Equipment of the grow room, or a plot to buy. "growLight" and "waterPump" name their plot by FloorIndex and place,
/// "generator" and "plot" their floor by FloorNumber. "" and -1 mean any.
class UpgradeEquipmentIdentifier : public LevelUpgradeIdentifier {
public:
    /// `plotData` is the definition of a plot to buy.
    explicit UpgradeEquipmentIdentifier(
        std::string_view subType = "", int floorIndex = -1, int plotIndex = -1, Ref<UpgradeData> plotData = nullptr);

    /// Whether it is a light or a pump, which every plot has for itself.
    bool isOfPlot() const { return _subType == "growLight" || _subType == "waterPump"; }
    int floorIndex() const { return _floorIndex; }
    int plotIndex() const { return _plotIndex; }
    const Ref<UpgradeData>& plotData() const { return _plotData; }

    std::string_view type() const override { return TYPE_EQUIPMENT; }
    std::string untranslatedName() const override;
    bool matches(const IUpgradeIdentifier& other) const override;
    bool canUpgrade(bool resourceCheck = true) const override;
    bool shouldShowUpgradeIcon() const override;
    void doUpgrade() override;
    Ref<UpgradeCompleteEventData> getUpgradeCompleteEvent() const override;
    Value serialize() const override;

private:
    int _floorIndex;
    int _plotIndex;
    Ref<UpgradeData> _plotData;
};

} // namespace zezuvuro
