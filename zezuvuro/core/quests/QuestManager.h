#pragma once

#include "corvex/core/Runtime.h"
#include "zezuvuro/core/NotBuilt.h"
#include "zezuvuro/core/save/KeptState.h"

#include <string_view>

namespace zezuvuro {

using namespace corvex;

/// The quests of the player.
class QuestManager : public KeptState {
public:
    static constexpr Life life = Life::process;
    static Ref<QuestManager> instance() { return Runtime::current().service<QuestManager>(); }

    /// The quest that runs under this key, the key of the worker who gives it for example.
    Ref<Object> getActiveQuest(std::string_view /*key*/) { notBuilt(); }
};

} // namespace zezuvuro
