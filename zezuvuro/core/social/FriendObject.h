#pragma once

#include "base/Value.h"

#include <limits>
#include <string>

namespace zezuvuro {

using namespace base;

/// Another player, as any screen shows them.
class FriendObject : public Object {
public:
    static constexpr int unknown = -1;

    /// From a summary of the backend's, which serves both loaders.
    static Ref<FriendObject> fromSummary(const Value& summary);
    /// Reads a record's "outOfDate", which a tunable may overrule.
    static bool isOutOfDate(const Value& record);

    void loadSummary(const Value& summary);
    /// Who they are on the social platform: "platform_id", "platform", "profilePic", "name", "first_name", "last_name".
    void loadSocialData(const Value& record);
    /// What the game knows of them: "uid", "farmName", "level" and more.
    void loadUserData(const Value& record);

    const std::string& platformId() const { return _platformId; }
    const std::string& platform() const { return _platform; }
    /// An address, or the name of a picture of ours.
    const std::string& profilePic() const { return _profilePic; }
    /// The name that they chose in the game, or else the one that they have on the social platform.
    const std::string& name() const { return _shownName.empty() ? _socialName : _shownName; }
    const std::string& firstName() const { return _firstName; }
    const std::string& lastName() const { return _lastName; }

    /// `unknown` until user data was loaded; 0 for Zodav.
    int uid() const { return _uid; }
    const std::string& farmName() const { return _farmName; }
    int population() const { return _population; }
    int friendCount() const { return _friendCount; }
    int followerCount() const { return _followerCount; }
    int level() const { return _level; }
    const std::string& status() const { return _status; }
    /// Plays an older version, and cannot be visited.
    bool outOfDate() const { return _isOutOfDate; }
    /// Unix time in seconds; NaN if unknown.
    double lastLoginTimestamp() const { return _lastLoginSeconds; }
    bool needsHelp() const { return _needsHelp; }
    /// One of PlayerProfile's MESSAGING_PERMISSION constants.
    int messagingPermission() const { return _messagingPermission; }
    bool hasCrown() const { return _hasCrown; }
    bool hideRedorovAvatar() const { return _hidesAvatar; }

    /// True if they have deleted their farm since they were shown.
    bool isGone() const { return _isGone; }
    void noteGone() { _isGone = true; }

    /// True if they have blocked the player.
    bool blockedMe() const { return _hasBlockedMe; }
    /// True if the player has blocked them.
    bool blocked() const;

private:
    std::string _platformId;
    std::string _platform;
    std::string _profilePic;
    std::string _socialName;
    std::string _firstName;
    std::string _lastName;

    std::string _shownName; // The profile name, which is stored without capitals.
    int _uid = unknown;
    std::string _farmName;
    int _population = 0;
    int _friendCount = 0;
    int _followerCount = 0;
    int _level = 0;
    std::string _status;
    bool _isOutOfDate = false;
    double _lastLoginSeconds = std::numeric_limits<double>::quiet_NaN();
    bool _needsHelp = false;
    bool _isGone = false;
    bool _hasBlockedMe = false;
    int _messagingPermission = 0;
    bool _hasCrown = false;
    bool _hidesAvatar = false;
};

} // namespace zezuvuro
