#pragma once

#include "backend/FatalRefusal.h"

#include <deque>
#include <map>
#include <string>

namespace backend {

/// Counts who begins new farms, so that a changed game cannot fill the disk with them.
class NewFarms {
public:
    static constexpr std::size_t mostPerHour = 100; ///< From one network address; a school has one in common.

    /// Throws if this address has begun too many in the last hour. An empty one is this machine's own.
    void note(const std::string& client, double nowMillis)
    {
        constexpr double hourMillis = 60 * 60 * 1000.0;
        std::erase_if(_begun, [&](const auto& entry) { return entry.second.back() <= nowMillis - hourMillis; });
        if (client.empty())
            return;
        std::deque<double>& times = _begun[client];
        while (!times.empty() && times.front() <= nowMillis - hourMillis)
            times.pop_front();
        if (times.size() >= mostPerHour)
            throw FatalRefusal("TOO_MANY_NEW_FARMS");
        times.push_back(nowMillis);
    }

private:
    std::map<std::string, std::deque<double>> _begun;
};

} // namespace backend
