#pragma once

#include "corvex/data/isometric/IsometricTileInfo.h"

#include <vector>

namespace corvex {

/// Everything that stands on one isometric map, in order. Who shows the map adds and removes records here.
class IsometricGridInfo : public Object {
public:
    std::vector<Ref<IsometricTileInfo>>& tileList() { return _tileList; }
    const std::vector<Ref<IsometricTileInfo>>& tileList() const { return _tileList; }

    virtual Value serialize() const;
    /// Adds the records of a saved list: all of them, or none when one cannot be read and an Error ends the reading.
    /// What was to be read must not be saved over then.
    virtual void deserialize(const Value& saved);

protected:
    /// For a saved record that does not name its class.
    virtual Ref<IsometricTileInfo> makeTileInfo() const { return make<IsometricTileInfo>(); }
    Ref<IsometricTileInfo> readTileInfo(const Value& saved) const;
    void onDispose() override;

private:
    std::vector<Ref<IsometricTileInfo>> _tileList;
};

} // namespace corvex
