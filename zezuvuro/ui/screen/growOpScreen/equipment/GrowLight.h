#pragma once

#include "zezuvuro/ui/screen/growOpScreen/equipment/Equipment.h"

namespace zezuvuro {

/// The lamp over a plot. It is on while a plant grows. Layouts "growLightLevel" and the level's art state.
class GrowLight : public PlotEquipment {
public:
    GrowLight() : PlotEquipment("growLight") {}

    /// It gets the colour of the lamp. Set it before setup().
    void setLightPool(const Ref<SpriteBase>& lightPool) { _lightPool = lightPool; }

protected:
    int getUpgradeLevel() const override;
    void showState() override;

private:
    Ref<SpriteBase> _lightPool;
    bool _isOn = false;
};

} // namespace zezuvuro
