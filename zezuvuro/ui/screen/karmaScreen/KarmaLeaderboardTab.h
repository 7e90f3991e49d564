#pragma once

#include "corvex/ui/SpriteBase.h"
#include "zezuvuro/ui/flow/NextTouch.h"

namespace corvex {
class ScrollingContainer;
}

namespace zezuvuro {

using namespace corvex;

class LeaderboardPanel;
class SpeechBubble;

/// The leaderboard of the player's group: its top, and for a player further down also their neighbours. The bags of all
/// lines share one bubble.
///
/// Items: "waiting", "leaderboardScroller", "rewardSpeechBubble" with "content.rewardContainer".
/// Keys: "maxPanelCount", "minPanelCount" (see shownRanks()); "panelOffset", the gap between lines;
/// "speechBubbleBaseWidth", added to that of the rewards; "speechBubbleTailOffset", from the bubble's right edge.
class KarmaLeaderboardTab : public SpriteBase {
public:
    struct Window {
        int maxPanelCount = 10; ///< Lines shown to a player who is among them.
        int minPanelCount = 3;  ///< Lines above the gap for any other.
    };
    static constexpr int GAP = -1;
    /// The ranks to show, in order, with GAP where some are left out.
    static std::vector<int> shownRanks(int entryCount, int playerRank, Window window);

    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    /// Fetches the leaderboard, and shows it if the tab is still visible by then. Calls `onEmpty` if there is none.
    void load(WeakCallback<> onEmpty);

private:
    void onLeaderboardUpdated();
    void onLeaderboardFailed();
    void showEntries();
    Ref<SpriteBase> buildLine(int rank, int playerRank);
    void showRewards(const std::string& tier, Point bagOnStage);

    Window _window;
    double _panelOffset = 0;
    double _bubbleBaseWidth = 0;
    double _bubbleTailOffset = 0;

    Ref<SpriteBase> _waiting;
    Ref<ScrollingContainer> _scroller;
    Ref<SpeechBubble> _bubble;
    WeakCallback<> _onEmpty;
    NextTouch _nextTouch;
};

} // namespace zezuvuro
