#pragma once

#include "zezuvuro/core/social/FriendObject.h"
#include "zezuvuro/ui/widget/Portrait.h"

namespace zezuvuro {

// How the bud book's screens show players and what they have written.

/// Both fill the items "portrait" and "levelDisplay" of `parent`.
void showOwnPlayer(SpriteBase& parent, bool opensProfile);
void showOtherPlayer(SpriteBase& parent, const FriendObject& user, const Portrait::Link& link = {});
Portrait::Link profileLink(const Ref<FriendObject>& user);

/// True if the farm is linked to an account of the social platform, and the player is logged in to it.
bool isConnected();

/// Their name, or a stand-in if they have not chosen one.
std::string displayName(const FriendObject& user);
/// The filtered status, or the note that the player has blocked them.
std::string displayStatus(const FriendObject& user);
/// Fills the items "timeStamp" and "dateStamp" of `parent`.
void showTimeOfMessage(SpriteBase& parent, double unixMillis);

/// Visits their farm, and closes all full screens once it is there.
void visitPlayer(const FriendObject& user, bool toGrowRoom = false);

} // namespace zezuvuro
