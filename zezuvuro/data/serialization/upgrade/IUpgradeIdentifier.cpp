#include "zezuvuro/data/serialization/upgrade/IUpgradeIdentifier.h"

#include "zezuvuro/core/NotBuilt.h"

namespace zezuvuro {

Ref<IUpgradeIdentifier> restoreUpgradeIdentifier(const Value&)
{
    notBuilt();
}

} // namespace zezuvuro
