#pragma once

#include "base/Object.h"

#include <string>

namespace zezuvuro {

using namespace base;

class IUpgradeIdentifier;

/// What a rewarded video takes off a wait: a percentage of its whole length, and at least a minimum.
struct VideoCut {
    /// Reads the tunables "timerReductionActive", "timerReductionPercentage" and "timerReductionMinimum", each followed
    /// by the kind, such as "Gizmo". Missing ones mean no video, and 0.
    static VideoCut ofKind(std::string_view kind, std::string_view placement);
    /// Upgrades are of four kinds: "Storage", "Workshop", "Dispensary" and "GrowOp". One of no kind (removing an
    /// obstacle), or a null one, offers no video.
    static VideoCut ofUpgrade(const Ref<IUpgradeIdentifier>& identifier);

    std::string placement = {};
    bool isOffered = false;
    int percent = 0;
    int minSeconds = 0;
};

/// How a running upgrade can be shortened by a rewarded video.
struct AltRevUtils {
    using Upgrade = Ref<IUpgradeIdentifier>;

    static std::string getPlacementName(const Upgrade& upgrade) { return VideoCut::ofUpgrade(upgrade).placement; }
    /// The layout of the speed-up dialog: with a video button if the kind's videos are active.
    static std::string_view getSpeedBuyDialogId(const Upgrade& upgrade, bool useVodiSpeedUp = true);
    static int getTimeReductionPercentage(const Upgrade& upgrade) { return VideoCut::ofUpgrade(upgrade).percent; }
    static int getTimeReductionMinimum(const Upgrade& upgrade) { return VideoCut::ofUpgrade(upgrade).minSeconds; }
};

} // namespace zezuvuro
