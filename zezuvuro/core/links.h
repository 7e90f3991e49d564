#pragma once

#include "base/Value.h"

namespace zezuvuro {

/// Opens an address from the game settings in the device's browser, with the record `query` added to it. An address
/// that is empty, or that is no link, opens nothing.
void openLink(const std::string& address, const base::Value& query = {});

/// What the help and feedback pages are told about the device: "platformId", "platform", "version", "deviceModel" and
/// "deviceOS".
base::Value deviceQuery();

} // namespace zezuvuro
