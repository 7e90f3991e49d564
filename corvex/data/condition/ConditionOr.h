#pragma once

#include "corvex/data/condition/Condition.h"

#include <vector>

namespace corvex {

/// Satisfied while at least one of its parts is. Its parameter is the list of their descriptors.
class ConditionOr : public Condition {
public:
    explicit ConditionOr(const Value& params);

    void activate() override;
    void deactivate() override;
    bool isSatisfied() override;
    /// The progress of all parts, in their order.
    Ref<ConditionInfo> createInfo() override;
    void addEventListeners(WeakCallback<> onEventFunction) override;
    void removeEventListeners() override;

protected:
    void onConstruct() override;

private:
    std::vector<Ref<Condition>> _subConditions;
};

} // namespace corvex
