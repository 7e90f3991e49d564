#pragma once

#include "base/Object.h"

#include <string>

namespace corvex {

using namespace base;

/// A friend that can be picked.
struct FriendData : Object {
    FriendData(std::string friendName, std::string id, std::string portrait)
        : name(std::move(friendName)), socialId(std::move(id)), portraitUrl(std::move(portrait))
    {
    }

    std::string name;
    std::string socialId; ///< On the social platform.
    std::string portraitUrl;
    bool selected = false;
};

} // namespace corvex
