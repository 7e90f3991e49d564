#include "zezuvuro/ui/screen/giftBox/GiftBoxScreen.h"

#include "corvex/ui/widget/NineSliceBorder.h"
#include "corvex/ui/widget/ScrollingGridContainer.h"
#include "corvex/utils/Localization.h"
#include "corvex/utils/TimeUtils.h"
#include "stage/Stage.h"
#include "zezuvuro/analytics/FirebaseTraces.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/AwardableData.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/flow/rewardLooks.h"
#include "zezuvuro/ui/hud/element/GiftBoxButton.h"
#include "zezuvuro/ui/hud/Hud.h"
#include "zezuvuro/ui/screen/giftBox/gifts.h"
#include "zezuvuro/ui/widget/AwardIcon.h"
#include "zezuvuro/ui/widget/MarkedText.h"

#include <algorithm>
#include <cctype>

namespace zezuvuro {

namespace {

constexpr std::size_t rowsAtOnce = 8; // More than the list shows.

/// Empty for a source without a text.
std::string sourceTextOf(const GiftItemInfo& gift)
{
    std::string id = "GIFT_SOURCE_";
    for (const unsigned char letter : gift.source())
        id += static_cast<char>(std::toupper(letter));
    return Localization::doesKeyExist(id) ? Localization::translate(id) : "";
}

std::string timeLeftOf(const GiftItemInfo& gift)
{
    const int seconds = toInt32((gift.expiry() - CoreEngine::currentTime().millis) / 1000);
    return TimeUtils::durationText(std::max(seconds, 1));
}

} // namespace

void GiftBoxScreen::open()
{
    if (!CoreEngine::playerInfo()->giftItems().empty())
        openScreen<GiftBoxScreen>(
            "giftBoxScreen", ScreenManager::SCREEN_LAYER_DIALOG, [](GiftBoxScreen& screen) { screen.setup(); });
}

void GiftBoxScreen::setup()
{
    onBackKey(method<&GiftBoxScreen::onCloseClick>(this));
    globalEvents()->listen(Events::PLAYER_INFO_UPDATED, method<&GiftBoxScreen::onPlayerInfoUpdated>(this));
    _maxListHeight = requireLayoutItem<SpriteBase>("list")->height();
    refreshItems(rowsAtOnce);
}

void GiftBoxScreen::fitToRows()
{
    const auto list = requireLayoutItem<ScrollingGridContainer>("list");
    const auto panel = requireLayoutItem<NineSliceBorder>("background");
    const double spareHeight =
        std::max(list->bottomPos() - list->paddingTop() - list->paddingBottom(), list->height() - _maxListHeight);
    if (spareHeight == 0)
        return;
    const double top = panel->localToGlobal({}).y;
    list->setHeight(list->height() - spareHeight);
    panel->setHeight(panel->fixedBounds().height - spareHeight); // Without its leaves.
    refreshLayout();                                             // Puts it into the middle.
    if (isOpen() && spareHeight > 0) // The next gift's button should come to lie under the same finger.
        setY(y() + top - panel->localToGlobal({}).y);
}

void GiftBoxScreen::onInComplete()
{
    FirebaseTraces::instance()->stop("gift_box_screen_open");
    Dialog::onInComplete();
}

void GiftBoxScreen::onPopped()
{
    if (const Ref<Hud> hud = Hud::current(); hud && CoreEngine::playerInfo()) {
        CoreEngine::playerInfo()->markGiftsSeen();
        hud->giftBoxButton()->playGleam(false);
    }
    Dialog::onPopped();
}

void GiftBoxScreen::onPlayerInfoUpdated(Event& event)
{
    if (isOpen() && event.data().as<PlayerInfoUpdateEventData>()->giftBoxChanged)
        refreshItems();
}

void GiftBoxScreen::refreshItems(std::size_t rowsInThisFrame)
{
    std::vector<Ref<GiftItemInfo>> gifts = CoreEngine::playerInfo()->giftItems();
    std::ranges::stable_sort(gifts, std::greater(), [](const Ref<GiftItemInfo>& gift) { return gift->created(); });
    const auto list = requireLayoutItem<ScrollingGridContainer>("list");
    const double scrolledTo = list->panel()->y();
    const int lastOldRow = list->numChildren() - 1;
    _withoutRow = gifts;
    addRows(rowsInThisFrame);
    list->removeChildren(1, lastOldRow, Then::dispose); // Only now: pictures that both show stay loaded.
    list->invalidate();
    if (gifts.empty())
        return dismiss();
    fitToRows();
    list->scrollTo(ScrollingContainer::unchanged, scrolledTo, false);
}

void GiftBoxScreen::addRows(std::size_t count)
{
    const auto list = requireLayoutItem<ScrollingGridContainer>("list");
    const auto end = _withoutRow.begin() + static_cast<std::ptrdiff_t>(std::min(count, _withoutRow.size()));
    for (auto gift = _withoutRow.begin(); gift != end; ++gift)
        list->addChild(makeRow(*gift));
    _withoutRow.erase(_withoutRow.begin(), end);
    list->invalidate();
}

void GiftBoxScreen::onUpdateBeforeChildren(double millis)
{
    Dialog::onUpdateBeforeChildren(millis);
    if (!_withoutRow.empty())
        addRows(1);
}

Ref<SpriteBase> GiftBoxScreen::makeRow(const Ref<GiftItemInfo>& gift)
{
    const auto row = buildLayout<SpriteBase>("giftBoxListItem");
    row->setName(gift->item());
    const auto icon = row->requireLayoutItem<AwardIcon>("icon");
    const bool exists = AwardableData::exists(gift->type(), gift->item());
    if (exists)
        icon->show(gift->type(), gift->item());
    else
        icon->showImage("gift");
    row->requireLayoutItem<TextField>("title")->setTextString(nameOf(*gift));
    row->requireLayoutItem<TextField>("source")->setTextString(sourceTextOf(*gift));
    const auto timeLeft = row->requireLayoutItem<MarkedText>("timeLeft");
    timeLeft->setVisible(gift->expiry() != GiftItemInfo::neverExpires);
    timeLeft->setText(timeLeftOf(*gift));

    const auto bind = [&](std::string_view id, auto handler) {
        const auto button = row->requireLayoutItem<ButtonBase>(id);
        onTap(*button, {this, [this, handler] {
                            if (!_giftDialog.isOpen())
                                handler();
                        }});
        return button;
    };
    bind("claimButton", [this, gift, icon = icon.get()] { claim(gift, icon->getBounds(stage()).center()); });
    bind("trashButton", [gift] { trashGift(gift); });
    bind("infoButton", [gift] {
        openAwardInfo(gift->type(), gift->item());
    })->setVisible(exists && hasAwardInfo(gift->type()) && gift->type() != "gachaChest"); // Its claim shows the same.
    return row;
}

void GiftBoxScreen::claim(Ref<GiftItemInfo> gift, Point from)
{
    _giftDialog = claimGift(gift, {.from = from, .beforePlacing = {this, [this] { dismiss(); }}});
}

} // namespace zezuvuro
