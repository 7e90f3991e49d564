#pragma once

#include "zezuvuro/core/NotBuilt.h"
#include "zezuvuro/core/save/KeptState.h"

#include <string>
#include <vector>

namespace zezuvuro {

class PlayerInfo;

/// What friends do for each other's farms: help with plants, purchases. A request names a plot:
/// {"floorIndex", "plotIndex"}.
class SocialActionInfo : public KeptState {
public:
    // Nobody can offer help yet.
    bool hasHelpRequest(const Value& /*request*/) const { return false; }
    bool hasHelpOffer(const Value& /*request*/) const { return false; }
    /// Absent when there is none.
    Value findHelpOffer(const Value& /*request*/) const { return {}; }
    void removeHelpOffer(const Value& /*request*/, bool /*isAccepted*/ = true) {}
    void removeHelpRequest(const Value& /*request*/) {}
    bool canRequestHelp() const { return false; }
    bool hasFriendHelpActions() const { return false; }
    bool hasActionForCurrentFarmUser() const { return false; }
    int friendHelpActions() const { return 0; }
    int friendActionsResetTime() const { return 0; }
    void countActionForFriend(std::string_view /*friendId*/, bool /*isHelp*/) { notBuilt(); }

    void addHelpRequest(const Value& /*request*/) { notBuilt(); }
    void offerToHelpWithPlant(const Value& /*request*/, const Ref<PlayerInfo>& /*helpedFriend*/) { notBuilt(); }
    /// An own sale that nobody took finds a buyer, unless the backend knows of one meanwhile.
    void sellItemToNpc(int slotIndex);
    /// From a reply; nothing when there are none.
    void loadPendingActions(const Value& pendingActions)
    {
        if (pendingActions.size() > 0)
            notBuilt();
    }
    std::vector<std::string> getCompletedPendingActionIds() const { return {}; }
};

} // namespace zezuvuro
