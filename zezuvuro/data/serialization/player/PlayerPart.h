#pragma once

#include "base/Convert.h"
#include "zezuvuro/data/serialization/RestoreContext.h"

namespace zezuvuro {

class PlayerInfo;

/// One part of the player's record: operations that belong together, with their fields and saved keys. PlayerInfo is
/// made of all parts, so callers see one class, and each part has a file to be read from top to bottom.
///
/// A part reaches the others through player(), by their operations only. Besides those, each has what the record as a
/// whole needs of it:
///
///     void setUp();                                           when the record is made, and again after release()
///     void release();                                         stops timers, drops holds and owned records
///     void save(Value& record) const;                         writes its keys
///     void restore(const Value& saved, RestoreContext&);      reads them
///
/// PlayerInfo.cpp calls these in the required order.
class PlayerPart {
public:
    PlayerPart(const PlayerPart&) = delete;

protected:
    explicit PlayerPart(PlayerInfo& player) : _player(player) {}
    ~PlayerPart() = default;

    PlayerInfo& player() const { return _player; }

private:
    PlayerInfo& _player;
};

} // namespace zezuvuro
