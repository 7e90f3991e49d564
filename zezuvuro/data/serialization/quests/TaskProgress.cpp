#include "zezuvuro/data/serialization/quests/TaskProgress.h"

#include "corvex/core/ObjectConstructor.h"

#include <algorithm>

namespace zezuvuro {

namespace {

constexpr std::string_view taskKey = "task";

std::string kindOf(const ZeZuvuroCondition& task)
{
    const std::string name = ObjectConstructor::instance()->savedName(task);
    return name.substr(name.rfind(':') + 1);
}

} // namespace

Value TaskProgress::serialize(const Tasks& tasks) const
{
    Value all = Value::list();
    for (const Ref<ZeZuvuroCondition>& task : tasks) {
        const Ref<ConditionInfo> progress = task->conditionInfo();
        all.push(progress ? progress->serialize() : nullptr);
        if (progress)
            all[all.size() - 1].set(taskKey, kindOf(*task));
    }
    for (const Value& progress : _kept)
        all.push(progress.copy());
    return all;
}

void TaskProgress::deserialize(const Value& saved, const Tasks& tasks)
{
    _kept.clear();
    Tasks open = tasks;
    for (std::size_t place = 0; place < saved.size(); ++place) {
        const Value progress = saved[place];
        if (!progress.isRecord())
            continue;
        const auto takes = [&](const Ref<ZeZuvuroCondition>& task) {
            return task && task->conditionInfo() && progress[taskKey] == Value(kindOf(*task));
        };
        // Older records do not tell the kind.
        const bool isSame = place < open.size() && (takes(open[place]) || !progress.has(taskKey));
        const auto task =
            isSame ? open.begin() + static_cast<std::ptrdiff_t>(place) : std::ranges::find_if(open, takes);
        if (task == open.end()) {
            _kept.push_back(progress.copy());
        } else if (const Ref<ZeZuvuroCondition> taker = std::exchange(*task, nullptr);
            taker && taker->conditionInfo()) {
            taker->conditionInfo()->deserialize(progress);
        }
    }
}

} // namespace zezuvuro
