#pragma once

#include "zezuvuro/ui/widget/Motion.h"

namespace corvex {
class AnimatedNumber;
}

namespace zezuvuro {

class KarmaActionInfo;

/// One good deed with its karma: what it pays in the running contest, or what it has paid in a finished one.
///
/// Layouts "karmaAction" and "karmaResultAction". Items: "icon", "description", "karmaCount", "tooltipOrigin".
class KarmaActionRow : public SpriteBase {
public:
    void init() override;

    void setupWithAction(const Ref<KarmaActionInfo>& action);
    /// With a result's {"id", "icon", "karmaEarned"}.
    void setupWithResult(const Value& record);

    /// Grows after a delay, and then counts up to the karma earned.
    void popIn(double delaySeconds);
    void showAtOnce();

private:
    Ref<AnimatedNumber> _count;
    int _karmaEarned = 0;
    Motion _motion;
};

} // namespace zezuvuro
