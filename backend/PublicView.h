#pragma once

#include "base/Value.h"

#include <optional>
#include <string>
#include <string_view>

// What a player may learn about another one. Every reply about another player is made with these.
//
// A device's id opens its farm, so it never reaches another player. To others, a player has the platform "player" and
// the uid, as a text, for an id.
namespace backend {

using base::Value;

constexpr std::string_view publicPlatform = "player";
/// Friends on the social platform know each other's ids there, so such an id finds a farm, but never opens it.
constexpr std::string_view socialPlatform = "facebook";
constexpr int zodavUid = 0;

/// Returns nothing for another platform, and for an id that is not a uid exactly as PublicProfile writes it.
std::optional<int> uidOfPublicId(std::string_view platform, std::string_view id);

/// A player's portrait: one of the game's own pictures, the same for everybody who sees it.
std::string avatarOf(int uid);

/// One player as another one, the viewer, sees them. See Profiles.
struct PublicProfile {
    std::string platformId() const { return std::to_string(uid); }
    /// The profile name, or else the farm's, unless that would pass for somebody else's.
    std::string name() const;
    std::string picture() const { return avatarOf(uid); }
    bool hidesAvatar() const;

    /// For lists of players.
    Value summary() const;
    /// For the head of a visit.
    Value identity() const;
    /// The few members that an advert or a leaderboard's line shows. They call the picture differently.
    Value badge(std::string_view pictureKey) const;

    int uid = 0;
    std::string profileName;
    double playedAtMillis = 0;
    Value card; ///< From the saved record: "farmName", "status", "level" and more.
    int followerCount = 0;
    int blockedViewer = 0; ///< The viewer's uid if this player has blocked them.
    bool followsViewer = false;
    double helpUntil = -1; ///< When the last plant that waits for help is grown, in Unix seconds; -1 if none waits.
    bool isFarmNamedLikePlayer = false;
};

/// The part of a saved record that a visit shows. It has only the keys on a list, so a new key is private at first.
Value recordForVisitor(const Value& record, int visitorUid);

/// Names the plot of a help request, {"floorIndex", "plotIndex"}, among a farm's pending actions.
std::string helpCheckId(const Value& request);

} // namespace backend
