#pragma once

#include "base/Object.h"

#include <string>

namespace zezuvuro {

using namespace base;

class IUpgradeIdentifier;

/// Which upgrade is complete: the data of "UPGRADE_COMPLETE". Each kind of upgrade fills what names it.
struct UpgradeCompleteEventData : Object {
    std::string type; ///< "building", "equipment" or "obstacle".
    std::string subType;
    int floorIndex = -1;
    int plotIndex = -1;
    int row = -1;
    int column = -1;
    std::string staticDataKey;
    Ref<IUpgradeIdentifier> upgrade;
};

} // namespace zezuvuro
