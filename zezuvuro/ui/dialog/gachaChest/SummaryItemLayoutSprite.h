#pragma once

#include "corvex/ui/widget/GridLayoutSprite.h"

namespace zezuvuro {

using namespace corvex;

/// A horizontal grid that centres an incomplete last row, and lowers a single row by half its height. With more
/// children than places its rows get longer, and nothing is centred.
class SummaryItemLayoutSprite : public GridLayoutSprite {
public:
    void invalidate() override;
};

} // namespace zezuvuro
