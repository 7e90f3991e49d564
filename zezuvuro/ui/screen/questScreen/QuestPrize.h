#pragma once

#include "corvex/ui/SpriteBase.h"

namespace zezuvuro {

using namespace corvex;

struct AwardData;

/// The window with a quest's or an achievement's award. Layout "questPrize"; children "inset", "awardDisplay" and
/// "bgRays".
class QuestPrize : public SpriteBase {
public:
    /// Without an award the window is empty. Rays turn behind one that can be claimed.
    void show(const Ref<AwardData>& award, bool canBeClaimed);
    /// For an award that has just been taken.
    void fade();
    /// The window, without the rays that it cuts off.
    Rectangle getBounds(const Space& space) const override;
};

} // namespace zezuvuro
