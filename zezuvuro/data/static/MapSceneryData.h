#pragma once

#include "corvex/data/StaticData.h"

namespace zezuvuro {

using namespace corvex;

/// What belongs to every player's map, one record for each list in assets/map/farm.json: "scenery" as
/// [layout, row, column], and the "walks" of people and animals.
struct MapSceneryData : StaticData {
    using StaticData::StaticData;

    /// Nothing when the map has no such list.
    static Value get(std::string_view list);
};

} // namespace zezuvuro
