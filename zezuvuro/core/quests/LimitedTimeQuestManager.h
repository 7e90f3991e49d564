#pragma once

#include "corvex/core/Runtime.h"
#include "zezuvuro/core/save/KeptState.h"

namespace zezuvuro {

using namespace corvex;

/// Chains of quests that are there for some days only.
class LimitedTimeQuestManager : public KeptState {
public:
    static constexpr Life life = Life::process;
    static Ref<LimitedTimeQuestManager> instance() { return Runtime::current().service<LimitedTimeQuestManager>(); }

    /// Files the definitions that come with the settings: two records, by key.
    void updateQuestChains(const Value& chains, const Value& quests);
};

} // namespace zezuvuro
