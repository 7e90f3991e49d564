#pragma once

#include "base/Callback.h"

namespace corvex {
class IsometricTileInfo;
}

// From the map into storage, which must have room. `endMove` is a part of the step: it reports to whoever sent a new
// item to the map that it has found a place.

namespace zezuvuro {

using namespace base;

class WorkerInfo;

void storeDecoration(
    const Ref<corvex::IsometricTileInfo>& place, std::string_view decorationId, const Callback<>& endMove);
/// Somebody who was only looking for a place on the map leaves the bus stop, or wherever they waited.
void storeSlacker(
    const Ref<corvex::IsometricTileInfo>& place, const Ref<WorkerInfo>& slacker, const Callback<>& endMove);

} // namespace zezuvuro
