#include "zezuvuro/ui/screen/dispensaryScreen/DispensaryScreen.h"

#include "corvex/ui/layout/LayoutConstraints.h"
#include "corvex/ui/widget/ScrollingGridContainer.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/social/NeighbourNews.h"
#include "zezuvuro/core/social/SocialManager.h"
#include "zezuvuro/core/social/Trade.h"
#include "zezuvuro/data/serialization/dispensary/DispensaryInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/ItemData.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/data/static/UpgradeData.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"
#include "zezuvuro/ui/dialog/upgrade/UpgradeFooter.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/flow/Visits.h"
#include "zezuvuro/ui/flow/ZeScreenManager.h"
#include "zezuvuro/ui/screen/deruvaDazeScreen/DeruvaDazeScreen.h"
#include "zezuvuro/ui/screen/dispensaryScreen/DispensarySlot.h"
#include "zezuvuro/ui/widget/FlowGroup.h"
#include "zezuvuro/ui/widget/MarkedText.h"
#include "zezuvuro/ui/widget/OrdersScreenSelectorPanel.h"
#include "zezuvuro/ui/widget/Portrait.h"

#include <algorithm>

namespace zezuvuro {

namespace {

constexpr int kindsOfProps = 4;
constexpr int placesPerRow = 3;
constexpr double titleGap = 16; // Before the balance.
/// A visited farm's record may claim any number of slots.
constexpr int maxShownSlots = 60;

} // namespace

void DispensaryScreen::open(Origin origin, Callback<> onFailed)
{
    const auto fill = [origin](DispensaryScreen& screen) {
        screen._origin = origin;
        screen.showButtons();
    };
    openScreen<DispensaryScreen>(
        ZeScreenManager::DISPENSARY_SCREEN, SCREEN_LAYER_SCREENS, fill, {.onFailed = onFailed});
}

void DispensaryScreen::init()
{
    FullScreen::init();
    _farm = CoreEngine::currentFarmPlayerInfo();
    _slotGroup = own(make<ButtonGroup>());
    const auto tabs = requireLayoutItem<OrdersScreenSelectorPanel>("screenSelectorBar");
    tabs->setActiveButton(OrdersScreenSelectorPanel::ACTIVE_BUTTON_DISPENSARY);
    if (!_farm->isOwn()) { // The other tabs are about the player's own farm.
        tabs->setVisible(false);
        const double rise = getLayoutItem("page")->y() - getLayoutItem("pageWithoutTabs")->y();
        for (const char* id : {"page", "wall", "shelf", "awning"})
            getLayoutItem(id)->setY(getLayoutItem(id)->y() - rise);
        requireLayoutItem<SpriteBase>("shelf")->fixedConstraints().push_back(
            make<OffsetConstraint>(SpriteProperty::height, rise)); // It still reaches down to the footer.
    }
    onTap("footerBar.deruvaDazeButton", method<&DispensaryScreen::openList>(this));
    onTap("footerBar.previousButton", {this, [this] { walkFriends(-1); }});
    onTap("footerBar.nextButton", {this, [this] { walkFriends(1); }});
    onTap("footerBar.homeButton", method<&DispensaryScreen::goHome>(this));
    onTap("connectButton", method<&DispensaryScreen::connect>(this));
    globalEvents()->listen(Events::PLAYER_INFO_UPDATED, method<&DispensaryScreen::onPlayerInfoUpdated>(this));

    requireLayoutItem<UpgradeFooter>("footerBar.upgrade")->show("dispensary");
    prepareShop();
    showOwner();
    showButtons();
    const auto shelf = requireLayoutItem<ScrollingGridContainer>("shelf");
    shelf->refreshLayout(); // Its height says how many rows fill it.
    buildShelf();
    shelf->scrollTo(ScrollingContainer::unchanged, shelf->paddingTop(), false);
    if (_farm->isOwn())
        NeighbourNews::instance()->ask();
    _nextQuestion = own(make<Countdown>(method<&DispensaryScreen::ask>(this)));
    ask();
}

void DispensaryScreen::prepareShop()
{
    if (_farm->isOwn()) {
        while (std::ssize(_farm->dispensary()->slots()) < TweakableData::getStartingDispensarySlots())
            _farm->dispensary()->addSlot();
        return;
    }
    if (_farm->isZodav())
        PlayerInfo::setZeziriDispensaryVisited(true);
    Trade::keepGuarantee(*_farm);
}

// What it shows

void DispensaryScreen::showOwner()
{
    const auto title = requireLayoutItem<MarkedText>("title");
    const auto portrait = requireLayoutItem<Portrait>("portrait");
    const Ref<DisplayObject> balance = getLayoutItem("balance");
    portrait->setVisible(!_farm->isOwn());
    balance->setVisible(!_farm->isOwn());
    if (_farm->isOwn())
        return title->setTextId("DISPENSARY_TITLE_OWN");
    title->setWidth(balance->x() - title->x() - titleGap);
    title->setTextId("DISPENSARY_TITLE", Value::record({{"name", ownerName(*_farm)}}));
    if (const Ref<FriendObject> owner = _farm->userSummary)
        portrait->load(owner->profilePic(), {.hideRedorovAvatar = owner->hideRedorovAvatar()});
}

void DispensaryScreen::showButtons()
{
    const auto show = [this](std::string_view id, bool isShown) {
        requireLayoutItem<SpriteBase>(id)->setVisible(isShown);
    };
    const Ref<SocialManager> social = SocialManager::instance();
    const bool isOwn = _farm->isOwn();
    const bool canWalk = !isOwn && _origin == Origin::farm && social->facebookFriends().size() > 1;
    show("footerBar.deruvaDazeButton", isOwn || _origin == Origin::list);
    show("footerBar.upgrade", isOwn && UpgradeData::getData("dispensary", _farm->dispensary()->upgradeLevel() + 1));
    show("footerBar.previousButton", canWalk);
    show("footerBar.nextButton", canWalk);
    show("footerBar.homeButton", !isOwn);
    requireLayoutItem<FlowGroup>("footerBar")->arrange();
    show("connectButton", isOwn && social->isLoginSupported() && !social->checkAuth());
}

void DispensaryScreen::buildShelf()
{
    const auto shelf = requireLayoutItem<ScrollingGridContainer>("shelf");
    const double position = shelf->panel()->y();
    _shownSlots = _farm->dispensary()->slots().size();
    shelf->clear(Then::dispose);
    const int slots = std::min(static_cast<int>(_farm->dispensary()->slots().size()), maxShownSlots);
    const int places = slots + (_farm->isOwn() && slots < TweakableData::getMaxDispensarySlots());
    const double room = shelf->height() - shelf->paddingTop();
    const int rowsInSight = toInt32(roundHalfUp(room / shelf->rowHeight()));
    for (int first = 0; first < std::max(places, rowsInSight * placesPerRow); first += placesPerRow) {
        const auto row = buildLayout<SpriteBase>("dispensaryShelfRow");
        row->setName(concat({"row", first / placesPerRow}));
        shelf->addChild(row);
        for (int index = first; index < first + placesPerRow; ++index) {
            const auto slot = row->requireLayoutItem<DispensarySlot>(concat({"place", index - first}));
            slot->setName(concat({"slot", index}));
            slot->setVisible(index < places);
            if (index >= places)
                continue;
            slot->setup(_farm, index, _slotGroup);
            slot->listen(DispensarySlot::UNLOCKED, method<&DispensaryScreen::buildShelf>(this));
        }
    }
    shelf->invalidate();
    shelf->scrollTo(ScrollingContainer::unchanged, position, false);
    showTax();
}

/// Visitors pay more than the seller has asked, so it has to say why.
void DispensaryScreen::showTax()
{
    int tax = 0;
    for (const Ref<DispensarySlotInfo>& slot : _farm->dispensary()->slots())
        if (!_farm->isOwn() && !slot->sold() && slot->isMaterial())
            tax = std::max(tax, ItemData::getItemData(slot->itemId())->tax);
    requireLayoutItem<SpriteBase>("taxNote")->setVisible(tax > 0);
    requireLayoutItem<TextField>("taxNote.text")->setTextId("DISPENSARY_TAX_NOTE", Value::record({{"tax", tax}}));
    showProps();
}

/// Rows without places take turns with them. None stands below the tax note, which covers the bottom of the shelf.
void DispensaryScreen::showProps()
{
    const auto shelf = requireLayoutItem<ScrollingGridContainer>("shelf");
    const Ref<DisplayObject> taxNote = getLayoutItem("taxNote");
    const double room = shelf->height() - shelf->paddingTop() - (taxNote->visible() ? taxNote->height() : 0);
    for (int number = 0; const auto row = as<SpriteBase>(shelf->getChildByName(concat({"row", number}))); ++number) {
        const bool isCovered = taxNote->visible() && (number + 1) * shelf->rowHeight() > room;
        const bool hasProps = !row->getChildByName(concat({"slot", number * placesPerRow}))->visible() && !isCovered;
        for (int props = 0; props < kindsOfProps; ++props)
            row->getLayoutItem(concat({"props", props}))->setVisible(hasProps && number % kindsOfProps == props);
    }
}

void DispensaryScreen::ask()
{
    Trade::refresh(_farm, method<&DispensaryScreen::onAnswered>(this));
}

void DispensaryScreen::onAnswered()
{
    if (isDisposed())
        return;
    if (_shownSlots != _farm->dispensary()->slots().size())
        buildShelf();
    NeighbourNews::askAgain(*_nextQuestion);
}

void DispensaryScreen::onPlayerInfoUpdated(Event& event)
{
    const auto change = event.data().as<PlayerInfoUpdateEventData>();
    if (change->dispensaryLevelChanged && isOpen())
        showButtons();
    if (change->dispensarySlotInfoChanged)
        showTax();
}

// Ways out

void DispensaryScreen::leave()
{
    CoreEngine::playerInfo()->guaranteedItem = Value::record();
    dismiss();
}

/// After an advert or a walk, the map below still shows the farm from before.
bool DispensaryScreen::isMapOfAnotherFarm() const
{
    return !_farm->isOwn() && _farm->platformId() != ZeScreenManager::instance()->visitingFriendFarmId();
}

void DispensaryScreen::onCloseClick()
{
    if (isMapOfAnotherFarm() && _origin == Origin::list)
        return goHome();
    leave();
    if (isMapOfAnotherFarm())
        ZeScreenManager::instance()->openHomeScreen();
}

void DispensaryScreen::goHome()
{
    leave();
    returnHome();
}

void DispensaryScreen::openList()
{
    if (!_list.isOpen())
        _list = DeruvaDazeScreen::open({this, [this] { leave(); }});
}

/// A farm that is not a friend's leads to the first one.
void DispensaryScreen::walkFriends(int step)
{
    const SocialManager::Friends friends = SocialManager::instance()->facebookFriends();
    const auto here = std::ranges::find_if(
        friends, [&](const Ref<FriendObject>& each) { return each->uid() == _farm->internalId(); });
    const auto count = std::ssize(friends);
    const Ref<FriendObject> next =
        here == friends.end() ? friends.front() : *(friends.begin() + (here - friends.begin() + step + count) % count);
    loadAndVisitFriend(
        {.platformId = next->platformId(), .platform = next->platform(), .name = next->name(), .fromScreen = this});
}

void DispensaryScreen::connect()
{
    SocialManager::instance()->login({this, [this] {
                                          SocialManager::instance()->updateFriends();
                                          if (isOpen())
                                              showButtons();
                                      }});
}

} // namespace zezuvuro
