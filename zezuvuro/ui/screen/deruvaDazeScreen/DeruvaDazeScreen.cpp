#include "zezuvuro/ui/screen/deruvaDazeScreen/DeruvaDazeScreen.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaEvents.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/ScrollingGridContainer.h"
#include "corvex/utils/TimeUtils.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/social/SocialManager.h"
#include "zezuvuro/core/social/Trade.h"
#include "zezuvuro/data/serialization/dispensary/DispensaryInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/social/DeruvaDazeInfo.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/rules/dispensaryFees.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/flow/Visits.h"
#include "zezuvuro/ui/flow/ZeScreenManager.h"
#include "zezuvuro/ui/screen/deruvaDazeScreen/DeruvaDazeItem.h"
#include "zezuvuro/ui/screen/dispensaryScreen/DispensaryScreen.h"
#include "zezuvuro/ui/widget/buttons/PriceButton.h"

#include <algorithm>

namespace zezuvuro {

namespace {

Ref<DeruvaDazeInfo> list()
{
    return CoreEngine::playerInfo()->deruvaDazeInfo();
}

/// Of what the player may buy, the item with the highest unlock level, or a material in place of a product before it.
Ref<DispensarySlotInfo> zodavsPick()
{
    Ref<DispensarySlotInfo> pick;
    for (const Ref<DispensarySlotInfo>& slot : PlayerInfo::zeziriDispensary()->slots())
        if (!slot->sold() && slot->isItemUnlocked()
            && (!pick || (slot->isMaterial() && !pick->isMaterial()) || slot->unlockLevel() > pick->unlockLevel()))
            pick = slot;
    return pick;
}

/// In the visited dispensary, sold or not: whoever was faster is named there.
bool isOnShelf(std::string_view itemId)
{
    const Ref<PlayerInfo> visited = CoreEngine::visitingFriendInfo();
    return visited->isZodav()
        || std::ranges::any_of(visited->dispensary()->slots(),
            [&](const Ref<DispensarySlotInfo>& slot) { return slot->itemId() == itemId; });
}

std::vector<Value> advertsToShow()
{
    std::vector<Value> adverts;
    if (const Ref<DispensarySlotInfo> slot = zodavsPick(); slot && !PlayerInfo::zeziriDispensaryVisited()) {
        const Ref<FriendObject> zodav = SocialManager::instance()->zodav();
        adverts.push_back(Value::record({{"item", slot->itemId()}, {"quantity", slot->quantity()},
            {"cost", slot->price()}, {"name", zodav->name()}, {"platform", zodav->platform()},
            {"platformId", zodav->platformId()}, {"portrait", zodav->profilePic()}}));
    }
    for (const Value& advert : list()->list())
        if (Trade::isValidOffer(toText(advert["item"]), toInt(advert["quantity"]), toInt(advert["cost"])))
            adverts.push_back(advert);
    return adverts;
}

bool isGuaranteed(const Value& advert)
{
    const int adId = toInt(advert["deruvaDazeAdId"]);
    const std::vector<int>& used = list()->usedGuarantees();
    return truthy(advert["guaranteed"]) && Trade::canBeGuaranteed(advert)
        && std::ranges::count(list()->purchasedAds(), adId) == 0 && std::ranges::count(used, adId) == 0
        && std::ssize(used) < TweakableData::getTweakableAsInt("deruvaDazeGuaranteeLimit");
}

} // namespace

ScreenHandle DeruvaDazeScreen::open(Callback<> onOpened)
{
    return openScreen<DeruvaDazeScreen>(
        ZeScreenManager::DERUVA_DAZE_SCREEN, SCREEN_LAYER_SCREENS, [onOpened](DeruvaDazeScreen& screen) {
            sendAnalytic(make<QuentaActionEvent>("deruvaDaze", "checkListings"));
            if (onOpened)
                screen.delayCall(0, onOpened);
        });
}

void DeruvaDazeScreen::setupFromLayout(const Value& itemDescriptor)
{
    _maxAds = static_cast<std::size_t>(toInt(LayoutUtil::getValue(itemDescriptor, "maxAds")));
    FullScreen::setupFromLayout(itemDescriptor);
}

void DeruvaDazeScreen::init()
{
    FullScreen::init();
    _tileGroup = own(make<ButtonGroup>());
    _timerText = requireLayoutItem<TextField>("footerBar.refreshTimerText");
    _refreshButton = onTap<PriceButton>("footerBar.refreshButton", method<&DeruvaDazeScreen::onRefreshClick>(this));
    globalEvents()->listen(Events::DERUVADAZE_COST_REFRESH, method<&DeruvaDazeScreen::fill>(this));
    fill();
}

void DeruvaDazeScreen::onUpdateBeforeChildren(double millis)
{
    FullScreen::onUpdateBeforeChildren(millis);
    _timerText->setText(TimeUtils::countdownText(list()->listRetrievalTime()));
}

void DeruvaDazeScreen::fill()
{
    const auto grid = requireLayoutItem<ScrollingGridContainer>("deruvaDazeItemContainer");
    grid->clear(Then::dispose);
    std::vector<Value> adverts = advertsToShow();
    adverts.resize(std::min(adverts.size(), _maxAds));
    for (const Value& advert : adverts) {
        const auto tile = buildLayout<DeruvaDazeItem>("deruvaDazeItem");
        tile->setup(advert);
        _tileGroup->addButton(tile);
        onTap(*tile, method<&DeruvaDazeItem::markViewed>(tile));
        onTap(*tile, {this, [this, advert] { openAdvert(advert); }});
        grid->addChild(tile);
    }
    grid->invalidate();
    grid->scrollTo(ScrollingContainer::unchanged, grid->paddingTop(), false);
    list()->hasListBeenViewed = true;
    showRefreshButton();
}

void DeruvaDazeScreen::showRefreshButton()
{
    _refreshButton->setPrice(list()->getRefreshCost(), PlayerInfo::CURRENCY_COINS);
    _refreshButton->setEnabled(!list()->isRefreshOwed());
}

void DeruvaDazeScreen::openAdvert(const Value& advert)
{
    const bool isHeld = isGuaranteed(advert);
    CoreEngine::playerInfo()->guaranteedItem = isHeld ? advert : Value::record();
    const auto checkShelf = [isHeld, item = toText(advert["item"])](bool isVisiting) {
        if (isVisiting && !isHeld && !isOnShelf(item))
            Trade::showTooLate();
    };
    loadAndVisitFriend({.platformId = toText(advert["platformId"]),
        .platform = toText(advert["platform"]),
        .name = toText(advert["name"]),
        .fromScreen = this,
        .onDone = unowned(checkShelf)});
    sendAnalytic(make<QuentaActionEvent>("deruvaDaze", "adOpened"));
}

void DeruvaDazeScreen::onRefreshClick()
{
    if (refreshAdverts())
        showRefreshButton();
}

/// A player who came here from an advertised dispensary has no map of that farm below, and goes back to it.
void DeruvaDazeScreen::onCloseClick()
{
    dismiss();
    const Ref<PlayerInfo> visited = CoreEngine::visitingFriendInfo();
    if (visited && visited->platformId() != ZeScreenManager::instance()->visitingFriendFarmId())
        DispensaryScreen::open(DispensaryScreen::Origin::list, [] { returnHome(); });
}

} // namespace zezuvuro
