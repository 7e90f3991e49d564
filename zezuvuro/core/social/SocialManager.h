#pragma once

#include "base/Callback.h"
#include "corvex/core/Runtime.h"
#include "zezuvuro/core/NotBuilt.h"
#include "zezuvuro/core/social/FriendObject.h"

#include <vector>

namespace zezuvuro {

using namespace corvex;

/// The player's friends, on the social platform and in the game.
class SocialManager : public Object {
public:
    static constexpr Life life = Life::process;
    static Ref<SocialManager> instance() { return Runtime::current().service<SocialManager>(); }

    SocialManager();

    /// The neighbour whom nobody plays.
    const Ref<FriendObject>& zodav() const { return _zodav; }
    Ref<FriendObject> getRandomNPC() const { return _zodav; }
    /// Zodav first.
    std::vector<Ref<FriendObject>> facebookFriends() const { return {_zodav}; }

    /// Whether the player is logged in to the social platform. There is no such login yet.
    bool checkAuth() const { return false; }
    void logout() {}
    void updateFriends(Callback<void(bool isUpdated)> onDone);

    // Followers are not loaded yet.
    virtual bool isFollower(int /*uid*/) const { return false; }
    bool isFriendOrFollower(int uid) const { return isFollower(uid); }
    /// Both update the player's `following` before they call back.
    virtual void followUser(int /*uid*/, Callback<void(bool isAnswered)> /*callback*/) { notBuilt(); }
    virtual void unfollowUser(int /*uid*/, Callback<void(bool isRemoved)> /*callback*/) { notBuilt(); }

    bool isSharingSupported() const;
    /// Opens the platform's dialog to share a link. Where sharing is not supported, nothing happens or is called.
    void shareContent(const std::string& contentUrl, Callback<> onComplete = {});

private:
    Ref<FriendObject> _zodav;
};

} // namespace zezuvuro
