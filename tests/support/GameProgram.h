#pragma once

#include <cstdio>
#include <string>

namespace zezuvuro {

/// The program that ./run starts, as a process of its own with its backend, for a player whose files lie in a folder
/// that goes with this object.
///
///     GameProgram game;
///     game.start("--check");
///     game.readLine(); // "The farm is there after 400 ms."
class GameProgram {
public:
    GameProgram();
    ~GameProgram();
    GameProgram(const GameProgram&) = delete;

    void start(const std::string& options);
    /// Waits for the next one that it writes; empty when it has ended.
    std::string readLine();
    /// Reads up to the next line with this text. Throws if the program ends first.
    void waitForLine(std::string_view text);
    /// To the game and its backend, as a terminal or the end of a login does.
    void signalBoth(int signal);
    /// Gives its exit code.
    int waitForEnd();

    /// As on a new device, but for who the player is.
    void forgetDownloads();

    const std::string folder;    ///< Where it runs.
    const std::string data;      ///< Where it and its backend keep what they write.
    const std::string downloads; ///< Where it keeps what it has fetched.
    std::string output;          ///< All that was read since the last start.

private:
    std::FILE* _process = nullptr;
    int _processGroup = 0;
};

} // namespace zezuvuro
