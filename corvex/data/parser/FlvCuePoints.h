#pragma once

#include "base/Value.h"

#include <vector>

namespace corvex {

using namespace base;

/// A place in a film at which something happens, as its maker marked it.
struct CuePoint {
    double seconds = 0;
    std::string name;
    std::string type;
    Value parameters;
};

/// The cue points of an FLV file, in their order. None in any other file, and none after a damaged place.
std::vector<CuePoint> readFlvCuePoints(const std::string& path);

} // namespace corvex
