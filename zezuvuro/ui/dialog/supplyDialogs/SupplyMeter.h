#pragma once

#include "corvex/ui/SpriteBase.h"

namespace zezuvuro {

using namespace corvex;

/// A bar of the runs that are left until the next resupply. Start from the layout "supplyMeter".
///
/// Items in "supplyBarContainer": "supplyBarFill", "supplyBarBacking" and "supplyText".
/// Keys: "locId", the caption with the inserts {runsLeft} and {total}; "supplyMeterColor", a tint for the bar (none).
class SupplyMeter : public SpriteBase {
public:
    void setupFromLayout(const Value& itemDescriptor) override;

    /// With a total of 0 it keeps showing what it did.
    void show(int supplyIntervalCount, int supplyIntervalTotal);

private:
    std::string _captionId;
};

} // namespace zezuvuro
