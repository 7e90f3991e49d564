#pragma once

#include "zezuvuro/ui/dialog/Dialog.h"
#include "zezuvuro/ui/dialog/rewards/RewardListItem.h"

#include <vector>

namespace corvex {
class ScrollingGridContainer;
}

namespace zezuvuro {

/// What the dialogs of a level-up and of a delivery share: rows of cards that pop in one by one, and a panel that
/// shrinks to fit them. The button and the back key do the same. The list is larger than the cards, which grow beyond
/// their size for a moment.
///
/// Layout keys: "cardsPerRow", "cardSpacing" (from one card's left edge to the next), "fewCardsScale" (for cards that
/// do not fill one row), and "heightOffset" (the panel's height without the rows). Items: "background", whose height in
/// the layout is the maximum, the ScrollingGridContainer "background.rewardsList", the PuppetView
/// "background.sparkles", and "confirmButton".
class RewardCardsDialog : public Dialog {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

protected:
    void showCards(const std::vector<Ref<RewardListItem>>& cards);
    /// Where the rewards on the cards start to fly, in the order of the cards. Those of cards that are scrolled out of
    /// view start at the list's edge.
    std::vector<Point> cardPlaces() const;
    /// The delay runs only while the dialog is seen.
    void sparkle(std::string animation, double delaySeconds);

private:
    int _cardsPerRow = 1;
    double _cardSpacing = 0;
    double _fewCardsScale = 1;
    double _rowHeight = 0;
    double _heightOffset = 0;
    Ref<DisplayObject> _background;
    Ref<ScrollingGridContainer> _list;
    std::vector<Ref<RewardListItem>> _cards;
};

} // namespace zezuvuro
