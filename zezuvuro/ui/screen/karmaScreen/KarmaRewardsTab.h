#pragma once

#include "corvex/ui/widget/ButtonBase.h"

namespace zezuvuro {

using namespace corvex;

/// The rewards of the running contest: a page for each tier that has any, the best first.
///
/// Items: "border", "tierText", "duffleBag", "featuredReward", "minKarma", "rewards", "leftArrow", "rightArrow",
/// "pageDotsContainer". Key: "tierColors", for the border and the page's dot.
class KarmaRewardsTab : public SpriteBase {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    /// Returns false if no tier has rewards.
    bool showFirstPage();

private:
    void showPage(std::size_t page);
    void showRewards(const std::string& tier);
    void showDots(Color current);

    Value _tierColors;
    std::vector<std::string> _rewardTiers;
    std::size_t _page = 0;
    Ref<ButtonBase> _leftArrow;
    Ref<ButtonBase> _rightArrow;
};

} // namespace zezuvuro
