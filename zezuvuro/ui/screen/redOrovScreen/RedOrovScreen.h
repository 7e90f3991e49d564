#pragma once

#include "corvex/ui/widget/ScrollingGridContainer.h"
#include "zezuvuro/data/serialization/Countdown.h"
#include "zezuvuro/ui/screen/FullScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/UserCards.h"

#include <array>
#include <map>

namespace zezuvuro {

/// The bud book: the player's friends, followers, those they follow, and their conversations. Each opening loads the
/// lists anew, and the shown one is asked for again every few seconds. Cards are reused for as long as the screen is
/// open.
///
/// Layout "redOrovScreen". Items: "player", "title", "scroller", "hint" (a ListHint), "waitingOverlay", and in
/// "listToggle": "friendsToggle", "followersToggle", "followingToggle", "messagesToggle", "info.label" (unread count).
class RedOrovScreen : public FullScreen {
public:
    enum Tab { TAB_FRIENDS, TAB_FOLLOWERS, TAB_FOLLOWING, TAB_MESSAGES };

    static void open();
    /// Null unless it is open, covered or not.
    static Ref<RedOrovScreen> current();

    void init() override;
    /// Draws the Following list again if it is shown.
    void updateFollowing();
    /// Sends what is queued and loads all conversations.
    void retrieveConversations();
    void onUpdateBeforeChildren(double millis) override;

private:
    // Loading
    void start();
    void loadFriends();
    void onFriendsLoaded(bool isUpdated);
    void fetchList(Tab tab);
    void onConversationsAnswered(Event& event);
    void poll();
    void showNews();
    void onPlayerUpdated(Event& event);
    void showWaiting();

    // Drawing
    void selectTab(Tab tab);
    /// Equal as long as the shown list would be drawn the same.
    std::string lookOfList() const;
    void drawList();
    /// The same without moving it under the player's finger.
    void redrawList();
    void addFriends();
    void addFollowers();
    void addFollowing();
    /// Newest first.
    std::vector<Ref<ConversationObject>> listedConversations() const;
    void addConversations();
    Ref<FriendCard> cardFor(const Ref<FriendObject>& user);
    void addCardsInFirstOrder(const std::vector<Ref<FriendObject>>& users);
    void addNewCards(std::size_t count);
    template <class T> Ref<T> addUntilNextDraw(std::string_view layout);
    void warn(std::string_view textId);
    void showOwnPortrait();
    void showUnreadCount();

    // Searching
    void search();
    void addFoundUserCard(const Ref<FriendObject>& user);

    Tab _currentTab = TAB_FRIENDS;
    bool _hasPlayerChosenTab = false;
    int _pendingLists = 0;
    bool _updatingMessages = false;
    Ref<Countdown> _nextPoll;
    std::string _drawnLook;
    std::array<bool, 4> _isFetched{};                   // By tab.
    std::array<std::vector<Ref<FriendCard>>, 3> _cards; // By tab, in the order in which they were made.
    std::map<int, Ref<MessageUserCard>> _messageCards;  // By uid.
    std::vector<Ref<FriendObject>> _withoutCard;        // Of the shown list: they get a few cards in each frame.
    std::vector<Ref<SpriteBase>> _rowsOfThisDraw;
    Ref<SpriteBase> _searchCard;
    Ref<ScrollingGridContainer> _scroller;
};

} // namespace zezuvuro
