#include "device/Workers.h"

#include "base/Error.h"

#include <algorithm>
#include <atomic>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

namespace device {

struct WorkerJob {
    int number = 0; // They are counted as they are started.
    std::function<void()> work;
    std::string error;
    std::atomic<bool> isCancelled = false;
};

struct Workers::Pool {
    Pool()
    {
        const unsigned cores = std::thread::hardware_concurrency();
        for (unsigned i = 0; i < std::clamp(cores, 2u, 5u) - 1; ++i) // One core is the game's.
            threads.emplace_back([this] { run(); });
    }
    ~Pool()
    {
        {
            const std::lock_guard lock(mutex);
            isEnding = true;
            waiting.clear();
        }
        wake.notify_all();
        for (std::thread& thread : threads)
            thread.join();
    }

    void run()
    {
        std::unique_lock lock(mutex);
        while (true) {
            wake.wait(lock, [this] { return isEnding || !waiting.empty(); });
            if (isEnding)
                return;
            const std::shared_ptr<WorkerJob> job = std::move(waiting.front());
            waiting.pop_front();
            lock.unlock();
            if (!job->isCancelled)
                runJob(*job);
            lock.lock();
            ended.push_back(job);
            if (--unfinished == 0)
                allEnded.notify_all();
        }
    }
    static void runJob(WorkerJob& job)
    {
        try {
            job.work();
        } catch (const std::exception& failure) {
            job.error = failure.what();
        }
        job.work = nullptr;
    }

    std::mutex mutex;
    std::condition_variable wake;
    std::deque<std::shared_ptr<WorkerJob>> waiting;
    std::vector<std::shared_ptr<WorkerJob>> ended;
    std::condition_variable allEnded;
    int started = 0;
    int unfinished = 0;
    bool isEnding = false;
    std::vector<std::thread> threads;
};

void WorkerTask::onDispose()
{
    _job->isCancelled = true;
    _report = nullptr;
    Object::onDispose();
}

Workers::Workers() = default;
Workers::~Workers() = default;

Ref<WorkerTask> Workers::start(std::function<void()> work, std::function<void(std::string)> report)
{
    if (!_pool)
        _pool = std::make_unique<Pool>();
    auto task = make<WorkerTask>();
    task->_job = std::make_shared<WorkerJob>();
    task->_job->work = std::move(work);
    task->_report = std::move(report);
    _tasks.push_back(task);
    {
        const std::lock_guard lock(_pool->mutex);
        task->_job->number = ++_pool->started;
        _pool->waiting.push_back(task->_job);
        ++_pool->unfinished;
    }
    _pool->wake.notify_one();
    return task;
}

void Workers::poll()
{
    handOut(takeEnded());
}

Workers::Jobs Workers::takeEnded()
{
    if (_tasks.empty())
        return {};
    const std::lock_guard lock(_pool->mutex);
    return std::exchange(_pool->ended, {});
}

void Workers::handOut(const Jobs& ended)
{
    for (const std::shared_ptr<WorkerJob>& job : ended) {
        const auto place =
            std::find_if(_tasks.begin(), _tasks.end(), [&](const auto& task) { return task->_job == job; });
        if (place == _tasks.end())
            continue;
        const Ref<WorkerTask> task = *place;
        _tasks.erase(place);
        if (const auto report = std::exchange(task->_report, nullptr))
            guard([&] { report(std::move(job->error)); });
        task->dispose();
    }
}

void Workers::waitForAll()
{
    if (!_pool)
        return;
    std::unique_lock lock(_pool->mutex);
    _pool->allEnded.wait(lock, [this] { return _pool->unfinished == 0; });
    std::ranges::sort(
        _pool->ended, {}, [](const auto& job) { return job->number; }); // Not by which thread was quicker.
}

void Workers::onDispose()
{
    for (const Ref<WorkerTask>& task : std::exchange(_tasks, {}))
        task->dispose();
    _pool = nullptr;
    Object::onDispose();
}

} // namespace device
