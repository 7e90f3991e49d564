#pragma once

#include "backend/Content.h"

#include <mutex>

namespace backend {

/// Stands between the game and the backend of a friend, who keeps its farm and may have another version of the game.
/// It passes all requests on, but puts the content that the game's own program fits in place of the friend's.
class Relay {
public:
    /// `address` is the friend's.
    Relay(std::string address, const Content& content) : _address(std::move(address)), _content(content) {}

    /// See Services::answer(). Throws when there is no answer.
    std::string answer(
        std::string_view path, const std::string& form, const std::string& address, const std::string& client);

private:
    std::string _address;
    const Content& _content;
    std::mutex _door; ///< Values and their names are made for one thread.
};

} // namespace backend
