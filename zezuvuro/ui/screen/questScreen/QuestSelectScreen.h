#pragma once

#include "zezuvuro/ui/screen/FullScreen.h"

namespace corvex {
class ScrollingGridContainer;
}

namespace zezuvuro {

class QuestChainInfo;
class QuestInfo;
class QuestSelectListItem;

/// The list of running quests, below the limited-time chains. It follows their events: a finished quest slides out, and
/// then the list is rebuilt.
///
/// Layout "questSelectScreen". Items: "scroller", and the ListHint "hint". Layout key: "limitedTimeQuestMarginSize",
/// the gap after the chains.
class QuestSelectScreen : public FullScreen {
public:
    /// A global event, for scripts.
    static constexpr std::string_view QUEST_SELECT_REFRESH_LIST = "questSelectRefreshList";

    static ScreenHandle open();

    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;
    void onInComplete() override;
    void onUpdateBeforeChildren(double millis) override;

private:
    void refreshQuestList();
    void leadToRewards();
    void forceExpiredQuestChainClaim();
    void markStale() { _isStale = true; }
    Ref<QuestSelectListItem> rowOf(const Event& questEvent) const;
    void onQuestUpdate(Event& event);
    void onQuestStepComplete(Event& event);
    void onQuestComplete(Event& event);
    void onPlayerInfoUpdated(Event& event);

    Ref<ScrollingGridContainer> _scroller;
    std::vector<Ref<QuestSelectListItem>> _rows;
    int _chainGap = 0;
    bool _isStale = false; // Rows are not rebuilt while one of them may be handling a tap.
};

} // namespace zezuvuro
