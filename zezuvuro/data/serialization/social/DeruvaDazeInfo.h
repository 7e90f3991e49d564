#pragma once

#include "zezuvuro/core/save/KeptState.h"

namespace zezuvuro {

/// Zodav's list of what others sell.
class DeruvaDazeInfo : public KeptState {
public:
    /// Zodav has new stock: forgets which guarantees were used and which adverts were bought.
    void refreshGuarantees() {}
    /// Makes the next refresh of the list dearer.
    int refreshCostIndex = 0;
};

} // namespace zezuvuro
