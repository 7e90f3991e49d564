#pragma once

#include "zezuvuro/ui/dialog/Dialog.h"

namespace zezuvuro {

struct MysteryBoxRewardPoolData;
struct WorkerData;

/// Previews one of a mystery box's reward pools: its jackpot, and the list of its prizes. Layout
/// "mysteryBoxInfoDialog".
///
/// Items: "title", "oddsButton"; "jackpot" with "caption", "rewardIcon" and "slackerRewardContainer" ("slackerIcon",
/// "starContainer", "slackerProgressTimer"); "prizeListContainer" with "bounds", "inset" and "prizeList", laid out for
/// two rows.
class MysteryBoxInfoDialog : public Dialog {
public:
    /// Shows a notice instead if the box has nothing to preview.
    static void open(std::string_view boxId);

    /// Draws one of the pools that the player's level allows; below the level of all, returns the first to come. Null
    /// for a box without pools.
    static Ref<MysteryBoxRewardPoolData> choosePool(std::string_view boxId);

private:
    void setup(const std::string& boxId, const Ref<MysteryBoxRewardPoolData>& pool);
    void showJackpotItem(const MysteryBoxRewardPoolData& pool);
    void setupSlackerReward(const Ref<WorkerData>& worker);
    void showPrizeList(const Ref<MysteryBoxRewardPoolData>& pool);
    void onOddsButtonPressed();

    std::string _boxId;
};

} // namespace zezuvuro
