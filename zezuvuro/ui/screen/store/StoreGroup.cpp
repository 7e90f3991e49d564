#include "zezuvuro/ui/screen/store/StoreGroup.h"

#include "corvex/ui/widget/TextField.h"
#include "zezuvuro/core/store/CornerStoreManager.h"
#include "zezuvuro/core/tutorial/TutorialFlags.h"
#include "zezuvuro/data/serialization/secondsLeft.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/flow/KitScreen.h"
#include "zezuvuro/ui/screen/store/OfferScreen.h"
#include "zezuvuro/ui/screen/store/shopping.h"
#include "zezuvuro/ui/screen/store/StoreCard.h"
#include "zezuvuro/ui/widget/buttons/PriceButton.h"
#include "zezuvuro/ui/widget/timers/CountdownTimer.h"

namespace zezuvuro {

namespace {

struct Look {
    const char* name;
    Color stageColor;
};
constexpr Look looks[] = {
    {"Teal", 0x7FE0D0}, {"Purple", 0xA98AF0}, {"Orange", 0xFFC84A}, {"Blue", 0x6FC3F5}, {"Green", 0x9BE07A}};

const Look& lookOf(const Value& element)
{
    const Look* look = std::ranges::find(looks, std::string_view(textOr(element, "look", "")), &Look::name);
    return look == std::end(looks) ? looks[0] : *look;
}

/// A tutorial may narrow the chests down to one.
bool isHiddenByTutorial(const PurchasableItemData& item)
{
    return isTutorialFlagSet(TUTORIAL_FLAG_OVERRIDE_GACHA_CHEST_ID) && item.chestId()
        && *item.chestId() != toText(getTutorialFlag(TUTORIAL_FLAG_OVERRIDE_GACHA_CHEST_ID));
}

} // namespace

Ref<StoreGroup> StoreGroup::create(const Value& element)
{
    const std::string id = textOrThrow(element, "id");
    const Look& look = lookOf(element);
    const auto group = buildLayout<StoreGroup>("storeGroup");
    group->setName(id);
    const auto heading = buildLayout<SpriteBase>("storeRibbon");
    heading->requireLayoutItem<DisplayObject>(look.name)->setVisible(true);
    heading->requireLayoutItem<TextField>("title")->setTextId(id);
    group->addChild(heading);

    if (id == LimitedTimeSale::ELEMENT_ID)
        group->addSale(element, look.stageColor);
    else
        group->addShelf(element, look.stageColor);
    if (id == "STORE_ELEMENT_ZIZAZUVI") {
        if (OfferScreen::mayHaveOffers())
            group->addChild(StoreCard::createFreeZizazuvi(look.stageColor));
        group->addChild(buildLayout<SpriteBase>("storeNote")); // Every shortage leads here.
    }
    if (group->numChildren() > 1)
        return group;
    group->dispose();
    return nullptr;
}

Ref<DisplayObject> StoreGroup::freeButton() const
{
    for (int i = 0; i < numChildren(); ++i)
        if (const auto card = as<StoreCard>(getChildAt(i)); card && card->getLayoutItem("freeButton")->visible())
            return card->getLayoutItem("freeButton");
    return nullptr;
}

void StoreGroup::addShelf(const Value& element, Color stageColor)
{
    for (const Value& key : element["products"].items())
        if (const auto item = PurchasableItemManager::instance()->getItemByProductKey(toText(key));
            item && isOnShelf(*item) && !isHiddenByTutorial(*item))
            addChild(StoreCard::create(item, stageColor));
}

void StoreGroup::addSale(const Value& element, Color stageColor)
{
    const Ref<LimitedTimeSale> sale = CornerStoreManager::instance()->sale();
    sale->update(element);
    if (sale->offers().empty())
        return;
    for (const LimitedTimeSale::Offer& offer : sale->offers())
        addChild(StoreCard::create(PurchasableItemManager::instance()->getItemByProductKey(offer.key), stageColor,
            offer.isBought ? StoreCard::Place::saleSoldOut : StoreCard::Place::sale));
    _saleFooter = buildLayout<SpriteBase>("storeSaleFooter");
    const auto refreshButton =
        onTap<PriceButton>(*_saleFooter, "refreshButton", {this, [element] { offerNewSale(element); }});
    refreshButton->setPrice(sale->refreshCost(element), "zizazuvi");
    refreshButton->setVisible(sale->canRefresh(element));
    addChild(_saleFooter);
}

void StoreGroup::onUpdateBeforeChildren(double millis)
{
    FlowGroup::onUpdateBeforeChildren(millis);
    if (!_saleFooter)
        return;
    const Ref<Countdown> endTime = CornerStoreManager::instance()->sale()->endTime();
    _saleFooter->requireLayoutItem<CountdownTimer>("timer")->setSecondsRemaining(secondsLeft(endTime));
    if (!(endTime->timeLeftInMillis() > 0))
        globalEvents()->dispatch(Events::REFRESH_STORE_CONTENT);
}

} // namespace zezuvuro
