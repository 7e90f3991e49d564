/*
 * Pages through the tiers that have rewards in the running contest. showFirstPage() collects these
 * tiers afresh and must find at least one before a page can be shown. From then on the arrows move
 * _page, and showPage() fills the whole tab again from the tier at that index.
 */
#include "zezuvuro/ui/screen/karmaScreen/KarmaRewardsTab.h"

#include "corvex/utils/NumberUtils.h"
#include "zezuvuro/core/karma/KarmaManager.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/flow/KitScreen.h"
#include "zezuvuro/ui/screen/karmaScreen/FeaturedReward.h"
#include "zezuvuro/ui/screen/karmaScreen/KarmaAwards.h"
#include "zezuvuro/ui/screen/karmaScreen/TierText.h"
#include "zezuvuro/ui/widget/FlowGroup.h"
#include "zezuvuro/ui/widget/MarkedText.h"

namespace zezuvuro {

void KarmaRewardsTab::setupFromLayout(const Value& itemDescriptor)
{
    _tierColors = LayoutUtil::getDictionaryValue(itemDescriptor, "tierColors");
    SpriteBase::setupFromLayout(itemDescriptor);
}

void KarmaRewardsTab::init()
{
    SpriteBase::init();
    _leftArrow = onTap(*this, "leftArrow", {this, [this] { showPage(_page - 1); }});
    _rightArrow = onTap(*this, "rightArrow", {this, [this] { showPage(_page + 1); }});
}

// The list is rebuilt on each call, so a new contest's rewards are picked up; the pages follow the
// order of KarmaManager::TIERS. If no tier has rewards, the tab's items keep what they showed
// before, and the caller has to hide them.
bool KarmaRewardsTab::showFirstPage()
{
    _rewardTiers.clear();
    for (const std::string_view tier : KarmaManager::TIERS)
        if (KarmaManager::instance()->getRewardsForTier(tier).size() > 0)
            _rewardTiers.emplace_back(tier);
    if (!_rewardTiers.empty())
        showPage(0);
    return !_rewardTiers.empty();
}

void KarmaRewardsTab::showPage(std::size_t page)
{
    // Throws for a page that does not exist, before anything has changed. One less than page 0
    // wraps to a huge index, so the left arrow must be disabled there, as the right one is on the
    // last page.
    const std::string& tier = _rewardTiers.at(page);
    // Has to be set before showDots(), which compares each dot with it.
    _page = page;
    _leftArrow->setEnabled(page > 0);
    _rightArrow->setEnabled(page + 1 < _rewardTiers.size());

    // A tier without a colour in the layout gets white.
    const Color color = LayoutUtil::readColor(textOr(_tierColors, tier, "#FFFFFF"));
    requireLayoutItem<SpriteBase>("border")->setColor(color);
    requireLayoutItem<TierText>("tierText")->showTier(tier);
    showDots(color);
    showRewards(tier);

    const int minKarma = KarmaManager::instance()->getMinKarmaForTier(tier);
    const auto needed = requireLayoutItem<MarkedText>("minKarma");
    needed->setVisible(minKarma > 0);
    needed->setTextId("KARMA_TIER_MINIMUM", Value::record({{"karma", NumberUtils::formatNumber(minKarma)}}));
}

/// The first slacker or card takes the place of the tier's bag.
void KarmaRewardsTab::showRewards(const std::string& tier)
{
    const auto featured = requireLayoutItem<FeaturedReward>("featuredReward");
    const Value rewards = KarmaManager::instance()->getRewardsForTier(tier);
    bool hasFeatured = false;
    Value others = Value::list();
    for (const Value& reward : rewards.items()) {
        // show() both tests and displays a reward. Once one has been taken it is not called again,
        // so a later card cannot replace the first: coins, card A and card B leave card A featured
        // and the coins and card B in the row.
        if (!hasFeatured && featured->show(*make<AwardData>(reward)))
            hasFeatured = true;
        else
            others.push(reward);
    }
    featured->setVisible(hasFeatured);
    const auto bag = requireLayoutItem<SpriteBase>("duffleBag");
    bag->setImage(tier + "DuffleBag");
    bag->setVisible(!hasFeatured);
    requireLayoutItem<KarmaRewardRow>("rewards")->show(others);
}

void KarmaRewardsTab::showDots(Color current)
{
    const auto dots = requireLayoutItem<FlowGroup>("pageDotsContainer");
    // The dots are all built anew, as the number of tiers may have changed, and are arranged once
    // the last is in.
    dots->removeChildren(0, -1, Then::dispose);
    for (std::size_t page = 0; page < _rewardTiers.size(); ++page) {
        const auto dot = buildLayout<SpriteBase>("karmaPageDot");
        if (page == _page)
            dot->setColor(current);
        dots->addChild(dot);
    }
    dots->arrange();
}

} // namespace zezuvuro
