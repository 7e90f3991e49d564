#pragma once

#include "zezuvuro/data/serialization/isometric/ZeIsometricTileInfo.h"

namespace zezuvuro {

/// A worker of the player's, on the map.
class CharacterTileInfo : public ZeIsometricTileInfo {
public:
    static constexpr int noWorker = -1;

    int workerId() const { return _workerId; }
    void setWorkerId(int id) { _workerId = id; }

    Value serialize() const override;
    void deserialize(const Value& saved) override;

protected:
    /// By which saved data names the class.
    virtual std::string_view classType() const = 0;

private:
    int _workerId = noWorker;
};

/// One who waits with a quest. A new one makes its worker when it comes to the map.
class JobChainCharacterTileInfo : public CharacterTileInfo {
public:
    void onAddedToMap() override;

protected:
    std::string_view classType() const override;
};

/// One who idles.
class SlackerTileInfo : public CharacterTileInfo {
protected:
    std::string_view classType() const override;
};

} // namespace zezuvuro
