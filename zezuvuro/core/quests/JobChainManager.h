#pragma once

#include "corvex/core/Runtime.h"
#include "zezuvuro/core/NotBuilt.h"
#include "zezuvuro/core/save/KeptState.h"

#include <string_view>

namespace zezuvuro {

using namespace corvex;

/// The jobs that workers bring, each registered under its character's key.
class JobChainManager : public KeptState {
public:
    static constexpr Life life = Life::process;
    static Ref<JobChainManager> instance() { return Runtime::current().service<JobChainManager>(); }

    /// `worker` is the key of the worker's definition.
    virtual void activateJobChain(
        const Ref<Object>& /*jobChain*/, std::string_view /*character*/, std::string_view /*worker*/)
    {
        notBuilt();
    }
    /// Drops the job, if there is one.
    virtual void removeActiveQuestByCharacter(std::string_view character)
    {
        if (_saved.isRecord() && _saved["activeChains"].isRecord())
            _saved["activeChains"].remove(character);
    }
};

} // namespace zezuvuro
