#pragma once

#include "backend/Content.h"

namespace backend {

/// The tunables that the backend enforces between players. The defaults are the game's.
class Rules {
public:
    explicit Rules(const Content& content);

    /// Negative while following is switched off.
    int followingLimit() const { return tunable("redorovFollowingLimit", -1); }
    int defaultMessagingPermission() const { return tunable("redorovDefaultMessagingPermission", 2); }
    bool isMessagingDisabled() const { return tunable("disableRedorovMessaging", 0) != 0; }
    /// Both count from one friend rollover to the next.
    int maxHelps() const { return tunable("maxFriendActions", 5); }
    int maxHelpsPerFarm() const { return tunable("maxActionsPerFriend", 1); }
    double rolloverIntervalMillis() const;
    double lastRolloverMillis(double nowMillis) const;
    bool isKarmaDisabled() const { return tunable("disableKarma", 0) != 0; }
    int karmaLevel() const;

    /// 4 to 20 of a-z, 0-9 and single blanks between them, neither reserved nor with a banned word.
    bool isAllowedName(const std::string& name) const;
    /// Those of the game's own characters, in lower case.
    bool isReservedName(const std::string& name) const;

private:
    int tunable(std::string_view name, int otherwise) const;

    base::Value _rules;
};

} // namespace backend
