#pragma once

#include "base/Hold.h"
#include "corvex/core/Runtime.h"
#include "device/SocialPlatform.h"
#include "zezuvuro/core/social/FriendObject.h"

#include <vector>

namespace corvex {
class Response;
}
namespace stage {
class DisplayObject;
}

namespace zezuvuro {

using namespace corvex;

/// The people whom the player knows, and the login to the social platform.
///
/// Friends are Zodav and those of the player's friends on the social platform who play. Followers and the following
/// are players of this game, named by uid. To open somebody's farm, see visitFriend() in `ui/flow/Visits.h`.
class SocialManager : public Object {
public:
    using Friends = std::vector<Ref<FriendObject>>;

    static constexpr Life life = Life::process;
    static Ref<SocialManager> instance() { return Runtime::current().service<SocialManager>(); }

    SocialManager();
    /// Prepares the platform and Zodav's record. Call it when the settings have loaded.
    void setup();
    /// At a restart, after which another player may be loaded.
    void reset();

    // The lists

    /// The neighbour who is played by the game.
    const Ref<FriendObject>& zodav() const { return _zodav; }
    Ref<FriendObject> getRandomNPC() const { return _zodav; }
    /// Zodav first.
    Friends facebookFriends() const { return _friends; }
    Friends followers() const { return _followers; }
    Friends following() const { return _following; }
    /// The number of Zodav's friends, from the last updateFriends().
    int zodavFriends() const { return _zodavFriends; }

    /// Reloads all three lists. They stay as they are if that fails.
    void updateFriends(Callback<void(bool isUpdated)> onDone = {});
    void updateFollowers(Callback<> onComplete = {}, Callback<> onFailed = {});
    void updateFollowing(Callback<> onComplete = {}, Callback<> onFailed = {});

    /// True for Zodav's uid 0 as well.
    bool isFriend(int uid) const;
    bool isFollower(int uid) const;
    bool isFollowing(int uid) const;
    bool isFriendOrFollower(int uid) const { return isFriend(uid) || isFollower(uid); }
    // These search friends, followers and the following, and return null if there is no match.
    Ref<FriendObject> getFriendByPlatformId(std::string_view id) const;
    /// Only for a uid above 0.
    Ref<FriendObject> getFriendByUid(int uid) const;
    Ref<FriendObject> findExistingFriendData(int uid) const;

    // Other players

    /// Both update the player's `following` before they call back, and throw for a uid below 1.
    virtual void followUser(int uid, Callback<void(bool isAnswered)> callback);
    virtual void unfollowUser(int uid, Callback<void(bool isRemoved)> callback);
    /// Asks what the backend knows of this player now, and loads it into `user`. `onDone` is also called if that fails.
    void updateUser(const Ref<FriendObject>& user, Callback<> onDone = {});
    /// From a summary of the backend's. Also notes whether they follow the player.
    Ref<FriendObject> readUser(const Value& summary);
    /// Finds a player by their whole profile name. It may be the own player.
    void getUserByName(const std::string& username, Callback<void(const Ref<FriendObject>&)> onFound,
        Callback<> onNotFound, Callback<> onFailed = {});
    /// Both change the player's record whatever the backend answers, and ignore a uid below 1.
    void blockUser(int userId, const std::string& reason, const std::string& comment);
    void unblockUser(int userId);

    // The social platform (SocialLogin.cpp)

    bool isLoginSupported() const;
    /// True if the player is logged in to the social platform.
    bool checkAuth() const;
    /// True if the game may read the player's profile and friends.
    bool checkPermissions() const;
    std::string getAuthToken() const;
    /// Logs in and links this farm to the account. If the account has a farm already, the player chooses one of the
    /// two; when it is the other one, the game restarts and neither callback is called.
    void login(Callback<> onSuccess, Callback<> onFailure = {});
    /// Asks for the permissions again and reloads the friends.
    void reauthorize(Callback<void(bool isUpdated)> callback);
    void logout();
    /// Pays the reward for linking, if a change to the account's farm has left it open. Call it when the farm shows.
    void payPendingConnectReward();

    bool isSharingSupported() const;
    /// Opens the platform's dialog to share a link. Where sharing is not supported, nothing happens or is called.
    void shareContent(const std::string& contentUrl, Callback<> onComplete = {});
    /// Shares a picture of the object, or with null of the whole stage.
    void shareScreenshot(const Ref<stage::DisplayObject>& object, std::string_view analyticSource);

private:
    void fillZodav();
    void noteWhetherFollower(const Ref<FriendObject>& user, const Value& summary);
    void takePlatformFriends(const Value& entries);
    void updateFriendsUserData(Callback<void(bool)> onDone);
    void onFriendsLoadSuccess(const Value& reply);
    void updateList(
        std::string_view service, std::string_view key, Friends& list, Callback<> onComplete, Callback<> onFailed);

    // SocialLogin.cpp
    static device::SocialPlatform& platform();
    void setUpPlatform();
    bool startPlatformLogin();
    void onPlatformLoginEnded(device::SocialPlatform::LoginResult result);
    void onLoginSuccess();
    void onReauthorized(bool isLoggedIn);
    void updatePermissions(Callback<> callback = {});
    void onAccountChecked(const Response& response);
    enum class Farm { ofDevice, ofAccount };
    void switchAccount(Farm chosen);
    void finishLogin();
    void failLogin();
    void checkIncentivePaid();

    Ref<FriendObject> _zodav;
    Friends _friends;
    Friends _platformFriends; // Of the social platform, whether they play or not.
    Friends _followers;
    Friends _following;
    int _zodavFriends = 0;

    std::vector<std::string> _grantedPermissions;
    bool _isWatchingLogins = false; // Any login is taken as the player's, also one with another account.
    bool _isLoggingIn = false;
    bool _isReauthorizing = false;
    Callback<> _onLoginSuccess;
    Callback<> _onLoginFailure;
    Callback<> _onPermissions;
    Callback<void(bool)> _onReauthorized;
    Ref<Hold> _switchSaveBlock;
    bool _isConnectRewardPending = false;
};

} // namespace zezuvuro
