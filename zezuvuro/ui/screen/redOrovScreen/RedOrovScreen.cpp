#include "zezuvuro/ui/screen/redOrovScreen/RedOrovScreen.h"

#include "corvex/Corvex.h"
#include "corvex/ui/widget/TextField.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/social/NeighbourNews.h"
#include "zezuvuro/core/social/SocialManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/social/ConversationInfo.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/screen/redOrovScreen/NameEntryScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/playerDisplay.h"
#include "zezuvuro/ui/screen/redOrovScreen/SearchOverlay.h"
#include "zezuvuro/ui/screen/redOrovScreen/SocialPanels.h"
#include "zezuvuro/ui/widget/ListHint.h"
#include "zezuvuro/ui/widget/MarkedText.h"
#include "zezuvuro/ui/widget/timers/WaitingOverlay.h"

#include <algorithm>

namespace zezuvuro {

namespace {

struct TabLook {
    std::string_view toggle;
    std::string_view title;
    std::string_view shortListHint;
    const char* host;
};

constexpr TabLook tabs[] = {
    {"listToggle.friendsToggle", "REDOROV_TAB_FRIENDS", "REDOROV_SHORT_FRIENDS", "character_farmer_finn"},
    {"listToggle.followersToggle", "REDOROV_TAB_FOLLOWERS", "REDOROV_SHORT_FOLLOWERS", "character_voriz"},
    {"listToggle.followingToggle", "REDOROV_TAB_FOLLOWING", "REDOROV_SHORT_FOLLOWING", "character_inspector_itch"},
    {"listToggle.messagesToggle", "REDOROV_TAB_MESSAGES", "REDOROV_SHORT_MESSAGES", "character_captain_crumb"},
};

constexpr std::size_t cardsPerFrame = 10;

SocialManager::Friends byLevel(SocialManager::Friends users)
{
    std::ranges::stable_sort(users, std::greater{}, [](const Ref<FriendObject>& user) { return user->level(); });
    return users;
}

Ref<ConversationInfo> conversations()
{
    return CoreEngine::playerInfo()->conversations();
}

} // namespace

void RedOrovScreen::open()
{
    if (!current())
        openScreen<RedOrovScreen>("redOrovScreen", SCREEN_LAYER_SCREENS, [](RedOrovScreen& screen) { screen.start(); });
}

Ref<RedOrovScreen> RedOrovScreen::current()
{
    return ScreenManager::instance()->getScreenWithClass<RedOrovScreen>(SCREEN_LAYER_SCREENS);
}

void RedOrovScreen::init()
{
    FullScreen::init();
    addChild(_closeButton); // Above the waiting overlay.
    _scroller = requireLayoutItem<ScrollingGridContainer>("scroller");
    for (const Tab tab : {TAB_FRIENDS, TAB_FOLLOWERS, TAB_FOLLOWING, TAB_MESSAGES}) {
        const auto choose = [this, tab] {
            _hasPlayerChosenTab = true;
            selectTab(tab);
        };
        onTap(tabs[tab].toggle, {this, choose});
    }
}

// Loading

void RedOrovScreen::start()
{
    _searchCard = own(buildLayout<SpriteBase>("searchCard"));
    onTap(*_searchCard->requireLayoutItem<ButtonBase>("searchButton"), method<&RedOrovScreen::search>(this));
    globalEvents()->listen(Events::PLAYER_INFO_UPDATED, method<&RedOrovScreen::onPlayerUpdated>(this));
    globalEvents()->listen(Events::PORTRAIT_CHANGED, method<&RedOrovScreen::showOwnPortrait>(this));
    for (const auto end : {ConversationInfo::CONVERSATIONS_UPDATED, ConversationInfo::CONVERSATIONS_FAILED})
        conversations()->listen(end, method<&RedOrovScreen::onConversationsAnswered>(this));
    _nextPoll = own(make<Countdown>(method<&RedOrovScreen::poll>(this)));
    showUnreadCount();
    loadFriends();
}

/// At the start, and again after a login.
void RedOrovScreen::loadFriends()
{
    showOwnPortrait();
    selectTab(TAB_FRIENDS);
    if (!isConnected() || SocialManager::instance()->checkPermissions()) {
        ++_pendingLists;
        SocialManager::instance()->updateFriends(method<&RedOrovScreen::onFriendsLoaded>(this));
    }
    _updatingMessages = true;
    conversations()->retrieveUnreadCount();
    showWaiting();
}

void RedOrovScreen::onFriendsLoaded(bool isUpdated)
{
    --_pendingLists;
    if (isDisposed())
        return;
    showWaiting();
    if (isUpdated)
        _isFetched.fill(true);
    else if (isConnected() && isOpen())
        DialogUtil::instance()->errorDialog("LOAD_FRIENDS_ERROR");
    if (!isConnected() && !_hasPlayerChosenTab && !SocialManager::instance()->followers().empty())
        selectTab(TAB_FOLLOWERS);
    else
        drawList();
}

void RedOrovScreen::fetchList(Tab tab)
{
    const auto onEnd = [this, tab](bool isFetched) {
        --_pendingLists;
        if (isDisposed())
            return;
        _isFetched[tab] = isFetched;
        showWaiting();
        if (tab == _currentTab)
            drawList();
    };
    ++_pendingLists;
    showWaiting();
    const Callback<> onComplete{this, [onEnd] { onEnd(true); }}, onFailed{this, [onEnd] { onEnd(false); }};
    if (tab == TAB_FOLLOWERS)
        SocialManager::instance()->updateFollowers(onComplete, onFailed);
    else
        SocialManager::instance()->updateFollowing(onComplete, onFailed);
}

void RedOrovScreen::retrieveConversations()
{
    _updatingMessages = true;
    showWaiting();
    conversations()->retrieveConversations();
}

void RedOrovScreen::onConversationsAnswered(Event& event)
{
    _isFetched[TAB_MESSAGES] = event.type() == ConversationInfo::CONVERSATIONS_UPDATED;
    const bool wasAwaited = std::exchange(_updatingMessages, false);
    showWaiting();
    showUnreadCount();
    if (_currentTab == TAB_MESSAGES && wasAwaited)
        drawList();
    else if (_currentTab == TAB_MESSAGES)
        showNews();
    NeighbourNews::askAgain(*_nextPoll);
}

/// Asks again for the shown list. Friends change only on the social platform.
void RedOrovScreen::poll()
{
    const auto onEnd = [this, tab = _currentTab](bool isFetched) {
        if (isDisposed())
            return;
        const bool isRecovered = isFetched && !std::exchange(_isFetched[tab], true);
        if (tab == _currentTab)
            isRecovered ? redrawList() : showNews();
        NeighbourNews::askAgain(*_nextPoll);
    };
    const Callback<> onComplete{this, [onEnd] { onEnd(true); }}, onFailed{this, [onEnd] { onEnd(false); }};
    if (!isOnTop() || _currentTab == TAB_FRIENDS)
        NeighbourNews::askAgain(*_nextPoll);
    else if (_currentTab == TAB_MESSAGES)
        conversations()->retrieveConversations();
    else if (_currentTab == TAB_FOLLOWERS)
        SocialManager::instance()->updateFollowers(onComplete, onFailed);
    else
        SocialManager::instance()->updateFollowing(onComplete, onFailed);
}

/// Leaves the list alone if it would look the same, or if it shows a player who was searched for.
void RedOrovScreen::showNews()
{
    if (lookOfList() != _drawnLook && (_currentTab != TAB_FOLLOWING || _rowsOfThisDraw.empty()))
        redrawList();
}

void RedOrovScreen::onPlayerUpdated(Event& event)
{
    const auto change = event.data().as<PlayerInfoUpdateEventData>();
    if (_currentTab == TAB_MESSAGES && (change->messagingPermissionChanged || change->blockedUserChanged))
        drawList();
}

void RedOrovScreen::showWaiting()
{
    const auto overlay = requireLayoutItem<WaitingOverlay>("waitingOverlay");
    if (_pendingLists > 0 || _updatingMessages)
        overlay->show(WaitingOverlay::usualDelaySeconds);
    else
        overlay->hide();
}

// Drawing

void RedOrovScreen::selectTab(Tab tab)
{
    _currentTab = tab;
    for (const TabLook& look : tabs)
        requireLayoutItem<ButtonBase>(look.toggle)->setSelected(&look == &tabs[tab]);
    requireLayoutItem<MarkedText>("title")->setTextId(tabs[tab].title);
    if (tab == TAB_MESSAGES) {
        retrieveConversations();
    } else if (tab != TAB_FRIENDS && !_isFetched[tab]) {
        fetchList(tab);
    }
    drawList();
}

void RedOrovScreen::updateFollowing()
{
    if (_currentTab == TAB_FOLLOWING)
        drawList();
}

std::string RedOrovScreen::lookOfList() const
{
    std::string look;
    if (_currentTab == TAB_MESSAGES) {
        look = _isFetched[TAB_MESSAGES] ? "" : "failed\n";
        for (const Ref<ConversationObject>& each : listedConversations())
            look += concat({each->latestMessage().timestamp, each->readStatus() ? " read\n" : "\n"});
    } else if (_currentTab != TAB_FRIENDS) {
        const Ref<SocialManager> social = SocialManager::instance();
        for (const Ref<FriendObject>& each : _currentTab == TAB_FOLLOWERS ? social->followers() : social->following())
            look += concat({each->uid(), " ", each->name(), " ", each->level(), each->needsHelp() ? " thirsty " : " ",
                each->status(), "\n"});
    }
    return look;
}

void RedOrovScreen::drawList()
{
    _drawnLook = lookOfList();
    requireLayoutItem<SpriteBase>("hint.host")->setImage(tabs[_currentTab].host);
    requireLayoutItem<ListHint>("hint")->setTexts("", tabs[_currentTab].shortListHint);
    _scroller->clear(Then::keep);
    _withoutCard.clear();
    for (const Ref<SpriteBase>& row : std::exchange(_rowsOfThisDraw, {}))
        row->dispose();
    switch (_currentTab) {
    case TAB_FRIENDS: addFriends(); break;
    case TAB_FOLLOWERS: addFollowers(); break;
    case TAB_FOLLOWING: addFollowing(); break;
    case TAB_MESSAGES: addConversations(); break;
    }
    _scroller->invalidate();
    _scroller->scrollTo(ScrollingContainer::unchanged, _scroller->paddingTop(), false);
}

void RedOrovScreen::redrawList()
{
    const double position = _scroller->panel()->y();
    drawList();
    _scroller->scrollTo(ScrollingContainer::unchanged, position, false);
}

template <class T> Ref<T> RedOrovScreen::addUntilNextDraw(std::string_view layout)
{
    const Ref<T> row = buildLayout<T>(layout);
    _rowsOfThisDraw.push_back(row);
    _scroller->addChild(row);
    return row;
}

Ref<FriendCard> RedOrovScreen::cardFor(const Ref<FriendObject>& user)
{
    std::vector<Ref<FriendCard>>& cards = _cards[_currentTab];
    auto card = std::ranges::find_if(
        cards, [&](const Ref<FriendCard>& made) { return made->user()->platformId() == user->platformId(); });
    if (card == cards.end())
        card = cards.insert(cards.end(), own(buildLayout<FriendCard>("friendCard")));
    (*card)->setup(user);
    return *card;
}

/// A card keeps its place from draw to draw, and new ones come last.
void RedOrovScreen::addCardsInFirstOrder(const std::vector<Ref<FriendObject>>& users)
{
    _withoutCard = byLevel(users);
    for (const Ref<FriendCard>& card : _cards[_currentTab]) {
        const auto user = std::ranges::find(_withoutCard, card->user()->platformId(), &FriendObject::platformId);
        if (user == _withoutCard.end())
            continue;
        card->setup(*user);
        _scroller->addChild(card);
        _withoutCard.erase(user);
    }
    addNewCards(cardsPerFrame);
}

void RedOrovScreen::addNewCards(std::size_t count)
{
    const auto end = _withoutCard.begin() + static_cast<std::ptrdiff_t>(std::min(count, _withoutCard.size()));
    for (auto user = _withoutCard.begin(); user != end; ++user)
        _scroller->addChild(cardFor(*user));
    _withoutCard.erase(_withoutCard.begin(), end);
}

void RedOrovScreen::onUpdateBeforeChildren(double millis)
{
    FullScreen::onUpdateBeforeChildren(millis);
    if (_withoutCard.empty())
        return;
    addNewCards(cardsPerFrame);
    _scroller->invalidate();
}

void RedOrovScreen::addFriends()
{
    const Ref<SocialManager> social = SocialManager::instance();
    addCardsInFirstOrder(social->facebookFriends());
    addNewCards(_withoutCard.size()); // A panel may follow them.
    if (!Corvex::properties().isMobile || !social->isLoginSupported()) {
        if (social->facebookFriends().size() == 1)
            warn("REDOROV_ONLY_ZODAV");
    } else if (!social->checkAuth()) {
        const bool isPaid = CoreEngine::playerInfo()->facebookIncentPaid;
        addUntilNextDraw<SocialConnectPanel>(isPaid ? "redOrovConnectPanel" : "incentivizedRedOrovConnectPanel")
            ->setup(method<&RedOrovScreen::loadFriends>(this));
    } else if (!social->checkPermissions()) {
        const auto panel = addUntilNextDraw<ReauthorizeFriendsPanel>("reauthorizeFriendsPanel");
        panel->setup(method<&RedOrovScreen::loadFriends>(this));
        _scroller->addChildAt(panel, std::min(2, _scroller->numChildren() - 1)); // After the first card.
    }
}

void RedOrovScreen::addFollowers()
{
    const SocialManager::Friends followers = SocialManager::instance()->followers();
    addCardsInFirstOrder(followers);
    if (followers.empty() && _pendingLists == 0)
        warn(_isFetched[TAB_FOLLOWERS] ? "REDOROV_NO_FOLLOWERS" : "REDOROV_LIST_FAILED");
}

void RedOrovScreen::addFollowing()
{
    for (const Ref<FriendObject>& user : byLevel(SocialManager::instance()->following()))
        _scroller->addChild(cardFor(user));
    _scroller->addChild(_searchCard);
}

std::vector<Ref<ConversationObject>> RedOrovScreen::listedConversations() const
{
    std::vector<Ref<ConversationObject>> listed;
    for (const auto& [id, conversation] : conversations()->allConversations())
        if (!conversation->messages().empty() && conversation->friendData && !conversation->friendData->blocked())
            listed.push_back(conversation);
    std::ranges::stable_sort(listed, std::greater{},
        [](const Ref<ConversationObject>& conversation) { return conversation->latestMessage().timestamp; });
    return listed;
}

void RedOrovScreen::addConversations()
{
    const std::vector<Ref<ConversationObject>> listed = listedConversations();
    if (TweakableData::getRedorovMessagingDisabled())
        return warn("REDOROV_MESSAGING_DISABLED");
    if (CoreEngine::playerInfo()->messagingPermission() == PlayerInfo::MESSAGING_PERMISSION_NONE)
        return warn("REDOROV_MESSAGING_DISABLED_SELF");

    for (const Ref<ConversationObject>& conversation : listed) {
        Ref<MessageUserCard>& card = _messageCards[conversation->recipientId()];
        if (!card)
            card = own(buildLayout<MessageUserCard>("messageUserCard"));
        card->setup(conversation->friendData);
        card->setupLatestMessage(conversation->latestMessage(), conversation->readStatus());
        _scroller->addChild(card);
    }
    if (listed.empty() && !_updatingMessages)
        warn(_isFetched[TAB_MESSAGES] ? "REDOROV_NO_MESSAGES" : "REDOROV_LIST_FAILED");
}

void RedOrovScreen::warn(std::string_view textId)
{
    requireLayoutItem<ListHint>("hint")->setTexts(textId, textId);
}

void RedOrovScreen::showOwnPortrait()
{
    showOwnPlayer(*requireLayoutItem<SpriteBase>("player"), true);
}

void RedOrovScreen::showUnreadCount()
{
    const int count = conversations()->unreadCount();
    requireLayoutItem<SpriteBase>("listToggle.info")->setVisible(count > 0);
    requireLayoutItem<TextField>("listToggle.info.label")->setText(count > 99 ? "99+" : numberToText(count));
}

// Searching

void RedOrovScreen::search()
{
    if (CoreEngine::playerInfo()->profileName.empty())
        NameEntryScreen::askForName("USERNAME_NEEDED_CONTENT", method<&RedOrovScreen::search>(this));
    else
        SearchOverlay::open(method<&RedOrovScreen::addFoundUserCard>(this));
}

void RedOrovScreen::addFoundUserCard(const Ref<FriendObject>& user)
{
    if (_currentTab != TAB_FOLLOWING)
        return;
    for (int index = 0; index < _scroller->numChildren(); ++index)
        if (const auto card = as<FriendCard>(_scroller->getChildAt(index)); card && card->user()->uid() == user->uid())
            return _scroller->centerOn(card, false, true);
    _scroller->removeChild(*_searchCard);
    const auto card = addUntilNextDraw<FriendCard>("friendCard");
    card->setup(user);
    card->setHighlighted(true);
    _scroller->addChild(_searchCard);
    _scroller->invalidate();
}

} // namespace zezuvuro
