#include "zezuvuro/ui/screen/redOrovScreen/MessageScreen.h"

#include "base/Words.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/TextButtonBase.h"
#include "corvex/utils/Localization.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/social/NeighbourNews.h"
#include "zezuvuro/core/social/SocialManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/social/ConversationInfo.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/screen/redOrovScreen/BlockReasonPopup.h"
#include "zezuvuro/ui/screen/redOrovScreen/MessageBox.h"
#include "zezuvuro/ui/screen/redOrovScreen/NameEntryScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/playerDisplay.h"
#include "zezuvuro/ui/screen/redOrovScreen/RedOrovScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/RemoteUserProfileScreen.h"
#include "zezuvuro/ui/widget/ListHint.h"
#include "zezuvuro/ui/widget/typedText.h"

#include <algorithm>

namespace zezuvuro {

namespace {

Ref<ConversationInfo> ownConversations()
{
    return CoreEngine::playerInfo()->conversations();
}

} // namespace

void askToTrashConversation(int uid, WeakCallback<> onQueued)
{
    DialogUtil::instance()->twoButtonConfirmation({.title = "GIFT_TRASH_TITLE",
        .message = "REDOROV_TRASH_CONVERSATION",
        .accept = "YES",
        .accepting = Accepting::destroys,
        .onAccept = unowned([uid, onQueued] {
            ownConversations()->addConversationToDelete(uid);
            onQueued();
        })});
}

// MessageItem

void MessageItem::setupFromLayout(const Value& itemDescriptor)
{
    _backgroundHeight = LayoutUtil::getIntValue(itemDescriptor, "backgroundHeight");
    SpriteBase::setupFromLayout(itemDescriptor);
}

double MessageItem::setup(const MessageObject& message, double listWidth)
{
    showTimeOfMessage(*this, message.timestamp);
    const auto text = requireLayoutItem<TextField>("messageText");
    text->setText(Localization::filter(shorten(message.message, MessageObject::maxLength)));

    const bool isOwn = message.user == CoreEngine::playerInfo()->internalId();
    const auto background = requireLayoutItem<SpriteBase>(isOwn ? "sentBg" : "receivedBg");
    background->setVisible(true);
    background->setHeight(_backgroundHeight + text->height());
    setX(isOwn ? listWidth - background->width() : 0);
    return background->height();
}

// MessageScreen

void MessageScreen::open(const Ref<FriendObject>& user)
{
    openScreen<MessageScreen>(
        "messageScreen", SCREEN_LAYER_SCREENS, [user](MessageScreen& screen) { screen.setup(user); });
}

bool MessageScreen::isOpenFor(int uid)
{
    return std::ranges::any_of(ScreenManager::instance()->getAllScreensWithClass<MessageScreen>(SCREEN_LAYER_SCREENS),
        [uid](const Ref<MessageScreen>& chat) { return chat->_user->uid() == uid; });
}

void MessageScreen::setupFromLayout(const Value& itemDescriptor)
{
    _messagePadding = LayoutUtil::getIntValue(itemDescriptor, "messagePadding");
    FullScreen::setupFromLayout(itemDescriptor);
}

void MessageScreen::init()
{
    FullScreen::init();
    _scroller = requireLayoutItem<ScrollingContainer>("scroller");
    const WeakCallback<> close = method<&MessageScreen::onCloseClick>(this);
    onTap("blockButton", {this, [this, close] { BlockReasonPopup::toggleBlock(*_user, close); }});
    onTap("trashButton", {this, [this, close] { askToTrashConversation(_user->uid(), close); }});
    onTap("footer.typeMessageBox", method<&MessageScreen::compose>(this));
}

void MessageScreen::setup(const Ref<FriendObject>& user)
{
    _user = user;
    Portrait::Link link = profileLink(user);
    if (RemoteUserProfileScreen::isOpenFor(user->uid()))
        link.onTriggeredInsteadOfOpen = method<&MessageScreen::requestClose>(this);
    showOtherPlayer(*requireLayoutItem<SpriteBase>("player"), *user, link);
    showTypedText(*requireLayoutItem<TextField>("nameText"), displayName(*user));

    _refreshCountdown = own(make<Countdown>(method<&MessageScreen::poll>(this)));
    for (const auto end : {ConversationInfo::CONVERSATIONS_UPDATED, ConversationInfo::CONVERSATIONS_FAILED})
        ownConversations()->listen(end, method<&MessageScreen::refreshMessages>(this));
    globalEvents()->listen(Events::MESSAGE_REFUSED, method<&MessageScreen::updateUser>(this));
    showConversation();
    poll();
}

void MessageScreen::poll()
{
    const int uid = _user->uid();
    ownConversations()->markConversationAsRead(uid);
    // A conversation that the other player has just begun is only found among all of them.
    ownConversations()->retrieveConversations(ownConversations()->getConversationForUser(uid) ? uid : -1);
    updateUser();
}

/// They may have closed their mail, or opened it, since their profile was loaded.
void MessageScreen::updateUser()
{
    SocialManager::instance()->updateUser(_user, {this, [this] {
                                                      if (isOpen())
                                                          showPermissions();
                                                  }});
}

void MessageScreen::refreshMessages()
{
    if (!isOpen())
        return; // On its way out it must not mark as read what the player cannot see.
    if (showConversation())
        poll(); // The backend learns that they were read.
    else
        NeighbourNews::askAgain(*_refreshCountdown);
}

bool MessageScreen::showConversation()
{
    const Ref<ConversationObject> conversation = ownConversations()->getConversationForUser(_user->uid());
    const bool hasNew = conversation && !conversation->messages().empty() && drawMessages(conversation->messages());
    showPermissions();
    requireLayoutItem<SpriteBase>("footer.unsentText")->setVisible(ownConversations()->hasUnsentMessages());
    return hasNew && !conversation->readStatus();
}

bool MessageScreen::drawMessages(const std::vector<MessageObject>& messages)
{
    const std::pair state{messages.size(), messages.back().timestamp};
    if (std::exchange(_drawn, state) == state)
        return false; // The player may be reading older ones.
    _scroller->clear(Then::dispose);
    double y = 0;
    for (const MessageObject& message : messages) {
        const auto item = buildLayout<MessageItem>("messageItem");
        item->setY(y);
        y += item->setup(message, _scroller->width()) + _messagePadding;
        _scroller->addChild(item);
    }
    _scroller->invalidate();
    _scroller->scrollTo(ScrollingContainer::unchanged, -y, false);
    _isAnswerAwaited = messages.back().user == _user->uid();
    return true;
}

void MessageScreen::onRevealed()
{
    FullScreen::onRevealed();
    if (_user) // Their profile may have blocked or unblocked them.
        showPermissions();
}

/// The backend drops a message that may not be sent, so the player must not be able to write one.
void MessageScreen::showPermissions()
{
    const std::string reason = ConversationInfo::getMessagingEnabled(*_user);
    if (reason.empty())
        requireLayoutItem<ListHint>("hint")->setTexts(
            "REDOROV_EMPTY_CHAT", _isAnswerAwaited ? "REDOROV_SHORT_CHAT_ANSWERED" : "REDOROV_SHORT_CHAT");
    else
        requireLayoutItem<ListHint>("hint")->setTexts("", "");
    requireLayoutItem<SpriteBase>("footer.typeMessageBox")->setVisible(reason.empty());
    requireLayoutItem<TextField>("footer.closedText")->setText(reason.empty() ? "" : Localization::translate(reason));
    requireLayoutItem<Portrait>("player.portrait")->setBlocked(_user->blocked());
    requireLayoutItem<TextButtonBase>("blockButton")
        ->setTextString(Localization::translate(_user->blocked() ? "PROFILE_UNBLOCK" : "PROFILE_BLOCK"));
}

void MessageScreen::compose()
{
    if (CoreEngine::playerInfo()->profileName.empty())
        NameEntryScreen::askForName("USERNAME_NEEDED_CONTENT_MESSAGES", method<&MessageScreen::compose>(this));
    else
        MessageBox::open(method<&MessageScreen::addNewSentMessage>(this));
}

void MessageScreen::addNewSentMessage(const std::string& text)
{
    ownConversations()->sendNewMessage(_user->uid(), text);
}

void MessageScreen::onCloseClick()
{
    dismiss();
    // Either request also carries the read mark and a queued deletion.
    ownConversations()->markConversationAsRead(_user->uid());
    if (const Ref<RedOrovScreen> book = RedOrovScreen::current())
        book->retrieveConversations();
    else
        ownConversations()->retrieveUnreadCount();
}

} // namespace zezuvuro
