#pragma once

#include "zezuvuro/data/condition/ZeZuvuroCondition.h"

#include <vector>

namespace zezuvuro {

/// The saved progress in the tasks of a quest's step or an achievement.
///
/// It is saved with the kind of its task, and goes only to a task of that kind: by now the content may ask for
/// something else. What nothing asks for any more is kept, in case that is taken back.
class TaskProgress {
public:
    using Tasks = std::vector<Ref<ZeZuvuroCondition>>;

    /// One entry for each task, which is null for those without progress, and then the kept ones.
    Value serialize(const Tasks& tasks) const;
    void deserialize(const Value& saved, const Tasks& tasks);
    void clear() { _kept.clear(); }

private:
    std::vector<Value> _kept;
};

} // namespace zezuvuro
