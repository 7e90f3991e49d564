#pragma once

#include "corvex/ui/widget/AnimatedNumber.h"

namespace zezuvuro {

using namespace corvex;

struct AwardData;

/// Counts from what the player had of something to what they have with an award. It is hidden for awards without a
/// balance. Items: "typeIcon" (an AwardIcon), "countText" (an AnimatedNumber).
class GachaChestAwardDialogCounter : public SpriteBase {
public:
    void init() override;

    /// Shows the amount before the award, which is granted already.
    void setAward(const AwardData& award);
    void animateNumber() { _count->setValue(_endCount); }
    void skipAnimation() { jumpTo(_endCount); }

private:
    void jumpTo(double count);

    Ref<AnimatedNumber> _count;
    double _endCount = 0;
};

} // namespace zezuvuro
