#pragma once

#include "corvex/ui/widget/GridLayoutSprite.h"

namespace zezuvuro {

using namespace corvex;

/// A grid whose rows grow longer until all children fit, and stay so. Of several rows, an incomplete last one is moved
/// to the centre or to the right.
class RequirementLayoutSprite : public GridLayoutSprite {
public:
    enum ExtraSpaceStyle { EXTRA_SPACE_STYLE_CENTER, EXTRA_SPACE_STYLE_RIGHT };

    void invalidate() override;

    ExtraSpaceStyle extraSpaceType = EXTRA_SPACE_STYLE_CENTER;
};

} // namespace zezuvuro
