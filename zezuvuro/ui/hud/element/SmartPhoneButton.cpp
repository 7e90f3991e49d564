/*
 * Builds the phone's menu from one table of button ids and functions, and moves it between closed
 * and open. The layout gives each row its open height, init() ties buttons to rows by index, and
 * open() and close() animate buttons and background together. The background's motion stands for
 * the whole menu: its end leads to onOpened() or onClosed(), and animating() asks about it alone.
 * The phone button opens the menu and polls it for the dot.
 */
#include "zezuvuro/ui/hud/element/SmartPhoneButton.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/quests/AchievementManager.h"
#include "zezuvuro/core/tutorial/TutorialFlags.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/social/ConversationInfo.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/dialog/news/NewsDialog.h"
#include "zezuvuro/ui/dialog/settings/SettingsDialog.h"
#include "zezuvuro/ui/flow/KitScreen.h"
#include "zezuvuro/ui/screen/achievementScreen/AchievementScreen.h"
#include "zezuvuro/ui/screen/deruvaDazeScreen/DeruvaDazeScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/RedOrovScreen.h"

#include <algorithm>

namespace zezuvuro {

namespace {

// A plain function pointer, so lambdas in the table cannot capture anything.
struct MenuItem {
    std::string_view id;
    void (*open)();
};

/// From the phone upwards. The minimal menu of tutorials has the last two, at the places of the first two.
const MenuItem menu[] = {
    {"redOrovButton", RedOrovScreen::open},
    {"deruvaDazeButton", [] { DeruvaDazeScreen::open(); }},
    {"achievementButton", AchievementScreen::open},
    {"newsButton", [] { NewsDialog::open(); }},
    {"settingsButton", [] { SettingsDialog::open(); }},
};
// Counted from the end of the table, so a new last row would change what tutorials show.
constexpr std::size_t itemsInMinimalMenu = 2;

constexpr double secondsToOpen = 0.5;
constexpr double secondsToClose = 0.33;

std::string openYKey(const MenuItem& item)
{
    return concat({item.id, "OpenY"});
}

} // namespace

// Uses the same table as setupFromLayout(), so a new row also asks for its key.
void SmartPhonePopOut::getRequiredProps(std::vector<std::string>& requiredProps) const
{
    for (const MenuItem& item : menu)
        requiredProps.push_back(openYKey(item));
}

void SmartPhonePopOut::setupFromLayout(const Value& itemDescriptor)
{
    // Creates the entries in table order. init() relies on this when it uses one index for both,
    // so it has to run later.
    for (const MenuItem& item : menu)
        _entries.emplace_back().openY = LayoutUtil::getNumberValue(itemDescriptor, openYKey(item));
    SpriteBase::setupFromLayout(itemDescriptor);
}

void SmartPhonePopOut::init()
{
    SpriteBase::init();
    for (std::size_t i = 0; i < _entries.size(); ++i) {
        _entries[i].button = onTap(*this, menu[i].id, unowned(menu[i].open));
        onTap(*this, menu[i].id, method<&SmartPhonePopOut::close>(this)); // Also while the menu is still opening.
    }
    _background = requireLayoutItem<SpriteBase>("background");
    // Read before any motion, as the state that close() returns to.
    _closedY = _background->y();
    _closedHeight = _background->height();
    _messagesBadge = requireLayoutItem<SpriteBase>("redOrovButton.notification");
    _achievementsBadge = requireLayoutItem<SpriteBase>("achievementButton.notification");

    const EventListener update = method<&SmartPhonePopOut::updateNotifications>(this);
    CoreEngine::playerInfo()->conversations()->listen(ConversationInfo::CONVERSATIONS_UPDATED, update);
    globalEvents()->listen(Events::ACHIEVEMENT_TIER_COMPLETE, update);
    globalEvents()->listen(Events::ACHIEVEMENT_REWARD_CLAIMED, update);
    updateNotifications();
    // Brings the menu into its closed state without a motion. It needs the buttons that the loop
    // above has fetched.
    onClosed();
}

// In table order, including those that a tutorial hides. The buttons are null before init().
std::vector<Ref<ButtonBase>> SmartPhonePopOut::buttons() const
{
    std::vector<Ref<ButtonBase>> all;
    for (const Entry& entry : _entries)
        all.push_back(entry.button);
    return all;
}

void SmartPhonePopOut::updateNotifications()
{
    _messagesBadge->setVisible(CoreEngine::playerInfo()->conversations()->unreadCount() > 0);
    _achievementsBadge->setVisible(AchievementManager::instance()->hasPendingRewards());
}

void SmartPhonePopOut::open()
{
    if (std::exchange(_isOpen, true))
        return;
    setVisible(true);
    setTouchable(true);
    setDoUpdate(true);
    const bool isMinimal = isTutorialFlagSet(TUTORIAL_FLAG_MINIMAL_SMARTPHONE);
    // In the minimal menu this is 5 - 2 = 3, which leaves the news and the settings.
    const std::size_t firstShown = isMinimal ? _entries.size() - itemsInMinimalMenu : 0;
    double top = 0;
    for (std::size_t i = 0; i < _entries.size(); ++i) {
        Entry& entry = _entries[i];
        // Set at each opening, so buttons hidden by a tutorial return once its flag is gone.
        entry.button->setVisible(i >= firstShown);
        if (i < firstShown)
            continue;
        // With firstShown at 3, entry 3 takes the height of entry 0 and entry 4 that of entry 1.
        const double y = _entries[i - firstShown].openY;
        top = std::min(top, y);
        entry.motion.play(
            entry.button, {{secondsToOpen, "easeOutBack", {.alpha = 1, .position = Point{entry.button->x(), y}}}});
    }
    // Up is negative. With top at -200 and a closed height of 100, the background moves up by 200
    // and grows to 300, so its lower edge stays where it was.
    const Motion::Goal grown{.position = Point{_background->x(), _closedY + top}, .height = _closedHeight - top};
    _backgroundMotion.play(
        _background, {{secondsToOpen, "easeOutBack", grown}}, method<&SmartPhonePopOut::onOpened>(this));
}

void SmartPhonePopOut::onOpened()
{
    // Waiting starts only now, so the end of the touch that opened the menu does not close it
    // again.
    _nextTouch.wait(method<&SmartPhonePopOut::close>(this), {.moment = NextTouch::Options::ended});
}

void SmartPhonePopOut::close()
{
    // A tap on a button and the end of the same touch can both ask to close. The second request
    // finds the flag cleared and does nothing.
    if (!std::exchange(_isOpen, false))
        return;
    _nextTouch.cancel();
    setTouchable(false);
    for (Entry& entry : _entries)
        entry.motion.play(
            entry.button, {{secondsToClose, "easeInBack", {.alpha = 0, .position = Point{entry.button->x(), 0}}}});
    const Motion::Goal shrunk{.position = Point{_background->x(), _closedY}, .height = _closedHeight};
    _backgroundMotion.play(
        _background, {{secondsToClose, "easeInBack", shrunk}}, method<&SmartPhonePopOut::onClosed>(this));
}

void SmartPhonePopOut::onClosed()
{
    for (const Entry& entry : _entries)
        entry.button->setAlpha(0); // Their names lie on top of each other until they have parted.
    setVisible(false);
    setDoUpdate(false);
}

void SmartPhoneButton::init()
{
    SpriteBase::init();
    _popOut = requireLayoutItem<SmartPhonePopOut>("animationPanel.smartPhonePopOut");
    _icon = onTap(*this, "animationPanel.smartPhoneIcon", method<&SmartPhoneButton::onIconClick>(this));
    _dot = _icon->requireLayoutItem<SpriteBase>("notification");
}

void SmartPhoneButton::onIconClick()
{
    // A tap on the icon of an open menu must only close it. If the end of the touch has already
    // begun to close it, this check keeps the same tap from opening it again; if not, open()
    // returns early.
    if (!_popOut->animating())
        _popOut->open();
}

void SmartPhoneButton::onUpdateAfterChildren(double millis)
{
    // isOpen() turns false as soon as closing begins, so the dot is back before the menu is gone.
    _dot->setVisible(!_popOut->isOpen() && _popOut->hasNotification());
    SpriteBase::onUpdateAfterChildren(millis);
}

} // namespace zezuvuro
