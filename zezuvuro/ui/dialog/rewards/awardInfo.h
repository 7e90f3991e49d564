#pragma once

#include <string_view>

namespace zezuvuro {

/// True for the award types that have a dialog about them, such as "card" and "gachaChest".
bool hasAwardInfo(std::string_view type);

/// Opens that dialog above all others, only to look at. Does nothing for any other type.
void openAwardInfo(std::string_view type, std::string_view item);

} // namespace zezuvuro
