#pragma once

#include "zezuvuro/data/serialization/isometric/ZeIsometricTileInfo.h"

namespace zezuvuro {

/// A worker on the map.
class CharacterTileInfo : public ZeIsometricTileInfo {
public:
    static constexpr int noWorker = -1;

    int workerId() const { return _workerId; }
    void setWorkerId(int id) { _workerId = id; }

    Value serialize() const override;
    void deserialize(const Value& saved) override;

protected:
    /// The name of the class in saved records.
    virtual std::string_view classType() const = 0;

private:
    int _workerId = noWorker;
};

/// A worker who waits on the map with a quest. A new record creates its worker in onAddedToMap().
class JobChainCharacterTileInfo : public CharacterTileInfo {
public:
    void onAddedToMap() override;

protected:
    std::string_view classType() const override;
};

/// An idle worker on the map.
class SlackerTileInfo : public CharacterTileInfo {
protected:
    std::string_view classType() const override;
};

} // namespace zezuvuro
