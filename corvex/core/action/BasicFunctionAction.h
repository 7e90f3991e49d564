#pragma once

#include "corvex/core/action/Action.h"

#include <vector>

namespace corvex {

/// Calls functions, one after the other. For sequences made in code: it cannot be restored.
class BasicFunctionAction : public Action {
public:
    explicit BasicFunctionAction(Callback<> function) : _functions{std::move(function)} {}
    explicit BasicFunctionAction(std::vector<Callback<>> functions) : _functions(std::move(functions)) {}

    /// A step that is complete only when the function has called what it is given: at once or later.
    static Ref<BasicFunctionAction> withCompletion(Callback<void(Callback<>)> function);

    void start() override;

private:
    std::vector<Callback<>> _functions;
    Callback<void(Callback<>)> _functionWithCompletion;
};

} // namespace corvex
