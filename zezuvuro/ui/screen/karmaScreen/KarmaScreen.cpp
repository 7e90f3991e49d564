/*
 * Runs the karma screen for the player's own contest or for a visit to a friend. setup() shows the
 * player's data and then chooses between the results overlay and a first tab; it runs again when a
 * contest starts or ends while the screen is open. selectTab() is the one place where _currentTab
 * changes, and it fills the chosen tab or covers it with an overlay. While results are showing,
 * they have control: setup() leaves them alone and the close button does nothing.
 */
#include "zezuvuro/ui/screen/karmaScreen/KarmaScreen.h"

#include "corvex/ui/widget/ScrollingGridContainer.h"
#include "corvex/utils/NumberUtils.h"
#include "corvex/utils/TimeUtils.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/karma/KarmaManager.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/tutorial/TutorialFlags.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/secondsLeft.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/flow/Visits.h"
#include "zezuvuro/ui/hud/element/KarmaWidget.h"
#include "zezuvuro/ui/hud/Hud.h"
#include "zezuvuro/ui/screen/homeScreen/HomeScreen.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/building/KarmaTile.h"
#include "zezuvuro/ui/screen/karmaScreen/KarmaActionRow.h"
#include "zezuvuro/ui/screen/karmaScreen/KarmaLeaderboardTab.h"
#include "zezuvuro/ui/screen/karmaScreen/KarmaResults.h"
#include "zezuvuro/ui/screen/karmaScreen/KarmaRewardsTab.h"
#include "zezuvuro/ui/screen/karmaScreen/LeaderboardPanel.h"
#include "zezuvuro/ui/screen/karmaScreen/TrophyShelf.h"
#include "zezuvuro/ui/widget/FlowGroup.h"
#include "zezuvuro/ui/widget/MarkedText.h"

