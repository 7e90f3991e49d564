#include "corvex/data/isometric/IsometricTileInfo.h"

#include "base/Convert.h"

namespace corvex {

void IsometricTileInfo::setup(std::string_view staticDataKey, int row, int column)
{
    _staticDataKey = staticDataKey;
    _row = row;
    _column = column;
}

Value IsometricTileInfo::serialize() const
{
    return Value::record(
        {{"staticDataKey", _staticDataKey}, {"row", _row}, {"column", _column}, {"flipped", _isFlipped}});
}

void IsometricTileInfo::deserialize(const Value& saved)
{
    _staticDataKey = toText(saved["staticDataKey"]);
    _row = toInt(saved["row"]);
    _column = toInt(saved["column"]);
    _isFlipped = truthy(saved["flipped"]);
}

} // namespace corvex
