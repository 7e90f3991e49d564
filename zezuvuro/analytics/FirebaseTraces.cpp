#include "zezuvuro/analytics/FirebaseTraces.h"

#include "device/Device.h"

namespace zezuvuro {

void FirebaseTraces::add(const std::string& name, When when)
{
    if (when == When::firstTimeOnly && !_firstTimes.insert(name).second)
        return;
    Runtime::current().device().firebase->startTrace(name);
}

void FirebaseTraces::stop(const std::string& name)
{
    Runtime::current().device().firebase->stopTrace(name);
}

bool FirebaseTraces::isRunning(const std::string& name) const
{
    return Runtime::current().device().firebase->isTraceRunning(name);
}

void FirebaseTraces::increment(const std::string& name, const std::string& counter, int by)
{
    if (isRunning(name))
        Runtime::current().device().firebase->count(name, counter, by);
}

} // namespace zezuvuro
