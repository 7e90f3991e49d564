#pragma once

#include "device/Workers.h"

#include <random>

namespace device {

/// Those of a slow device: each file is read and decoded, but handed out some frames later, and not in the order in
/// which it was asked for.
class SlowWorkers : public Workers {
public:
    explicit SlowWorkers(unsigned seed) : _random(seed) {}

    void poll() override
    {
        constexpr unsigned maxFrames = 40;
        for (const auto& job : takeEnded())
            _late.push_back({job, int(_random() % maxFrames)});
        Jobs due;
        std::erase_if(_late, [&](Late& each) {
            if (each.framesLeft-- > 0)
                return false;
            due.push_back(each.job);
            return true;
        });
        handOut(due);
    }

private:
    struct Late {
        std::shared_ptr<WorkerJob> job;
        int framesLeft;
    };

    std::minstd_rand _random;
    std::vector<Late> _late;
};

} // namespace device
