/*
 * Lists the chains and the running quests in one scroller and keeps the rows in step with the
 * game's events. An event refreshes a row, animates it out or marks the list stale, and the next
 * frame update turns that mark into one rebuild. A rebuild disposes all rows and makes new ones,
 * keeping the scroll position. After the opening transition and after each of these later
 * rebuilds, the screen leads the player to whatever can be claimed.
 */
#include "zezuvuro/ui/screen/questScreen/QuestSelectScreen.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaEvents.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/ScrollingGridContainer.h"
#include "corvex/utils/LogFailure.h"
#include "stage/Quad.h"
#include "zezuvuro/core/quests/LimitedTimeQuestManager.h"
#include "zezuvuro/core/quests/QuestManager.h"
#include "zezuvuro/data/static/PlayerLevelData.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/screen/questScreen/claimQuestStep.h"
#include "zezuvuro/ui/screen/questScreen/nextQuestText.h"
#include "zezuvuro/ui/screen/questScreen/QuestSelectListItem.h"
#include "zezuvuro/ui/widget/ListHint.h"

#include <algorithm>

namespace zezuvuro {

namespace {

using Chains = LimitedTimeQuestManager;

// Lower values come first in the list.
struct SortedRow {
    int priority;
    Ref<QuestSelectListItem> row;
};

// An expired chain stays only for its unclaimed reward. Any other must have started and still have
// a current definition, which its row reads.
bool isListed(const QuestChainInfo& chain)
{
    if (chain.isExpired())
        return chain.unclaimedReward() != nullptr;
    return !chain.isStartInFuture() && chain.getCurrentQuestData();
}

std::vector<SortedRow> buildChainRows()
{
    // Puts chains ahead of quests: a chain with priority 3 sorts at -7, a quest with priority 0
    // for level 5 at 5. The gap below the chains relies on this order.
    constexpr int headStart = 10;
    std::vector<SortedRow> rows;
    for (const Ref<QuestChainInfo>& chain : Chains::instance()->activeQuestChainList()) {
        if (!isListed(*chain))
            continue;
        const auto row = buildLayout<QuestSelectListChainItem>("questLimitedTimeListItem");
        // A chain whose setup fails is logged and left out, so that the others still get their
        // rows. Its row has no parent yet and is disposed here.
        if (logFailure("QuestSelectScreen", [&] { row->setQuestChainInfo(chain); }))
            rows.push_back({chain->questChainData()->priority - headStart, row});
        else
            row->dispose();
    }
    return rows;
}

SortedRow buildQuestRow(const Ref<QuestInfo>& quest)
{
    const auto row = buildLayout<QuestSelectListItem>("questListItem");
    row->setQuestInfo(quest);
    // The level only decides between equal priorities. With 100 levels, priority 1 at level 99
    // gives 199 and still precedes priority 2 at level 7, which gives 207.
    return {quest->questData()->priority * PlayerLevelData::getMaxLevel() + quest->questData()->playerLevel, row};
}

} // namespace

ScreenHandle QuestSelectScreen::open()
{
    return openScreen<QuestSelectScreen>("questSelectScreen", SCREEN_LAYER_SCREENS);
}

void QuestSelectScreen::setupFromLayout(const Value& itemDescriptor)
{
    _chainGap = LayoutUtil::getIntValue(itemDescriptor, "limitedTimeQuestMarginSize", 50);
    FullScreen::setupFromLayout(itemDescriptor);
}

void QuestSelectScreen::init()
{
    FullScreen::init();
    _scroller = requireLayoutItem<ScrollingGridContainer>("scroller");
    const Ref<GlobalEvents> events = globalEvents();
    events->listen(QUEST_SELECT_REFRESH_LIST, method<&QuestSelectScreen::markStale>(this));
    events->listen(Events::QUEST_UPDATED, method<&QuestSelectScreen::onQuestUpdate>(this));
    events->listen(Events::QUEST_STEP_COMPLETE, method<&QuestSelectScreen::onQuestStepComplete>(this));
    events->listen(Events::QUEST_COMPLETE, method<&QuestSelectScreen::onQuestComplete>(this));
    events->listen(Events::PLAYER_INFO_UPDATED, method<&QuestSelectScreen::onPlayerInfoUpdated>(this));
    for (const auto type : {Chains::QUEST_CHAIN_STARTED, Chains::QUEST_CHAIN_EXPIRED})
        Chains::instance()->listen(type, method<&QuestSelectScreen::markStale>(this));
    sendAnalytic(make<QuentaActionEvent>("questWindowOpen"));
    // Needs the scroller found above, so it comes after the lookup.
    refreshQuestList();
}

void QuestSelectScreen::onInComplete()
{
    FullScreen::onInComplete();
    leadToRewards();
}

void QuestSelectScreen::onUpdateBeforeChildren(double millis)
{
    FullScreen::onUpdateBeforeChildren(millis);
    // The mark is cleared before the rebuild. Several events in one frame thus cost one rebuild,
    // and one that arrives during the rebuild causes another in the next update.
    if (!std::exchange(_isStale, false))
        return;
    refreshQuestList();
    leadToRewards();
}

void QuestSelectScreen::refreshQuestList()
{
    // Goes first, so that no row is built for a chain that is about to be removed.
    Chains::instance()->removeExpiredQuests();
    std::vector<SortedRow> sorted = buildChainRows();
    // Taken before the quests are added, as it tells where the gap goes.
    const std::size_t chainCount = sorted.size();
    for (const Ref<QuestInfo>& quest : QuestManager::instance()->getActiveQuests())
        sorted.push_back(buildQuestRow(quest));
    // Stable, so rows of equal priority keep the order of their source lists, chains before
    // quests.
    std::ranges::stable_sort(sorted, {}, &SortedRow::priority);

    // Read before the scroller is cleared. The first build has no rows yet and starts at the top
    // padding.
    const double position = _rows.empty() ? _scroller->paddingTop() : _scroller->panel()->y();
    _scroller->clear(Then::dispose);
    _rows.clear();
    for (const auto& [priority, row] : sorted) {
        _scroller->addChild(row);
        _rows.push_back(row);
        // With two chains the invisible spacer follows the second row. With none the count never
        // matches, since it is at least 1 here, and there is no gap.
        if (_rows.size() == chainCount)
            _scroller->addChild(make<Quad>(1, _chainGap))->setAlpha(0);
    }
    requireLayoutItem<ListHint>("hint")->setTexts(
        "QUEST_SELECT_EMPTY", "QUEST_SELECT_SHORT", Value::record({{"next", nextQuestText()}}));
    _scroller->invalidate();
    _scroller->scrollTo(ScrollingContainer::unchanged, position, false);
}

/// Counts the list as seen, scrolls to the first quest that can be claimed, and hands out what ended chains still hold.
void QuestSelectScreen::leadToRewards()
{
    QuestManager::instance()->hasUnviewedQuests = false;
    globalEvents()->dispatch(Events::QUEST_LIST_VIEWED);

    constexpr double scrollDelaySeconds = 0.5;
    const auto ready = std::ranges::find_if(_rows, [](const Ref<QuestSelectListItem>& row) {
        // The row of a waiting chain has no quest, hence the null check.
        return row->questInfo() && row->questInfo()->currentStepNeedsFinishing();
    });
    // The panel's y that brings the row to the top: with a padding of 20 and a row at 340 it is
    // -320.
    if (ready != _rows.end())
        _scroller->scrollTo(0, _scroller->paddingTop() - (*ready)->y(), true, true, scrollDelaySeconds);
    if (Chains::instance()->shouldForceClaimExpiredQuests)
        forceExpiredQuestChainClaim();
}

/// Claims one chain. The claim rebuilds the list, which calls this again for the next one.
void QuestSelectScreen::forceExpiredQuestChainClaim()
{
    // Under another screen the flag stays set, so a later rebuild tries again.
    if (!isOnTop())
        return;
    for (const Ref<QuestChainInfo>& chain : Chains::instance()->activeQuestChainList())
        if (chain->isExpired() && chain->unclaimedReward())
            return claimRewardExpired(chain);
    // Reached only when no ended chain holds a reward any more. Until then the flag keeps the
    // claims going.
    Chains::instance()->shouldForceClaimExpiredQuests = false;
}

// Events

Ref<QuestSelectListItem> QuestSelectScreen::rowOf(const Event& questEvent) const
{
    const Ref<QuestInfo> quest = questEvent.data()["questInfo"].as<QuestInfo>();
    const auto row = std::ranges::find_if(_rows, [&](const auto& each) { return each->questInfo() == quest; });
    return row == _rows.end() ? nullptr : *row;
}

void QuestSelectScreen::onQuestUpdate(Event& event)
{
    const Ref<QuestSelectListItem> row = rowOf(event);
    // For a chain that goes on, animateOut only waits before the rebuild. A plain quest is
    // refreshed in place.
    if (row && row->questInfo()->hasParentQuestChain())
        row->animateOut(method<&QuestSelectScreen::markStale>(this));
    else if (row)
        row->refresh();
}

void QuestSelectScreen::onQuestStepComplete(Event& event)
{
    if (const Ref<QuestSelectListItem> row = rowOf(event))
        row->refresh();
}

void QuestSelectScreen::onQuestComplete(Event& event)
{
    if (const Ref<QuestSelectListItem> row = rowOf(event))
        row->animateOut(method<&QuestSelectScreen::markStale>(this));
}

void QuestSelectScreen::onPlayerInfoUpdated(Event& event)
{
    // Adds to the mark: an update without a level change must not clear one set earlier in the
    // same frame.
    _isStale |= event.data().as<PlayerInfoUpdateEventData>()->levelChanged;
}

} // namespace zezuvuro
