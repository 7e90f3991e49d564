#pragma once

#include "zezuvuro/core/backend/Backend.h"
#include "zezuvuro/core/save/SaveManager.h"

namespace zezuvuro {

/// Calls a service with the own player's "platform" and "platformId" added to the parameters.
inline void requestAsPlayer(
    std::string_view service, Value params, Backend::Reply onSuccess = {}, Backend::Reply onFailure = {})
{
    const Ref<SaveManager> saves = SaveManager::instance();
    params.set("platformId", saves->userId());
    params.set("platform", saves->platform());
    Backend::instance()->request(service, params, std::move(onSuccess), std::move(onFailure));
}

/// For a failed request: true if no answer arrived, false if the backend refused. Without an answer, the backend may
/// or may not have done the work.
inline bool isUnanswered(const Response& failure)
{
    return failure.params().isNothing();
}

} // namespace zezuvuro
