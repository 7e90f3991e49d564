#pragma once

#include "base/Callback.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace device {

using namespace base;

struct WorkerJob;

/// Work on its way. dispose() forgets it: its end is not reported.
class WorkerTask : public Object {
protected:
    void onDispose() override;

private:
    friend class Workers;

    std::function<void(std::string error)> _report;
    std::shared_ptr<WorkerJob> _job;
};

/// Takes work that would make a frame late to other threads. No object, Value, Callback or Name may go there: the work
/// gets plain data of its own and gives back plain data.
class Workers : public Object {
public:
    Workers();
    ~Workers() override;

    /// What became of it: a result, or the message of the Error that it threw.
    template <class Result> struct Outcome {
        std::optional<Result> result;
        std::string error;
    };
    /// `onEnd` is called in a later poll().
    template <class Result> Ref<WorkerTask> run(std::function<Result()> work, Callback<void(Outcome<Result>&)> onEnd)
    {
        auto outcome = std::make_shared<Outcome<Result>>();
        return start([work = std::move(work), outcome] { outcome->result = work(); },
            [onEnd = std::move(onEnd), outcome](std::string error) {
                outcome->error = std::move(error);
                onEnd(*outcome);
            });
    }
    /// Hands out what has ended, in the order in which it ended.
    virtual void poll();
    /// Blocks until all work that was started has ended. poll() still has to hand it out.
    void waitForAll();

protected:
    using Jobs = std::vector<std::shared_ptr<WorkerJob>>;
    Jobs takeEnded();
    void handOut(const Jobs& ended);
    void onDispose() override;

private:
    struct Pool;

    Ref<WorkerTask> start(std::function<void()> work, std::function<void(std::string error)> report);

    std::unique_ptr<Pool> _pool;
    std::vector<Ref<WorkerTask>> _tasks;
};

} // namespace device
