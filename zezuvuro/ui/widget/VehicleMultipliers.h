#pragma once

#include "corvex/ui/SpriteBase.h"

namespace zezuvuro {

using namespace corvex;

struct VehicleData;

/// "*1.5", with the decimal sign of the game's language.
std::string multiplierText(double multiplier);

/// What a rented vehicle adds: a coin with "*1.5", a star with "*2". They stand side by side, centred on its origin.
///
/// Layout "vehicleMultipliers". Items: the MarkedTexts "coins" and "experience".
/// Key: "multiplierSpacing", from one to the next.
class VehicleMultipliers : public SpriteBase {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void show(const VehicleData& vehicle);

private:
    double _spacing = 0;
};

} // namespace zezuvuro