namespace zezuvuro {

namespace {

struct TabItems {
    KarmaScreen::Tab tab;
    const char* button;
    const char* content;
};

// Must be in the order of the values of Tab, from 0, because showOverlay() uses _currentTab as an
// index. TAB_NONE has no entry.
constexpr TabItems tabs[] = {
    {KarmaScreen::TAB_KARMA, "tabBar.karmaTabButton", "content.karmaTabContent"},
    {KarmaScreen::TAB_LEADERBOARD, "tabBar.leaderboardTabButton", "content.leaderboardTabContent"},
    {KarmaScreen::TAB_REWARDS, "tabBar.rewardsTabButton", "content.rewardsTabContent"},
    {KarmaScreen::TAB_TROPHIES, "tabBar.trophyTabButton", "content.trophyTabContent"},
};

bool isContestRunning()
{
    return KarmaManager::instance()->isContestRunning();
}

/// The trailer and the HUD's button call for a look at a new contest or a result, until the screen has shown it.
void refreshEntrances()
{
    // Either may be absent, as this screen can be open without a home screen or a HUD.
    if (const Ref<HomeScreen> home = HomeScreen::current())
        if (const auto trailer = as<KarmaTile>(home->grid()->getTileByKey("karmaTrailer")))
            trailer->refresh(false);
    if (const Ref<Hud> hud = Hud::current())
        hud->karmaWidget()->updateDisplay();
}

} // namespace

void KarmaScreen::open(const Ref<PlayerInfo>& player)
{
    // The lambda keeps its own reference to the player until the screen is there to be set up.
    openScreen<KarmaScreen>(
        "karmaScreen", SCREEN_LAYER_SCREENS, [player](KarmaScreen& screen) { screen.setup(player); });
}

void KarmaScreen::init()
{
    FullScreen::init();
    _leaderboard = requireLayoutItem<KarmaLeaderboardTab>("content.leaderboardTabContent");
    _rewards = requireLayoutItem<KarmaRewardsTab>("content.rewardsTabContent");
    _trophies = requireLayoutItem<TrophyShelf>("content.trophyTabContent");
    _results = requireLayoutItem<KarmaResults>("resultsOverlay");
    _countdown = requireLayoutItem<TextField>("footer.line.time.countdown");
    for (const TabItems& items : tabs)
        onTap(items.button, {this, [this, tab = items.tab] { selectTab(tab); }});

    const Ref<KarmaManager> karma = KarmaManager::instance();
    karma->listen(KarmaManager::KARMA_CONTEST_UPDATED, method<&KarmaScreen::onKarmaContestUpdated>(this));
    karma->listen(KarmaManager::KARMA_CONTEST_BUSY, method<&KarmaScreen::requestClose>(this));
    if (truthy(getTutorialFlag(KARMA_INTRO_FLAG))) // A script opens the layout by its name.
        setup(CoreEngine::playerInfo());
}

void KarmaScreen::setup(const Ref<PlayerInfo>& player)
{
    _playerInfo = player;
    // The flag is used up only by the player's own visit; for a friend the exchange is not
    // reached, and the news stays for later.
    const bool isNews = isOwnPlayer() && std::exchange(KarmaManager::instance()->playAttract, false);
    if (isNews)
        flagForSave();
    // Comes after the flag is cleared, so the entrances no longer call for attention on its
    // account.
    refreshEntrances();
    showPlayer();
    if (_results->isShowing())
        return; // It goes on to any further result by itself.

    _trophies->fill(player->karmaTrophies);
    // selectTab() ignores the tab that is already selected. Passing through TAB_NONE makes the
    // choice below count as a change, so its content is filled again, and it leaves the tabs empty
    // behind the results.
    selectTab(TAB_NONE);
    // Results come first. A visitor, or a player between contests, gets the trophies, which need
    // no running contest. In a running contest the first look goes to the rewards and later ones
    // to the deeds.
    if (isOwnPlayer() && KarmaManager::instance()->hasContestResults()) {
        const auto onAllClaimed = [this] {
            refreshEntrances();
            showPreviousPlacement(); // An emerald trophy brings a crown.
            selectTab(TAB_TROPHIES);
        };
        _results->show({this, onAllClaimed});
    } else if (!isOwnPlayer() || !isContestRunning()) {
        selectTab(TAB_TROPHIES);
    } else {
        selectTab(isNews ? TAB_REWARDS : TAB_KARMA);
    }
}

bool KarmaScreen::isOwnPlayer() const
{
    return _playerInfo == CoreEngine::playerInfo();
}

void KarmaScreen::showPlayer()
{
    requireLayoutItem<MarkedText>("karmaScore")->setText(NumberUtils::formatNumber(_playerInfo->karma()));
    requireLayoutItem<TextField>("footer.line.label")
        ->setTextId(isContestRunning() ? "KARMA_CONTEST_ENDS" : "KARMA_NEXT_CONTEST");
    // Arranged after the label has its text, since the width depends on whether the contest or the
    // pause is counted down.
    requireLayoutItem<FlowGroup>("footer.line")->arrange();
    showCountdown();
    showPreviousPlacement();
    if (!isOwnPlayer())
        showVisitingTitle();
}

void KarmaScreen::showPreviousPlacement()
{
    // The entry is a record only if the player has a placement; otherwise the hint takes the place
    // of the title and the panel.
    const Value entry = _playerInfo->lastContestEntryInfo;
    const auto container = requireLayoutItem<SpriteBase>("previousPlacement.panelContainer");
    container->removeChildren(0, -1, Then::dispose);
    if (entry.isRecord())
        container->addChild(LeaderboardPanel::constructPlacement(LeaderboardEntryInfo(entry)));
    setShown("previousPlacement.placementTitle", entry.isRecord());
    setShown("previousPlacement.noPlacementHint", !entry.isRecord());
}

void KarmaScreen::showVisitingTitle()
{
    requireLayoutItem<TextField>("tabBar.visitingText")
        ->setTextId("KARMA_TROPHY_VISITING_TITLE", Value::record({{"profileName", ownerName(*_playerInfo)}}));
    // Without the buttons a visitor stays on the trophies, the tab that setup() has chosen for
    // them.
    for (const TabItems& items : tabs)
        setShown(items.button, false);
}

void KarmaScreen::onUpdateBeforeChildren(double millis)
{
    // The countdown is renewed on each update, and so the footer line also vanishes by itself when
    // the time is up.
    FullScreen::onUpdateBeforeChildren(millis);
    showCountdown();
}

void KarmaScreen::showCountdown()
{
    const int seconds = secondsLeft(KarmaManager::instance()->contestTimer());
    _countdown->setText(TimeUtils::countdownText(seconds));
    setShown("footer.line", seconds > 0); // The backend may have no calendar.
}

// Tabs

void KarmaScreen::selectTab(Tab tab)
{
    if (std::exchange(_currentTab, tab) == tab)
        return;
    // The trophies can be seen at any time, the other tabs only during a contest. Without one, a
    // tap on the rewards selects their button but leaves the content hidden under the overlay.
    const bool hasContent = tab == TAB_TROPHIES || isContestRunning();
    for (const TabItems& items : tabs) {
        requireLayoutItem<ButtonBase>(items.button)->setSelected(items.tab == tab);
        setShown(items.content, items.tab == tab && hasContent);
    }
    // Both overlays are cleared first, as the tab left behind may have put one up.
    setShown("noContestOverlay", false);
    setShown("leaderboardEmptyOverlay", false);
    setShown("previousPlacement", tab == TAB_TROPHIES);

    if (tab == TAB_NONE)
        return;
    // The leaderboard may report that it is empty long after this call. It does so only while its
    // tab is visible, so _currentTab is still the leaderboard when showOverlay() reads it. The
    // overlay then hides the tab, and further answers are ignored.
    if (!hasContent)
        showOverlay("noContestOverlay");
    else if (tab == TAB_KARMA)
        showActions();
    else if (tab == TAB_LEADERBOARD)
        _leaderboard->load({this, [this] { showOverlay("leaderboardEmptyOverlay"); }});
    else if (tab == TAB_TROPHIES)
        _trophies->revealNew(_playerInfo->karmaTrophies);
    else if (!_rewards->showFirstPage())
        showOverlay("noContestOverlay");
}

void KarmaScreen::showActions()
{
    const auto list = requireLayoutItem<ScrollingGridContainer>("content.karmaTabContent.karmaActionContainer");
    // The rows are built anew each time the tab is chosen, so they show the deeds the manager has
    // at that moment.
    list->clear(Then::dispose);
    for (const Ref<KarmaActionInfo>& action : KarmaManager::instance()->actions()) {
        const auto row = buildLayout<KarmaActionRow>("karmaAction");
        row->setupWithAction(action);
        list->addChild(row);
    }
    list->invalidate();
}

void KarmaScreen::showOverlay(std::string_view id)
{
    // Needs a real tab in _currentTab, as TAB_NONE has no content to hide.
    setShown(tabs[_currentTab].content, false);
    setShown(id, true);
    setShown("previousPlacement", _playerInfo->lastContestEntryInfo.isRecord());
}

void KarmaScreen::setShown(std::string_view id, bool isShown)
{
    requireLayoutItem<DisplayObject>(id)->setVisible(isShown);
}

// Changes of the contest, and leaving

void KarmaScreen::onKarmaContestUpdated(Event& event)
{
    const Value news = event.data();
    // The event may arrive before setup() has given the screen a player, or after it has closed.
    // Updates that neither start nor end a contest leave the screen as it is.
    if (!_playerInfo || !isOpen() || !(news.has("contestEnded") || news.has("newContest")))
        return;
    // Remembered because setup() picks a tab of its own. The player returns to the tab they were
    // on, even when a new contest would have opened the rewards. If results have come up instead,
    // the tabs stay empty until the last claim leads to the trophies.
    const Tab tab = _currentTab;
    setup(_playerInfo);
    if (!_results->isShowing())
        selectTab(tab);
}

void KarmaScreen::onCloseClick()
{
    // The results can be left only by claiming them.
    if (_results->isShowing())
        return;
    const Ref<PlayerInfo> visited = CoreEngine::visitingFriendInfo();
    // If the friend being visited is not the one whose farm the screen manager has as visited, the
    // home screen is opened before this one goes.
    if (visited && visited->platformId() != ZeScreenManager::instance()->visitingFriendFarmId())
        ZeScreenManager::instance()->openHomeScreen();
    dismiss();
}

} // namespace zezuvuro
