#include "zezuvuro/ui/dialog/rewards/RewardListItem.h"

#include "corvex/core/LayoutManager.h"
#include "corvex/ui/widget/TextField.h"
#include "corvex/utils/NumberUtils.h"
#include "zezuvuro/data/rewards/Currency.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/data/static/IUnlockData.h"
#include "zezuvuro/ui/widget/AwardIcon.h"

namespace zezuvuro {

namespace {

/// What the player has by number. The item is also the text id of the name.
struct Counted {
    const char* item;
    Color stageColor;
    const char* image = ""; ///< Currencies have their piles.
};

constexpr Counted countedThings[] = {
    {"coins", 0xFFB648},
    {"zizazuvi", 0xA98AF0},
    {"guano", 0x9AD96A},
    {"mysterySeed", 0x7FD0F5, "mystery_seed"},
    {"xp", 0x9AD96A, "xpLeaf"},
};

Ref<RewardListItem> build()
{
    return as<RewardListItem>(LayoutManager::instance()->createLayout("rewardListItem"));
}

} // namespace

Ref<RewardListItem> RewardListItem::create(const AwardData& reward)
{
    const Ref<RewardListItem> card = build();
    card->setReward(reward);
    return card;
}

Ref<RewardListItem> RewardListItem::createForFind(const AwardData& find)
{
    const Ref<RewardListItem> card = create(find);
    card->_amountText->setText(NumberUtils::formatNumber(find.quantity()));
    return card;
}

Ref<RewardListItem> RewardListItem::create(const IUnlockData& unlock)
{
    const Ref<RewardListItem> card = build();
    card->setUnlockData(unlock);
    return card;
}

Ref<RewardListItem> RewardListItem::createForMore()
{
    const Ref<RewardListItem> card = build();
    card->_icon->showImage("gift");
    card->_amountText->setVisible(false);
    card->_rewardText->setTextId("CREDIT_ITEMS_OVER_LIMIT_TEXT");
    return card;
}

void RewardListItem::init()
{
    SpriteBase::init();
    _stage = requireLayoutItem<SpriteBase>("stage");
    _icon = requireLayoutItem<AwardIcon>("icon");
    _amountText = requireLayoutItem<TextField>("amountText");
    _rewardText = requireLayoutItem<TextField>("rewardText");
}

void RewardListItem::popIn(double delaySeconds)
{
    setScale(0);
    _pop.play(this, {Motion::wait(delaySeconds), {0.3, "easeOutBack", {.scale = 1}}});
}

Point RewardListItem::iconPlace() const
{
    return _icon->localToGlobal({_icon->size() / 2, _icon->size() / 2});
}

void RewardListItem::setReward(const AwardData& reward)
{
    _amountText->setTextId(
        "DIALOG_REWARD_ITEM_AMOUNT", Value::record({{"amount", NumberUtils::formatNumber(reward.quantity())}}));
    const Counted* const counted = std::ranges::find(countedThings, reward.item, &Counted::item);
    if (counted == std::end(countedThings)) {
        _icon->show(reward);
        _rewardText->setTextString(reward.simpleName());
    } else {
        const Currency* const currency = findCurrency(reward.item);
        _icon->showImage(currency ? std::string(currency->pile) : counted->image);
        _rewardText->setTextId(counted->item);
        _stage->setColor(counted->stageColor);
    }
}

void RewardListItem::setUnlockData(const IUnlockData& unlock)
{
    _icon->show(unlock);
    _amountText->setVisible(false);
    _rewardText->setTextString(unlock.translatedUnlockName());
}

} // namespace zezuvuro
