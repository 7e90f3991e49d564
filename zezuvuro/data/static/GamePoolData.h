#pragma once

#include "corvex/data/pool/Pool.h"
#include "zezuvuro/data/static/Definition.h"

namespace zezuvuro {

/// A pool among whose keys "entries" has the list. Conditions that look up what they belong to find the entry's id in
/// their first argument.
struct GamePoolData : PoolData, protected DataReader {
    GamePoolData(std::string key, const Value& data);
};

} // namespace zezuvuro
