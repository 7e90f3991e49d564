#pragma once

// What the parts of the grow room share.

#include "base/Events.h"
#include "corvex/core/AudioManager.h"

namespace zezuvuro {

using namespace corvex;

/// Counts in the performance trace of this visit to the room.
void countRoomAction(const std::string& counter);
/// False while a dialog or the cover between two screens hides the room.
bool isRoomUncovered();

/// The faces for a plant's tending, from the layout keys "sadSmiley", "indifferentSmiley" and "completeSmiley".
class Smileys {
public:
    void read(const Value& itemDescriptor);
    const std::string& forHappiness(int level, int maxLevel) const;

private:
    std::string _sad, _indifferent, _complete;
};

} // namespace zezuvuro
