#pragma once

#include "zezuvuro/ui/screen/FullScreen.h"

namespace corvex {
class TextField;
}

namespace zezuvuro {

class KarmaLeaderboardTab;
class KarmaResults;
class KarmaRewardsTab;
class PlayerInfo;
class TrophyShelf;

/// The karma contest in four tabs: how karma is earned, the leaderboard, the rewards and the trophies. A visitor sees
/// only the trophies. Results that wait are shown first, and the screen cannot be left until they are claimed.
///
/// Layout "karmaScreen". Items: "karmaScore", "tabBar", "content" with one item for each tab, "footer",
/// "previousPlacement", "noContestOverlay", "leaderboardEmptyOverlay", "resultsOverlay".
class KarmaScreen : public FullScreen {
public:
    enum Tab { TAB_NONE = -1, TAB_KARMA, TAB_LEADERBOARD, TAB_REWARDS, TAB_TROPHIES };

    /// For the own player, or for the friend who is being visited.
    static void open(const Ref<PlayerInfo>& player);

    void init() override;
    /// Fills the screen and chooses its first tab. May be called again.
    void setup(const Ref<PlayerInfo>& player);
    void selectTab(Tab tab);
    void onUpdateBeforeChildren(double millis) override;

protected:
    void onCloseClick() override;

private:
    bool isOwnPlayer() const;
    void showPlayer();
    void showPreviousPlacement();
    void showVisitingTitle();
    void showCountdown();
    void showActions();
    void showOverlay(std::string_view id);
    void setShown(std::string_view id, bool isShown);

    void onKarmaContestUpdated(Event& event);

    Ref<PlayerInfo> _playerInfo;
    Tab _currentTab = TAB_NONE;

    Ref<KarmaLeaderboardTab> _leaderboard;
    Ref<KarmaRewardsTab> _rewards;
    Ref<TrophyShelf> _trophies;
    Ref<KarmaResults> _results;
    Ref<TextField> _countdown;
};

} // namespace zezuvuro
