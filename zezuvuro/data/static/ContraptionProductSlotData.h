#pragma once

#include "zezuvuro/data/static/ContraptionItemData.h"
#include "zezuvuro/data/static/InputResourceData.h"

namespace zezuvuro {

/// What one level of a production building makes.
struct ContraptionProductSlotData : DataReader {
    using DataReader::DataReader;

    std::vector<ContraptionItemData> inputs = listOf<ContraptionItemData>("inputs");
    ContraptionItemData output = ContraptionItemData(recordOrNothing("output"));
    /// Seconds.
    int runTime = intOrThrow("runTime");
    /// Zizazuvi for each second left.
    double speedUp = numberOr("speedUp", 0);
    /// Experience for a collected product.
    int xp = intOr("xp", 0);
    /// Runs between two resupplies; 0 for none.
    int maintenanceInterval = intOr("maintInt", 0);
    /// Seconds.
    int maintenanceTime = intOr("maintTime", 0);
    std::vector<InputResourceData> maintenanceInputResources = read("maintRequirements", readPrice);
};

} // namespace zezuvuro
