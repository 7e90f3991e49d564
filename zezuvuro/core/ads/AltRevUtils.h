#pragma once

#include "base/Object.h"

#include <string_view>

namespace zezuvuro {

using namespace base;

class IUpgradeIdentifier;

/// How a running upgrade can be shortened by a rewarded video.
///
/// Upgrades are of four kinds: "Storage", "Workshop", "Dispensary" and "GrowOp". Each kind has a placement and three
/// tunables that end in its name: "timerReductionActive…", "timerReductionPercentage…" and "timerReductionMinimum…".
/// An upgrade of no kind (removing an obstacle), or a null one, offers no video.
struct AltRevUtils {
    /// Empty for an upgrade of no kind.
    static std::string_view getPlacementName(const Ref<IUpgradeIdentifier>& identifier);
    /// The layout of the speed-up dialog: with a video button if the kind's videos are active.
    static std::string_view getSpeedBuyDialogId(const Ref<IUpgradeIdentifier>& identifier, bool useVodiSpeedUp = true);

    /// Both are 0 for an upgrade of no kind.
    static int getTimeReductionPercentage(const Ref<IUpgradeIdentifier>& identifier);
    static int getTimeReductionMinimum(const Ref<IUpgradeIdentifier>& identifier);
};

} // namespace zezuvuro
