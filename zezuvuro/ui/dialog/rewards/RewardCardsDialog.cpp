#include "zezuvuro/ui/dialog/rewards/RewardCardsDialog.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/ScrollingGridContainer.h"
#include "stage/Stage.h"
#include "zezuvuro/ui/dialog/rewards/celebration.h"
#include "zezuvuro/ui/widget/PuppetView.h"

namespace zezuvuro {

namespace {

constexpr double secondsBeforePops = 0.2; // The dialog is nearly in.
constexpr double secondsBetweenPops = 0.08;

} // namespace

void RewardCardsDialog::setupFromLayout(const Value& itemDescriptor)
{
    _cardsPerRow = std::max(LayoutUtil::getIntValue(itemDescriptor, "cardsPerRow", 1), 1);
    _cardSpacing = LayoutUtil::getNumberValue(itemDescriptor, "cardSpacing", 0);
    _fewCardsScale = LayoutUtil::getNumberValue(itemDescriptor, "fewCardsScale", 1);
    _heightOffset = LayoutUtil::getNumberValue(itemDescriptor, "heightOffset", 0);
    Dialog::setupFromLayout(itemDescriptor);
}

void RewardCardsDialog::init()
{
    Dialog::init();
    _background = requireLayoutItem<DisplayObject>("background");
    _list = requireLayoutItem<ScrollingGridContainer>("background.rewardsList");
    _rowHeight = _list->rowHeight();
    onBackKey(method<&RewardCardsDialog::onConfirmClick>(this));
}

void RewardCardsDialog::showCards(const std::vector<Ref<RewardListItem>>& cards)
{
    const int count = static_cast<int>(cards.size());
    const double scale = count < _cardsPerRow ? _fewCardsScale : 1;
    const double rowHeight = _rowHeight * scale;
    int rows = 0;
    _list->clear(Then::dispose);
    for (int first = 0; first < count; first += _cardsPerRow, ++rows) {
        const int inRow = std::min(_cardsPerRow, count - first);
        const auto row = make<SpriteBase>();
        for (int i = 0; i < inRow; ++i) {
            const Ref<RewardListItem>& card = cards[first + i];
            row->addChild(card);
            card->setX(_list->width() / scale / 2 + (i - (inRow - 1) / 2.0) * _cardSpacing);
        }
        row->setScale(scale);
        _list->addChild(row);
    }

    _list->setRowHeight(rowHeight);
    const double neededHeight = _heightOffset + std::max(rows, 1) * rowHeight;
    _background->setHeight(std::min(neededHeight, _background->height()));
    refreshLayout();
    _list->invalidate();
    _list->scrollTo(ScrollingContainer::unchanged, _list->paddingTop(), false);

    _cards = cards;
    for (int i = 0; i < count; ++i) // After the list has been measured.
        cards[i]->popIn(secondsBeforePops + i * secondsBetweenPops);
}

std::vector<Point> RewardCardsDialog::cardPlaces() const
{
    const Rectangle view = _list->getBounds(stage());
    std::vector<Point> places;
    for (const Ref<RewardListItem>& card : _cards) {
        const Point place = card->iconPlace();
        places.push_back({place.x, std::clamp(place.y, view.y, view.bottom())});
    }
    return places;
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
