#pragma once

#include <string>

/// What the player writes after ./run.
struct Options {
    /// Throws when it does not understand one.
    Options(int count, char** arguments);

    std::string environment = "prod";
    bool isLogged = false;
    std::string backend; ///< A file with its address and keys; empty for one of the game's own.
    bool isCheck = false;
    std::string picture; ///< To write one and end.
    double seconds = 5;  ///< Before that.
};
