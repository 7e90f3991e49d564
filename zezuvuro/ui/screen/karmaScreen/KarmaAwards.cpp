/*
 * Shows the awards of a contest, singly or as a row. The row takes its measures from the layout,
 * builds its cells from the reward data and then scales as a whole to fit. The award in a cell
 * offers a tooltip or, for the types that have a dialog, opens that at the end of a tap.
 */
#include "zezuvuro/ui/screen/karmaScreen/KarmaAwards.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/utils/LogFailure.h"
#include "stage/Touch.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/flow/rewardLooks.h"
#include "zezuvuro/ui/widget/tooltips/TooltipOrigin.h"

namespace zezuvuro {

void KarmaAwardDisplay::init()
{
    AwardDisplay::init();
    listen(TouchEvent::touched, method<&KarmaAwardDisplay::onTouched>(this));
}

void KarmaAwardDisplay::setupWithItem(
    RewardType itemType, std::string_view itemId, int quantity, const Options& options)
{
    _type = itemType;
    _item = itemId;
    AwardDisplay::setupWithItem(itemType, itemId, quantity, options);
    // Comes after _type is set, since hasDialog() reads it; an award gives either the tooltip or
    // the dialog, not both.
    _tooltipOrigin->setEnabled(!hasDialog());
}

void KarmaAwardDisplay::onTouched(Event& event)
{
    const Ref<Touch> touch = static_cast<TouchEvent&>(event).touch(*this);
    if (hasDialog() && touch && touch->phase() == TouchPhase::ended && !touch->isCancelled())
        openAwardInfo(_type, _item);
}

void KarmaRewardRow::setupFromLayout(const Value& itemDescriptor)
{
    _cellLayout = LayoutUtil::getStringValue(itemDescriptor, "cellLayout");
    _cellWidth = LayoutUtil::getNumberValue(itemDescriptor, "cellWidth");
    _maxWidth = LayoutUtil::getNumberValue(itemDescriptor, "maxWidth");
    _maxScale = LayoutUtil::getNumberValue(itemDescriptor, "maxScale", 1);
    SpriteBase::setupFromLayout(itemDescriptor);
}

double KarmaRewardRow::show(const Value& rewards)
{
    removeChildren(0, -1, Then::dispose);
    for (const Value& reward : rewards.items())
        logFailure(this, [&] {
            const Ref<AwardData> award = make<AwardData>(reward);
            const auto cell = buildLayout<SpriteBase>(_cellLayout);
            // Counts the cells added so far, not the rewards, so a reward whose data cannot be
            // read leaves no gap.
            cell->setX(numChildren() * _cellWidth);
            addChild(cell);
            cell->requireLayoutItem<KarmaAwardDisplay>("award")->setupWithItem(
                award->type(), award->item, award->quantity());
        });
    const double fullWidth = numChildren() * _cellWidth;
    setPivotX(fullWidth / 2);
    if (fullWidth == 0)
        return 0;
    // Six cells of 100 with a maxWidth of 300 get the scale 0.5 and return 300; two of them stop
    // at a maxScale of 1 and return 200.
    setScale(std::min(_maxWidth / fullWidth, _maxScale));
    return fullWidth * scaleX();
}

} // namespace zezuvuro
