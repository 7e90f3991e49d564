#pragma once

#include "base/Value.h"

namespace zezuvuro {

/// Opens an address from the game settings in the device's browser, with the record `query` added to it. An address
/// that is empty, or that is no link, opens nothing.
void openLink(const std::string& address, const base::Value& query = {});

/// What the help and feedback pages are told: the supportId() as "platformId", and of the device "platform", "version",
/// "deviceModel" and "deviceOS".
base::Value deviceQuery();

/// By which support finds the player: their uid, since whoever has the device's id can take over the farm. Before the
/// player is loaded it is that of the last start, and empty if there was none.
std::string supportId();
/// For the next start.
void keepSupportId();

} // namespace zezuvuro
