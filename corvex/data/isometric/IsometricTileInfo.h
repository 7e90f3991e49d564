#pragma once

#include "base/Events.h"

#include <string>

namespace corvex {

using namespace base;

/// What stands on an isometric map, and where: the key of its definition, the cell of its origin, and whether it is
/// drawn mirrored. Classes for one kind of thing add their saved keys, and "classType" so that they are read back as
/// themselves.
class IsometricTileInfo : public EventDispatcher {
public:
    const std::string& staticDataKey() const { return _staticDataKey; }
    int row() const { return _row; }
    void setRow(int row) { _row = row; }
    int column() const { return _column; }
    void setColumn(int column) { _column = column; }
    bool flipped() const { return _isFlipped; }
    void setFlipped(bool isFlipped) { _isFlipped = isFlipped; }

    virtual void setup(std::string_view staticDataKey, int row, int column);

    virtual Value serialize() const;
    virtual void deserialize(const Value& saved);

private:
    std::string _staticDataKey;
    int _row = 0;
    int _column = 0;
    bool _isFlipped = false;
};

} // namespace corvex
