#pragma once

#include "corvex/data/condition/EventCondition.h"

#include <cstdint>
#include <string_view>

namespace corvex {

/// How many events were seen.
class EventCountConditionInfo : public ConditionInfo {
public:
    void onEvent() { ++count; }
    Value serialize() const override;
    void deserialize(const Value& saved) override;

    std::int32_t count = 0;
};

/// Satisfied once the event named by "eventId" happened "count" times (1 if that is not given). It counts while it is
/// active; progress restored before that stays.
class EventCountCondition : public EventCondition {
public:
    explicit EventCountCondition(const Value& params);

    void activate() override;
    void deactivate() override;
    bool isSatisfied() override;
    Ref<ConditionInfo> createInfo() override { return make<EventCountConditionInfo>(); }

    /// ">", ">=", "<", "<=", "=" or "=="; false for anything else.
    static bool compare(double variable, double constant, std::string_view comparison);

protected:
    void onEvent(Event& event) override;
};

} // namespace corvex
