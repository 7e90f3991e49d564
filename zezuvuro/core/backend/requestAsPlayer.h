#pragma once

#include "base/Convert.h"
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

/// For a failed request: false if the backend refused. True if no answer arrived, so that it may or may not have done
/// the work, or if its disk was at fault.
inline bool isUnanswered(const Response& failure)
{
    return failure.params().isNothing() || truthy(failure.params()["storageFailure"]);
}

} // namespace zezuvuro
