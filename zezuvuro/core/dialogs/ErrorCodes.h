#pragma once

#include <span>
#include <string_view>

namespace zezuvuro {

/// What the dialog of an error leads to.
enum class ErrorKind {
    notice,      ///< Back to the game.
    softRestart, ///< The player is loaded again.
    fullRestart, ///< Everything is.
    connection,  ///< Everything is, once the player has seen to the connection.
};

/// An error that players and support staff know by its id.
struct ErrorInfo {
    std::string_view id;
    ErrorKind kind;
    std::string_view title; ///< Ids of texts.
    std::string_view message;
    std::string_view source = {};             ///< In analytics. Without one, only `connection` errors are reported.
    std::string_view picture = "dialog_oops"; ///< One that the app carries.
};

struct ErrorCodes {
    static std::span<const ErrorInfo> all();
    /// "DEFAULT_ERROR" for an id that is unknown.
    static const ErrorInfo& find(std::string_view id);
};

} // namespace zezuvuro
