#pragma once

#include "corvex/utils/Debugger.h"

#include <gtest/gtest.h>

/// Records what is logged for as long as it exists. A test that expects a line of level ERROR has one; without it such
/// a line fails the test.
class LogRecorder : public corvex::LogListener {
public:
    LogRecorder() { ++_count; }
    ~LogRecorder() override { --_count; }
    static bool isRecording() { return _count; }

    /// All lines, each with its end.
    const std::string& text() const { return _text; }
    bool has(std::string_view part) const { return _text.find(part) != std::string::npos; }
    void clear() { _text.clear(); }

private:
    void onLog(const corvex::LogLine& line) override { _text += line.toString() + "\n"; }

    std::string _text;
    static inline int _count = 0;
};
