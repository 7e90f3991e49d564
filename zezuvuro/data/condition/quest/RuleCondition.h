#pragma once

#include "base/ClassRegistry.h"
#include "zezuvuro/data/condition/quest/ConditionParams.h"
#include "zezuvuro/data/condition/ZeZuvuroCondition.h"

#include <array>

namespace zezuvuro {

/// One kind of quest condition, as a row of a table. A new kind is a new row in one of the files of this folder.
///
/// A condition either counts events (`amountIn`), or reads the player's state (`liveCount` and `isChangedBy`). All
/// other functions are optional.
struct ConditionRule {
    using Params = const ConditionParams&;

    std::string_view className;
    /// Beside those that all conditions have. Those with an empty key do not count.
    std::array<ConditionParameter, 7> parameters = {};
    std::array<std::string_view, 3> events = {}; ///< The global events to listen to.

    /// What an event adds to the count; 0 if it does not match.
    int (*amountIn)(Params, const Value& eventData) = nullptr;
    static int everyEvent(Params, const Value&) { return 1; }

    int (*liveCount)(Params) = nullptr;
    /// Whether the event may have changed liveCount.
    bool (*isChangedBy)(Params, const Value& eventData) = nullptr;
    /// Replaces the test that liveCount has reached "count".
    bool (*isSatisfied)(Params) = nullptr;

    std::string_view icon = "QuestIcon";
    /// Replaces `icon`, unless it returns "".
    std::string (*iconFor)(Params) = nullptr;
    std::string (*actionText)(Params) = nullptr;
    Ref<TooltipDataSource> (*tooltip)(Params) = nullptr;

    /// Completes the parameters in place, at construction.
    void (*prepare)(Value& params) = nullptr;
    /// The part of the target that the player cannot reach by playing: a new condition starts with it, and never counts
    /// less.
    int (*creditedCount)(Params) = nullptr;
    /// Replaces the unlock level of the named plant or item, which it receives.
    int (*unlockLevel)(Params, int levelOfNamedThing) = nullptr;
    std::string (*jobBoardItem)(Params) = nullptr;
};

/// A condition that follows a ConditionRule.
class RuleCondition : public ZeZuvuroCondition {
public:
    RuleCondition(const ConditionRule& rule, const Value& params);

    void activate() override;
    void deactivate() override;
    bool isSatisfied() override;
    int completeCount() const override;
    std::string iconName() const override;
    std::string actionText() const override;
    Ref<TooltipDataSource> getTooltipDataSource() const override;
    int unlockLevel() const override;
    std::string itemName() const override;

protected:
    void onConstruct() override;
    void onEvent(Event& event) override;

private:
    const ConditionRule& _rule;
    const ConditionParams _params{_data};
};

/// The registry identifies classes by their C++ type, so each row gets one.
template <const auto& rules, std::size_t row> struct RuleConditionOf final : RuleCondition {
    explicit RuleConditionOf(const Value& params = {}) : RuleCondition(rules[row], params) {}
};

/// Registers each row of a table under its class name.
template <const auto& rules> void addRuleConditions(ClassPackage& package)
{
    [&]<std::size_t... rows>(std::index_sequence<rows...>) {
        (package.add<RuleConditionOf<rules, rows>, ZeZuvuroCondition>(rules[rows].className), ...);
    }(std::make_index_sequence<std::size(rules)>());
}

void addCurrencyConditions(ClassPackage& package);
void addFarmStateConditions(ClassPackage& package);
void addGrowRoomConditions(ClassPackage& package);
void addJobConditions(ClassPackage& package);
void addMapAndSocialConditions(ClassPackage& package);
void addProductionConditions(ClassPackage& package);
void addTradeConditions(ClassPackage& package);

} // namespace zezuvuro
