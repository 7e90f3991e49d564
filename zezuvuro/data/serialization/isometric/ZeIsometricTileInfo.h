#pragma once

#include "corvex/data/isometric/IsometricTileInfo.h"
#include "corvex/data/StaticData.h"

#include <functional>

namespace zezuvuro {

using namespace corvex;

/// The record of one thing on the home map. Buildings, decorations and scenery use this class, other things have
/// subclasses: see makeTileInfoFor().
class ZeIsometricTileInfo : public IsometricTileInfo {
public:
    /// The map item's definition, or what a caller has set before the setup.
    const Ref<StaticData>& staticData() const { return _staticData; }
    void setStaticData(Ref<StaticData> data) { _staticData = std::move(data); }
    /// "building", "decoration", …
    std::string getType() const;

    /// Called once when the record is created, but not after loading.
    virtual void onAddedToMap() {}

    /// The first of several places whose cells are all free, or else the last: a list of {x: row, y: column, flipped}.
    Value findBestPosition(const Value& positions, const std::function<bool(int row, int column)>& isFree) const;

    void setup(std::string_view staticDataKey, int row, int column) override;
    void deserialize(const Value& saved) override;

protected:
    /// The class's name in saved data.
    static std::string savedName(std::string_view className);

private:
    void findStaticData();

    Ref<StaticData> _staticData;
};

/// A new record of the class for the map item's type, not set up yet.
Ref<ZeIsometricTileInfo> makeTileInfoFor(std::string_view staticDataKey);

} // namespace zezuvuro
