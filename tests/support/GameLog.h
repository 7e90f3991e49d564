#pragma once

#include "corvex/utils/Debugger.h"

#include <string>
#include <vector>

/// The log of a whole game under test. An error line, an uncaught failure or a fatal dialog fails the test, unless the
/// test has announced it:
///
///     game.log.allow("CONNECTION_ERROR");
class GameLog : public corvex::LogListener {
public:
    GameLog() { ++_count; }
    ~GameLog() override { --_count; }
    static bool exists() { return _count > 0; }

    /// From now on, errors whose line contains this text do not fail the test. The line of a fatal dialog names its
    /// error code.
    void allow(std::string part) { _allowed.push_back(std::move(part)); }
    void allowNothing() { _allowed.clear(); }

    /// All lines, each with its line break.
    const std::string& text() const { return _text; }
    /// The last few thousand characters, for failure messages.
    std::string_view tail() const;
    bool has(std::string_view part) const { return _text.find(part) != std::string::npos; }
    void clear() { _text.clear(); }

private:
    void onLog(const corvex::LogLine& line) override;

    std::string _text;
    std::vector<std::string> _allowed;
    static inline int _count = 0;
};
