#include "corvex/utils/Rndm.h"

#include "corvex/utils/Debugger.h"
#include "corvex/utils/NumberUtils.h"

#include <cmath>

namespace corvex {

void Rndm::setSeed(std::uint32_t seed)
{
    _source = SeededRandom(seed);
    _seed = seed;
}

double Rndm::randomWithSeed(std::uint32_t seed)
{
    _source = SeededRandom(seed);
    return random();
}

std::int32_t Rndm::integer(double min, double max)
{
    return toInt32(std::floor(real(min, max)));
}

double Rndm::randomRange(double min, double max)
{
    if (min > max) {
        Debugger::logWarning(this, "Invalid randomRange() call. Returning min value.");
        return min;
    }
    return std::floor(random() * (max - min + 1)) + min;
}

double Rndm::randomRangeNumber(double min, double max, int precision)
{
    if (min > max) {
        Debugger::logWarning(this, "Invalid randomRangeNumber() call. Returning min value.");
        return min;
    }
    return NumberUtils::setPrecision(real(min, max), precision);
}

} // namespace corvex
