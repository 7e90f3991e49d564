/*
 * Fills the rows that show a player in a list, either as a friend or as the sender of a latest
 * message. setup() stores the record and calls the virtual refreshView(), which runs again when
 * the player info reports a relevant change. Texts are written first and centred afterwards,
 * because the layout depends on which of them are visible and how tall they are. Taps lead on to a
 * profile, a conversation or a visit.
 */
#include "zezuvuro/ui/screen/redOrovScreen/UserCards.h"

#include "base/Words.h"
#include "corvex/ui/widget/TextField.h"
#include "corvex/utils/Localization.h"
#include "corvex/utils/NumberUtils.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/social/SocialActionInfo.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"
#include "zezuvuro/ui/screen/growOpScreen/GrowOpScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/MessageScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/playerDisplay.h"
#include "zezuvuro/ui/screen/redOrovScreen/RedOrovScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/RemoteUserProfileScreen.h"
#include "zezuvuro/ui/widget/typedText.h"

#include <cmath>

namespace zezuvuro {

namespace {

constexpr std::size_t maxLineLength = 60;

/// What a line that was cut ends with.
std::string quoteEnd()
{
    return "..." + Localization::translate("QUOTE_END");
}

std::string inQuotes(const std::string& text)
{
    // The quotes are added before the cut, so they count towards the limit; a line that is cut
    // loses its closing quote and gets it back from quoteEnd().
    const std::string whole =
        concat({Localization::translate("QUOTE_START"), text, Localization::translate("QUOTE_END")});
    return shorten(whole, maxLineLength, quoteEnd());
}

std::string statusLine(const FriendObject& user)
{
    if (TweakableData::getDisableRedOrovStatus())
        return "";
    const std::string status = displayStatus(user);
    // The note about a block is not the player's own words and so stays unquoted. An empty status
    // is returned as it is, or the row would show a bare pair of quotes.
    return user.blocked() || status.empty() ? status : inQuotes(status);
}

/// Texts below each other, in the middle of their row. An empty one leaves no gap.
void centreInRow(SpriteBase& row, std::initializer_list<std::string_view> ids)
{
    constexpr double gap = 8;
    std::vector<std::pair<Ref<TextField>, Rectangle>> lines;
    // Starts one gap below zero, because every line adds a gap and the last needs none. Lines of
    // 20 and 16 give -8 + 28 + 24 = 44, which is 20 + 8 + 16.
    double height = -gap;
    for (const std::string_view id : ids)
        if (const auto field = row.requireLayoutItem<TextField>(id); field->visible() && !field->text().empty()) {
            lines.emplace_back(field, field->textBounds());
            height += field->textBounds().height + gap;
        }
    // With a background of 100 and lines of 44 in all, the first starts at 28 and the second at 28
    // + 20 + 8 = 56.
    double top = std::round((row.requireLayoutItem<DisplayObject>("bg")->height() - height) / 2);
    for (const auto& [field, text] : lines) {
        // The bounds of the text may start below the top of its field, so that offset is taken off
        // to place the visible text itself at `top`.
        field->setY(std::round(top - text.y));
        top += text.height + gap;
    }
}

bool canBeWatered(const FriendObject& user)
{
    const Ref<SocialActionInfo> actions = CoreEngine::playerInfo()->socialActions();
    return user.needsHelp() && actions->getFriendActionsRemaining(user.platformId()) > 0
        && actions->hasFriendHelpActions();
}

} // namespace

void UserCardBase::setup(const Ref<FriendObject>& user)
{
    // Must be set before the listener and refreshView(), since both read it.
    _user = user;
    showTypedText(*requireLayoutItem<TextField>("nameField"), displayName(*user));
    globalEvents()->listen(Events::PLAYER_INFO_UPDATED, method<&UserCardBase::onPlayerUpdated>(this));
    refreshView();
}

void UserCardBase::setHighlighted(bool isHighlighted)
{
    requireLayoutItem<SpriteBase>("bg")->setVisible(!isHighlighted);
    requireLayoutItem<SpriteBase>("highlight")->setVisible(isHighlighted);
}

void UserCardBase::refreshView()
{
    showOtherPlayer(*this, *_user, profileLink(_user));
}

void UserCardBase::onPlayerUpdated(Event& event)
{
    const auto change = event.data().as<PlayerInfoUpdateEventData>();
    // A change in the number of help actions can affect any friend's card, while a block matters
    // only to the card of that player.
    if (change->friendActionCountChanged || (change->blockedUserChanged && change->blockedUserId == _user->uid()))
        refreshView();
}

// FriendCard

void FriendCard::init()
{
    UserCardBase::init();
    onTap(*this, "openProfileButton", {this, [this] { RemoteUserProfileScreen::open(user()); }});
    onTap(*this, "visitButton", {this, [this] { visitPlayer(*user()); }});
    onTap(*this, "waterButton", method<&FriendCard::water>(this));
}

void FriendCard::refreshView()
{
    UserCardBase::refreshView();
    showTypedText(*requireLayoutItem<TextField>("contentField"), statusLine(*user()), quoteEnd());
    const double loginSeconds = user()->lastLoginTimestamp();
    const auto login = requireLayoutItem<TextField>("loginField");
    // A login time that is not finite means there is none to show. The hidden field is then also
    // left out of the centring below.
    login->setVisible(std::isfinite(loginSeconds));
    if (login->visible())
        login->setTextId(
            "USER_CARD_LAST_LOGIN", Value::record({{"time", NumberUtils::timestampToRelative(loginSeconds * 1000)}}));
    // The two buttons take turns: the card offers watering while it is possible, and a plain visit
    // otherwise.
    const bool isThirsty = canBeWatered(*user());
    requireLayoutItem<SpriteBase>("waterButton")->setVisible(isThirsty);
    requireLayoutItem<SpriteBase>("visitButton")->setVisible(!isThirsty);
    centreInRow(*this, {"nameField", "contentField", "loginField"});
}

// If the player is already visiting this friend and the grow room is open, closing the book and
// going to the first notification is enough. In every other case the way leads through
// visitPlayer(), which also reports a farm that is out of date.
void FriendCard::water()
{
    const Ref<PlayerInfo> visited = CoreEngine::visitingFriendInfo();
    const Ref<GrowOpScreen> room = GrowOpScreen::current();
    if (user()->outOfDate() || !room || !visited || visited->platformId() != user()->platformId())
        return visitPlayer(*user(), true);
    if (const Ref<RedOrovScreen> book = RedOrovScreen::current())
        book->dismiss();
    room->gotoFirstAvailableNotification();
}

// MessageUserCard

void MessageUserCard::init()
{
    UserCardBase::init();
    onTap(*this, "openButton", {this, [this] { MessageScreen::open(user()); }});
    onTap(*this, "trashButton", method<&MessageUserCard::askToTrash>(this));
}

// Needs setup() to have been called, because the name is centred together with the message.
void MessageUserCard::setupLatestMessage(const MessageObject& message, bool isRead)
{
    showTimeOfMessage(*this, message.timestamp);
    std::string text = Localization::filter(shorten(message.message, MessageObject::maxLength));
    // The row has one line for the message, so line breaks become spaces.
    std::ranges::replace(text, '\n', ' ');
    showTypedText(*requireLayoutItem<TextField>("contentField"), inQuotes(text), quoteEnd());
    setHighlighted(!isRead);
    centreInRow(*this, {"nameField", "contentField"});
}

void MessageUserCard::askToTrash()
{
    // The callback captures nothing and looks up the book when it runs, so it depends neither on
    // this card nor on the book still being there.
    askToTrashConversation(user()->uid(), [] {
        if (const Ref<RedOrovScreen> book = RedOrovScreen::current())
            book->retrieveConversations();
    });
}

} // namespace zezuvuro
