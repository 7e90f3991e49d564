#pragma once

#include "base/Value.h"

#include <set>
#include <string>

namespace zezuvuro {

/// The places where two records differ, a line each, like "stash/0/quantity: 3 became 4". Empty if there are none. Keys
/// that are left out may differ, wherever they stand.
std::string differences(const base::Value& before, const base::Value& after,
    const std::set<std::string_view>& leftOut = {}, const std::string& path = "");

} // namespace zezuvuro
