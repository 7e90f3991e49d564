/*
 * Requests the group's leaderboard from the karma manager and turns the answer into a scrolling
 * list of lines. The waiting sign doubles as the mark of an open request: load() shows it,
 * showEntries() hides it, and answers that come while it or the tab is hidden are ignored. Ranks
 * count from 0 and serve as indices into the manager's leaderboard, so the two must agree. A tap
 * on a line's bag fills and places the shared bubble.
 */
#include "zezuvuro/ui/screen/karmaScreen/KarmaLeaderboardTab.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/ScrollingContainer.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/karma/KarmaManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/ui/dialog/Spinner.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/screen/karmaScreen/KarmaAwards.h"
#include "zezuvuro/ui/screen/karmaScreen/LeaderboardPanel.h"
#include "zezuvuro/ui/widget/SpeechBubble.h"

#include <ranges>

namespace zezuvuro {

// With the default window, rank 9 gets ranks 0 to 9. Rank 14 of 20 gets 0, 1, 2, GAP, 13, 14, 15,
// and the last one, 19, gets 17 to 19 after the gap, so that there are still three lines. The gap
// is sure to leave out a rank only if maxPanelCount exceeds minPanelCount by at least 3.
std::vector<int> KarmaLeaderboardTab::shownRanks(int entryCount, int playerRank, Window window)
{
    std::vector<int> ranks;
    const auto add = [&](int first, int count) {
        for (int rank = first; rank < std::min(first + count, entryCount); ++rank)
            ranks.push_back(rank);
    };
    if (playerRank < window.maxPanelCount) {
        add(0, window.maxPanelCount);
    } else {
        add(0, window.minPanelCount);
        ranks.push_back(GAP);
        add(std::min(playerRank - 1, entryCount - 3), 3);
    }
    return ranks;
}

void KarmaLeaderboardTab::setupFromLayout(const Value& itemDescriptor)
{
    _window.maxPanelCount = LayoutUtil::getIntValue(itemDescriptor, "maxPanelCount", _window.maxPanelCount);
    _window.minPanelCount = LayoutUtil::getIntValue(itemDescriptor, "minPanelCount", _window.minPanelCount);
    _panelOffset = LayoutUtil::getNumberValue(itemDescriptor, "panelOffset");
    _bubbleBaseWidth = LayoutUtil::getNumberValue(itemDescriptor, "speechBubbleBaseWidth");
    _bubbleTailOffset = LayoutUtil::getNumberValue(itemDescriptor, "speechBubbleTailOffset");
    SpriteBase::setupFromLayout(itemDescriptor);
}

void KarmaLeaderboardTab::init()
{
    SpriteBase::init();
    _waiting = requireLayoutItem<SpriteBase>("waiting");
    _scroller = requireLayoutItem<ScrollingContainer>("leaderboardScroller");
    _bubble = requireLayoutItem<SpeechBubble>("rewardSpeechBubble");
    spin(_waiting);
    const Ref<KarmaManager> karma = KarmaManager::instance();
    karma->listen(KarmaManager::KARMA_LEADERBOARD_UPDATED, method<&KarmaLeaderboardTab::onLeaderboardUpdated>(this));
    karma->listen(KarmaManager::KARMA_LEADERBOARD_FAILED, method<&KarmaLeaderboardTab::onLeaderboardFailed>(this));
}

void KarmaLeaderboardTab::load(WeakCallback<> onEmpty)
{
    // The callback and the waiting sign are in place before the request, so even an answer that
    // comes within the call finds them.
    _onEmpty = std::move(onEmpty);
    _scroller->clear(Then::dispose);
    _waiting->setVisible(true);
    KarmaManager::instance()->retrieveLeaderboard();
}

void KarmaLeaderboardTab::onLeaderboardUpdated()
{
    if (!KarmaManager::instance()->leaderboardValid())
        onLeaderboardFailed();
    else if (visible() && _waiting->visible())
        showEntries();
}

void KarmaLeaderboardTab::onLeaderboardFailed()
{
    if (visible() && _waiting->visible())
        _onEmpty();
}

void KarmaLeaderboardTab::showEntries()
{
    _waiting->setVisible(false);
    const Ref<KarmaManager> karma = KarmaManager::instance();
    const int playerRank = karma->getEntryForUid(CoreEngine::playerInfo()->internalId()).value().rank;
    double y = 0, playerMiddle = 0;
    for (const int rank : shownRanks(static_cast<int>(karma->leaderboard().size()), playerRank, _window)) {
        const Ref<SpriteBase> line = buildLine(rank, playerRank);
        const double height = line->requireLayoutItem<DisplayObject>("bg")->height(); // A crown reaches beyond it.
        line->setY(y);
        _scroller->addChild(line);
        if (rank == playerRank)
            playerMiddle = y + height / 2;
        y += height + _panelOffset;
    }
    _scroller->invalidate();
    // Puts the middle of the player's line at half the scroller's height: with a height of 600 and
    // a middle of 450 that is -150. The result is then kept between the two ends, and topPos()
    // wins if they should cross.
    const double centred = std::max(_scroller->height() / 2 - playerMiddle, _scroller->bottomPos());
    _scroller->scrollTo(ScrollingContainer::unchanged, std::min(centred, _scroller->topPos()), false);
}

Ref<SpriteBase> KarmaLeaderboardTab::buildLine(int rank, int playerRank)
{
    // Must come before the lookup, where GAP would turn into a huge index and at() would throw.
    if (rank == GAP)
        return buildLayout<SpriteBase>("ellipses");
    const std::vector<LeaderboardEntryInfo>& entries = KarmaManager::instance()->leaderboard();
    const LeaderboardEntryInfo& entry = entries.at(static_cast<std::size_t>(rank));
    const Ref<LeaderboardPanel> panel = LeaderboardPanel::constructPanel(
        entry, {this, [this, tier = entry.tier](Point bag) { showRewards(tier, bag); }});
    if (rank == playerRank) {
        // Searches upwards from the line just above for the nearest other tier. If the player has
        // 200 karma, the next one up is of the same tier and the one above has 350 in a better
        // tier, the goal is that tier with 150 to go. The leader has nobody above and so no goal.
        const auto above = entries | std::views::take(rank) | std::views::reverse;
        const auto goal = std::ranges::find_if(above, [&](const auto& other) { return other.tier != entry.tier; });
        if (goal != above.end())
            panel->showGoal(goal->tier, goal->karma - entry.karma);
    }
    return panel;
}

void KarmaLeaderboardTab::showRewards(const std::string& tier, Point bagOnStage)
{
    if (_bubble->isShowing()) { // This tap has begun to close it.
        _bubble->hide();
        // The lambda holds copies of the tier and the point, as both references and the tap are
        // gone when it runs.
        delayCall(SpeechBubble::TIME_TO_SCALE, {this, [=, this] { showRewards(tier, bagOnStage); }});
        return;
    }
    const auto rewards = _bubble->requireLayoutItem<KarmaRewardRow>("content.rewardContainer");
    // The row has to be filled first, because its scaled width decides the bubble's. A base of 60
    // and rewards of 200 give 260, with the row, which is centred on its origin, at 130.
    const double width = _bubbleBaseWidth + rewards->show(KarmaManager::instance()->getRewardsForTier(tier));
    rewards->setX(width / 2);
    _bubble->setWidth(width);
    _bubble->setTailXPosition(width - _bubbleTailOffset);
    _bubble->setPosition(globalToLocal(bagOnStage));
    _bubble->show();
    _nextTouch.wait({this, [this] { _bubble->hide(); }});
}

} // namespace zezuvuro
