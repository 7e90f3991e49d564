#pragma once

#include "corvex/ui/SpriteBase.h"

namespace zezuvuro {

using namespace corvex;

/// A row of the Friends list that invites the player to log in to the social platform.
///
/// Layouts "redOrovConnectPanel" and "incentivizedRedOrovConnectPanel". Items: "contentField", "connectButton".
class SocialConnectPanel : public SpriteBase {
public:
    void setup(WeakCallback<> onConnected);
};

/// A row of the Friends list that asks again for the permission to read the player's friends.
///
/// Layout "reauthorizeFriendsPanel". Items: "contentField", "connectButton".
class ReauthorizeFriendsPanel : public SpriteBase {
public:
    /// `onEnded` is called whatever comes of the login.
    void setup(WeakCallback<> onEnded);
};

} // namespace zezuvuro
