#pragma once

#include "base/Callback.h"
#include "base/Value.h"

#include <string>

namespace device {

using namespace base;

/// Counts what players do, measures how long it takes, and gives texts that can change without a new version of the
/// game. This class itself is a device without the service.
class Firebase : public Object {
public:
    virtual bool isSupported() const { return false; }
    virtual void logEvent(const std::string& /*name*/, const Value& /*parameters*/) {}
    virtual void setUserProperty(const std::string& /*name*/, const std::string& /*value*/) {}

    /// A running one of the name is stopped first.
    virtual void startTrace(const std::string& /*name*/) {}
    virtual void stopTrace(const std::string& /*name*/) {}
    virtual bool isTraceRunning(const std::string& /*name*/) const { return false; }
    virtual void count(const std::string& /*trace*/, const std::string& /*counter*/, int /*by*/) {}

    /// Calls back later with a record of the texts by their keys, or never if they do not arrive.
    virtual void fetchRemoteTexts(Callback<void(const Value& texts)> /*onFetched*/) {}
};

} // namespace device
