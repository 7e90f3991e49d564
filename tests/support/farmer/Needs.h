#pragma once

#include "base/Value.h"
#include "zezuvuro/data/serialization/quests/QuestInfo.h"

#include <map>
#include <string>
#include <vector>

namespace zezuvuro {

using namespace base;

/// Mill, bakery and all others that make goods, in the order in which they open.
std::vector<std::string> productionBuildings();

/// One condition that a quest still waits for.
struct Goal {
    std::string kind; ///< Its class, as in the quest's record: "HarvestCondition".
    Value args;       ///< Its parameters there.
    int remaining = 0;

    bool is(std::string_view aKind) const { return kind == aKind; }
    std::string arg(std::string_view key) const;
};

/// A quest that runs now, with the title of its row in the list: regular ones, and those of chains of limited time.
struct ListedQuest {
    Ref<QuestInfo> quest;
    std::string title;
};
std::vector<ListedQuest> listedQuests();

/// Those of the quest's step; none while it waits for its claim.
std::vector<Goal> openGoals(const QuestInfo& quest);
/// The same of all listed quests, the oldest first.
std::vector<Goal> openGoals();

using Goods = std::map<std::string, int, std::less<>>;

/// Whether the farm grows or makes it.
bool canMake(std::string_view item);

/// What orders, visitors and quests ask for.
Goods askedGoods();
/// The same without what the stash holds, down to the plants that the goods are made of.
Goods lackingGoods();

} // namespace zezuvuro
