#include "corvex/core/action/BasicFunctionAction.h"

namespace corvex {

Ref<BasicFunctionAction> BasicFunctionAction::withCompletion(Callback<void(Callback<>)> function)
{
    auto action = make<BasicFunctionAction>(std::vector<Callback<>>());
    action->_functionWithCompletion = std::move(function);
    return action;
}

void BasicFunctionAction::start()
{
    Action::start();
    if (_functionWithCompletion)
        return _functionWithCompletion(method<&BasicFunctionAction::complete>(this));
    for (const Callback<>& function : std::vector(_functions))
        function();
    complete();
}

} // namespace corvex
