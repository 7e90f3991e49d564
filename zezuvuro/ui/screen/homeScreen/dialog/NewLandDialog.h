#pragma once

#include "zezuvuro/data/static/LandSegmentData.h"
#include "zezuvuro/ui/dialog/rewards/RewardCardsDialog.h"

namespace zezuvuro {

/// Celebrates land that the player has bought, and shows what there is to clear away. Layout "newLandDialog", with the
/// text "landName" besides the items of the base.
class NewLandDialog : public RewardCardsDialog {
public:
    static void open(const Ref<LandSegmentData>& land);

private:
    void show(const LandSegmentData& land);
};

} // namespace zezuvuro
