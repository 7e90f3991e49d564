#pragma once

#include "base/Value.h"

#include <optional>
#include <string_view>

// What a player may learn about another one. Every reply that tells of somebody else is made with these functions.
//
// A device's id opens its farm, so it never reaches another player. To others, a player has the platform "player" and
// the uid, as a text, for an id.
namespace backend {

using base::Value;

constexpr std::string_view publicPlatform = "player";

/// Returns nothing for another platform, and for an id that is not a uid exactly as publicIdentity() writes it.
std::optional<int> uidOfPublicId(std::string_view platform, std::string_view id);

/// uid, platform, platformId, platforms, firstName, lastName and picture of the player with this saved record.
Value publicIdentity(int uid, const Value& record);

/// The part of a saved record that a visit shows. It has only the keys on a list, so a new key is private at first.
Value recordForVisitor(const Value& record, int visitorUid);

} // namespace backend
