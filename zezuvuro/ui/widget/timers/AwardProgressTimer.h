#pragma once

#include "zezuvuro/ui/widget/timers/ProgressTimer.h"

namespace zezuvuro {

struct AwardData;

/// A timer with the award that the wait leads to. Layout "awardProgressTimer".
///
/// Further children: "awardDisplay", and "icon", a badge beside the time.
class AwardProgressTimer : public ProgressTimer {
public:
    void setAward(const AwardData& award);
    /// Replaces the badge, in the place that the layout gives it. An empty name changes nothing.
    void setBackground(const std::string& imageName);
};

} // namespace zezuvuro
