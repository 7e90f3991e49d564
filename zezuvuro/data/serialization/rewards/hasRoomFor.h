#pragma once

#include <string_view>

namespace zezuvuro {

struct AwardData;

/// False only if the type is "stash" or "storage" and the own player's store cannot take so many more.
bool hasRoomFor(std::string_view type, int quantity);
bool hasRoomFor(const AwardData& award);

/// True for an award that asks for the gift box or does not fit into its store.
bool goesToGiftBox(const AwardData& award);

} // namespace zezuvuro
