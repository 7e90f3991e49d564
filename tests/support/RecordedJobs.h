#pragma once

#include "tests/support/SmallWorld.h"
#include "zezuvuro/core/quests/JobChainManager.h"

#include <set>

namespace zezuvuro {

/// Jobs that workers have brought, by the character they stand under. Without it, nobody in a SmallWorld has a job:
///
///     SmallWorld world;
///     const Ref<RecordedJobs> jobs = RecordedJobs::in(world);
struct RecordedJobs : JobChainManager {
    static Ref<RecordedJobs> in(SmallWorld& world)
    {
        world.define(R"({"JobItemSettings": {"mint": {"0": {"min": 2, "max": 4}}}})");
        auto jobs = make<RecordedJobs>();
        Runtime::current().provide<JobChainManager>(jobs);
        return jobs;
    }

    void activateJobChain(const Ref<Object>&, std::string_view character, std::string_view) override
    {
        characters.emplace(character);
    }
    void removeActiveQuestByCharacter(std::string_view character) override { characters.erase(std::string(character)); }

    std::set<std::string> characters;
};

} // namespace zezuvuro
