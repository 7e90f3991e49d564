#pragma once

#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/data/static/Definition.h"

namespace zezuvuro {

/// Something to be proud of, in several tiers that ask for more and more of the same.
struct AchievementData : Definition {
    AchievementData(std::string key, const Value& data);

    const std::string id = textOr("id", key());
    /// Is never activated.
    const bool hidden = flagOr("hidden", false);
    const int numOfTiers = intOrThrow("numOfTiers");
    /// Record of the condition that all tiers share.
    const Value baseRequirement = recordOrNothing("requirement");
    // Order on the screen.
    const int typePriority = intOr("typePriority", 0);
    const int priority = intOr("priority", 0);

    /// What the tier changes in the condition's first argument; beyond the last tier, that of the last.
    Value getTierInfo(int tier) const;
    /// The same object at each call; empty beyond the last tier.
    Ref<AwardData> getTierAwardData(int tier) const;

    static Ref<AchievementData> getData(std::string_view key) { return findDefinition<AchievementData>(key); }

private:
    const std::vector<Value> _tiers = listOf<Value>("tiers");
    const std::vector<Ref<AwardData>> _awards = listOf<AwardData>("awards");
};

} // namespace zezuvuro
