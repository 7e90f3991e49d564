#pragma once

#include "zezuvuro/ui/screen/growOpScreen/equipment/Equipment.h"

namespace zezuvuro {

class GrowOpFloorInfo;
class UpgradeEquipmentIdentifier;

/// The generator of a floor, whose level decides how many plots it can have. It runs while something grows.
/// Layouts "generatorLevel" and the level.
class Generator : public Equipment {
public:
    void setup(const Ref<GrowOpFloorInfo>& floor);

protected:
    Ref<UpgradeEquipmentIdentifier> makeIdentifier() const override;
    std::string getLayoutId() const override;
    bool hasRecord() const override;
    void showState() override;

private:
    Ref<GrowOpFloorInfo> _floor;
};

} // namespace zezuvuro
