#include "backend/RefusalLog.h"

#include "base/Text.h"

#include <algorithm>
#include <poll.h>
#include <unistd.h>
#include <utility>

namespace backend {

namespace {

/// One line, whatever strangers have sent.
std::string lineOf(std::string_view path, std::string_view problem)
{
    constexpr std::size_t mostBytes = 200;
    std::string line = base::concat({path, ": ", problem}).substr(0, mostBytes);
    std::ranges::replace_if(
        line, [](unsigned char c) { return c < ' ' || c > '~'; }, '?');
    return line + "\n";
}

bool isRead()
{
    pollfd output{STDERR_FILENO, POLLOUT, 0};
    return ::poll(&output, 1, 0) == 1 && (output.revents & POLLOUT);
}

} // namespace

void RefusalLog::write(From from, std::string_view path, std::string_view problem)
{
    std::string text;
    {
        const std::lock_guard alone(_door);
        const auto now = std::chrono::steady_clock::now();
        if (now - _second >= std::chrono::seconds(1)) {
            _second = now;
            std::ranges::fill(_lines, 0);
        }
        if (_lines[static_cast<int>(from)] >= mostPerSecond || !isRead()) {
            ++_omitted;
            return;
        }
        ++_lines[static_cast<int>(from)];
        if (const int omitted = std::exchange(_omitted, 0); omitted > 0)
            text = base::concat({omitted, " more requests were refused.\n"});
    }
    text += lineOf(path, problem);
    [[maybe_unused]] const auto written = ::write(STDERR_FILENO, text.data(), text.size());
}

} // namespace backend
