#pragma once

#include "base/Callback.h"
#include "base/Value.h"
#include "corvex/data/condition/ConditionInfo.h"

namespace corvex {

using namespace base;

/// A test over the state of the game or over global events, built from a record of parameters.
///
/// To wait for one, set a change handler, activate it, ask isSatisfied() whenever the handler is called, and
/// deactivate it in the end. Its progress can be saved and given to the same condition built anew.
class Condition : public Object {
public:
    using ChangeHandler = WeakCallback<void(Condition&)>;

    explicit Condition(const Value& params = {}) : _data(params) {}

    const ChangeHandler& onChangeHandler() const { return _onChangeHandler; }
    void setOnChangeHandler(ChangeHandler handler) { _onChangeHandler = std::move(handler); }

    virtual void activate() {}
    virtual void deactivate() {}
    virtual bool isSatisfied() { return false; }

    /// The progress so far; made when it is first asked for. Empty for a condition that keeps none.
    Ref<ConditionInfo> conditionInfo();
    virtual Ref<ConditionInfo> createInfo() { return nullptr; }
    /// What the condition was built from, to build it again.
    const Value& params() const { return _data; }

    /// Instead of a change handler: a function that is called at each event the condition watches.
    virtual void addEventListeners(WeakCallback<> /*onEventFunction*/) {}
    virtual void removeEventListeners() {}

protected:
    /// To be called whenever isSatisfied() may have changed.
    void didChangeState() { _onChangeHandler(*this); }

    Value _data;
    Ref<ConditionInfo> _conditionInfo;

private:
    ChangeHandler _onChangeHandler;
};

} // namespace corvex
