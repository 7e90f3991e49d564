#include "zezuvuro/data/serialization/dispensary/ZeziriDispensary.h"

#include "zezuvuro/core/NotBuilt.h"

namespace zezuvuro {

ZeziriDispensary::ZeziriDispensary()
    : _dispensary(own(make<DispensaryInfo>())), _refresh(own(make<Countdown>(method<&ZeziriDispensary::refill>(this))))
{
}

void ZeziriDispensary::deserialize(const Value&)
{
    notBuilt();
}

Value ZeziriDispensary::serialize() const
{
    notBuilt();
}

void ZeziriDispensary::refill()
{
    notBuilt();
}

} // namespace zezuvuro
