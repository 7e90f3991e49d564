#include "tests/support/GameLog.h"

#include "tests/support/CpuTime.h"

#include <algorithm>

#include <gtest/gtest.h>

namespace {

/// DialogUtil logs this before every dialog that stops the game.
constexpr std::string_view fatalDialogLine = "The game shows the error ";
constexpr std::size_t tailLength = 3000;

} // namespace

std::string_view GameLog::tail() const
{
    return std::string_view(_text).substr(std::max(_text.size(), tailLength) - tailLength);
}

void GameLog::onLog(const corvex::LogLine& line)
{
    const zezuvuro::CpuTime::OwnWork ownWork;
    const std::string text = line.toString();
    _text += text + "\n";
    if (line.level != corvex::Debugger::LEVEL_ERROR && !line.text.starts_with(fatalDialogLine))
        return;
    if (std::ranges::none_of(_allowed, [&](const std::string& part) { return text.find(part) != text.npos; }))
        ADD_FAILURE() << "Not announced with log.allow(): " << text;
}
