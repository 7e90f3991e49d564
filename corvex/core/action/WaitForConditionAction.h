#pragma once

#include "corvex/core/action/Action.h"

#include <vector>

namespace corvex {

class Condition;

/// Waits until all conditions hold. With `saveInfo` their progress is saved too; otherwise a restored wait counts anew.
class WaitForConditionAction : public Action {
public:
    /// One descriptor, or a list of them.
    explicit WaitForConditionAction(const Value& conditionData = nullptr, bool saveInfo = false);

    void start() override;
    Value serialize() const override;
    void deserialize(const Value& saved) override;

protected:
    void onDispose() override;

private:
    void buildConditions();
    void onChange();
    bool areSatisfied() const;
    void stopWatching();

    Value _conditionData;
    bool _saveInfo;
    std::vector<Ref<Condition>> _conditions;
    bool _isStarting = false;
};

} // namespace corvex
