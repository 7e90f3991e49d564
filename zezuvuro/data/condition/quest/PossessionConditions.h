#pragma once

#include "zezuvuro/data/condition/ZeZuvuroCondition.h"
#include "zezuvuro/data/serialization/rewards/ItemObject.h"

namespace zezuvuro {

/// Satisfied while the player owns "count" of one of the "itemIds". With several ids one is picked at random, and
/// conditionInfo() saves the pick; with a single id conditionInfo() is null.
class PossessionCondition : public ZeZuvuroCondition {
public:
    bool isSatisfied() override { return completeCount() >= targetCount(); }
    Ref<ConditionInfo> createInfo() override { return nullptr; }

protected:
    /// Throws unless there is an id and all of them are valid.
    PossessionCondition(const Value& params, std::string_view className, bool (*isValidId)(std::string_view));
    std::string pickedId() const;
};

/// Asks for goods. The quest step takes them from the player when it is claimed.
class HasItemCondition : public PossessionCondition {
public:
    explicit HasItemCondition(const Value& params);

    /// The item and the wanted quantity.
    Ref<ItemObject> itemObject() const { return make<ItemObject>(pickedId(), targetCount()); }

    int completeCount() const override { return ItemObject::getOwnedQuantity(pickedId()); }
    std::string iconName() const override { return itemObject()->icon(); }
    std::string actionText() const override { return itemObject()->name(); }
    Ref<TooltipDataSource> getTooltipDataSource() const override;

protected:
    void onEvent(Event& event) override;
};

/// Asks for a balance of "coins" or "zizazuvi". Nothing is taken.
class HasCurrencyCondition : public PossessionCondition {
public:
    explicit HasCurrencyCondition(const Value& params);

    std::string currencyType() const { return pickedId(); }
    int currencyAmount() const { return targetCount(); }

    int completeCount() const override;
    std::string iconName() const override { return isCoins() ? "RewardCoins" : "RewardPremiumBucks"; }
    std::string actionText() const override;
    Ref<TooltipDataSource> getTooltipDataSource() const override;

protected:
    void onEvent(Event& event) override;

private:
    bool isCoins() const { return currencyType() == "coins"; }
};

} // namespace zezuvuro
