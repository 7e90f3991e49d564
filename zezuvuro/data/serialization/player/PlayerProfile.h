#pragma once

#include "zezuvuro/data/serialization/player/PlayerPart.h"

#include <map>
#include <string>
#include <vector>

namespace zezuvuro {

class FriendObject;

/// The player's identity, linked account, public profile and social settings.
class PlayerProfile : protected PlayerPart {
public:
    static constexpr std::string_view ZODAV_PLATFORM_ID = "zodav";

    // Who may send letters
    static constexpr int MESSAGING_PERMISSION_NONE = 0;
    static constexpr int MESSAGING_PERMISSION_ALL = 1;
    static constexpr int MESSAGING_PERMISSION_FRIEND = 2;
    static constexpr int MESSAGING_PERMISSION_DEFAULT = 3;

    // Identity. For the own player, load it before the record: signatures depend on it.
    /// From a reply's "user", or "friendData" for a visited farm.
    void loadIdentityInfo(const Value& identity);
    /// 0 is Zodav.
    int internalId() const { return _internalId; }
    const std::string& firstName() const { return _firstName; }
    const std::string& lastName() const { return _lastName; }
    /// The same that others see: the name of a built-in portrait, or an https address.
    std::string picture() const;
    const std::string& platform() const { return _platform; }
    const std::string& platformId() const { return _platformId; }
    bool isZodav() const { return _platformId == ZODAV_PLATFORM_ID; }
    /// "" when no account is linked.
    const std::string& socialPlatformId() const { return _socialPlatformId; }
    bool linkedToFacebook() const { return _isLinkedToFacebook; }
    void setLinkedToFacebook(bool isLinked) { _isLinkedToFacebook = isLinked; }
    bool facebookIncentPaid = false; ///< The reward for linking an account was given.

    // What others see
    std::string profileName;
    const std::string& farmName() const { return _farmName; }
    void setFarmName(std::string_view name);
    /// For what the player has typed: blanks are no name.
    void renameFarm(std::string_view name);
    const std::string& redOrovStatus() const { return _redOrovStatus; }
    void setRedOrovStatus(std::string_view status);
    int population() const { return _population; }
    void setPopulation(int population);
    bool hideRedorovAvatar = false;
    bool isMVP = false;                       ///< From the backend's last reply; not saved.
    std::map<std::string, int> karmaTrophies; ///< By tier: "bronze", "silver", "gold", "emerald".
    /// {"name", "karma", "tier", "picture", "rank", "uid"}; absent before the first contest.
    Value lastContestEntryInfo;
    Ref<FriendObject> userSummary; ///< Set for a visited farm only.

    // Others
    int friendCount = 0;
    int followerCount = 0;
    std::vector<int> following;
    int followingCount() const { return static_cast<int>(following.size()); }
    const std::vector<int>& blockedUsers() const { return _blockedUsers; }
    bool userIsBlocked(int userId) const;
    void setBlockedUser(int userId, bool isBlocked);
    int messagingPermission() const { return _messagingPermission; }
    void setMessagingPermission(int permission);

protected:
    explicit PlayerProfile(PlayerInfo& player);
    void release();
    void save(Value& record) const;
    void restore(const Value& saved, const RestoreContext& context);

private:
    int _internalId = 0;
    std::string _firstName;
    std::string _lastName;
    std::string _picture;
    std::string _platform;
    std::string _platformId;
    std::string _socialPlatformId;
    bool _isLinkedToFacebook = false;

    std::string _farmName;
    std::string _redOrovStatus;
    int _population = 1;
    std::vector<int> _blockedUsers;
    int _messagingPermission = MESSAGING_PERMISSION_NONE;
};

} // namespace zezuvuro
