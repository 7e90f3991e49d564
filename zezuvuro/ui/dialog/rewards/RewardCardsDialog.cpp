#include "zezuvuro/ui/dialog/rewards/RewardCardsDialog.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/ScrollingGridContainer.h"
#include "zezuvuro/ui/dialog/rewards/celebration.h"
#include "zezuvuro/ui/widget/PuppetView.h"

namespace zezuvuro {

void RewardCardsDialog::setupFromLayout(const Value& itemDescriptor)
{
    _cardsPerRow = std::max(LayoutUtil::getIntValue(itemDescriptor, "cardsPerRow", 1), 1);
    _cardSpacing = LayoutUtil::getNumberValue(itemDescriptor, "cardSpacing", 0);
    _heightOffset = LayoutUtil::getNumberValue(itemDescriptor, "heightOffset", 0);
    Dialog::setupFromLayout(itemDescriptor);
}

void RewardCardsDialog::init()
{
    Dialog::init();
    _background = requireLayoutItem<DisplayObject>("background");
    _list = requireLayoutItem<ScrollingGridContainer>("background.rewardsList");
    // Only on top: the player would never see a dialog that still waits behind another.
    onBackKey(method<&RewardCardsDialog::onConfirmClick>(this), BackKey::onTop);
}

void RewardCardsDialog::showCards(const std::vector<Ref<RewardListItem>>& cards)
{
    const int count = static_cast<int>(cards.size());
    int rows = 0;
    _list->clear(Then::dispose);
    for (int first = 0; first < count; first += _cardsPerRow, ++rows) {
        const int inRow = std::min(_cardsPerRow, count - first);
        const auto row = make<SpriteBase>();
        for (int i = 0; i < inRow; ++i)
            row->addChild(cards[first + i])->setX(((_cardsPerRow - inRow) / 2.0 + i) * _cardSpacing);
        _list->addChild(row);
    }

    const double neededHeight = _heightOffset + std::max(rows, 1) * _list->rowHeight();
    _background->setHeight(std::min(neededHeight, _background->height()));
    refreshLayout();
    _list->invalidate();
}

void RewardCardsDialog::sparkle(std::string animation, double delaySeconds)
{
    const auto sparkles = requireLayoutItem<PuppetView>("background.sparkles");
    const auto burst = [view = sparkles.get(), animation] {
        view->playOnce(animation);
        playEffect(RewardSounds::sparkle);
    };
    delayCall(delaySeconds, {sparkles, burst});
}

} // namespace zezuvuro
