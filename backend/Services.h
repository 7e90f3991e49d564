#pragma once

#include "backend/Content.h"
#include "backend/PlayerStore.h"
#include "backend/SignedForm.h"

namespace backend {

/// What games ask for. One request after the other: whoever calls this from several threads lets only one in at a time.
class Services {
public:
    Services(PlayerStore& players, Content& content) : _players(players), _content(content) {}

    /// The reply as JSON. What went wrong stands in its member "error", as games read it. `address` is the one under
    /// which the game found this backend.
    std::string answer(std::string_view path, std::string_view form, const std::string& address);

private:
    std::string find(std::string_view path, const SignedForm& form, const std::string& address);

    std::string getUserData(const SignedForm& form);
    std::string getFriendData(const SignedForm& form);
    std::string saveUserData(const SignedForm& form);

    PlayerStore& _players;
    Content& _content;
};

} // namespace backend
