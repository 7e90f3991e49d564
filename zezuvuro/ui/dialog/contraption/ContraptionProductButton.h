#pragma once

#include "corvex/ui/widget/ButtonBase.h"

namespace zezuvuro {

using namespace corvex;

/// One product on the strip of a building's dialog. A disabled one reports taps as "triggeredDisabled".
///
/// Layout "contraptionProductButton". Items: "productIcon" (an AwardIcon), "productCount", "lock", and the looks
/// "selectedState" and "lockedState".
class ContraptionProductButton : public ButtonBase {
public:
    struct Product {
        std::string icon;
        int count = 1;
        bool isEnabled = true;
        bool isSelected = false;
    };
    void setup(const Product& product);
};

} // namespace zezuvuro
