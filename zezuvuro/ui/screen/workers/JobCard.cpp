#include "zezuvuro/ui/screen/workers/JobCard.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "zezuvuro/data/serialization/quests/QuestInfo.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/rules/Shortfall.h"
#include "zezuvuro/ui/dialog/rewards/SingleAwardDialog.h"
#include "zezuvuro/ui/dialog/speedBuy/MissingItemsOffer.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/screen/questScreen/QuestConditionPanel.h"
#include "zezuvuro/ui/widget/buttons/PriceButton.h"

namespace zezuvuro {

void JobCard::setupFromLayout(const Value& itemDescriptor)
{
    _rowLayout = LayoutUtil::getStringValue(itemDescriptor, "rowLayout");
    _panelSpacing = LayoutUtil::getIntValue(itemDescriptor, "panelSpacing");
    WorkerScreen::setupFromLayout(itemDescriptor);
}

void JobCard::init()
{
    _completeButton = onAction("completeButton", method<&JobCard::continueIfMet>(this));
    _instantCompleteButton =
        as<PriceButton>(onAction("instantCompleteButton", method<&JobCard::onInstantComplete>(this)));
    WorkerScreen::init();
}

void JobCard::setupConditions(CardTask task)
{
    _task = std::move(task);
    const auto panel = requireLayoutItem<SpriteBase>("conditionPanel");
    double y = 0;
    for (const Ref<ZeZuvuroCondition>& condition : _task.conditions) {
        const auto row = buildLayout<QuestConditionPanel>(_rowLayout);
        row->setY(y);
        y += row->height() + _panelSpacing;
        row->setup(condition);
        panel->addChild(row);
        _conditionPanels.push_back(row);
    }
    panel->getLayoutItem("bounds")->setHeight(std::max(1.0, y - _panelSpacing));
    showState();
    globalEvents()->listen(Events::PLAYER_INFO_UPDATED, method<&JobCard::refresh>(this));
}

/// The player may come back from the store with what was missing.
void JobCard::refresh()
{
    if (!isOpen() || !_task.isCurrent())
        return;
    for (const Ref<QuestConditionPanel>& row : _conditionPanels)
        row->setup(row->condition());
    showState();
}

void JobCard::showState()
{
    const bool canBuy = _task.canBeBought();
    _completeButton->setVisible(!canBuy);
    _completeButton->setEnabled(_task.isMet());
    _instantCompleteButton->setVisible(canBuy);
    if (canBuy)
        _instantCompleteButton->setPrice(Shortfall(_task.costs()).zizazuviNeeded(), "zizazuvi");
}

void JobCard::continueIfMet()
{
    if (_task.isMet())
        onContinue();
    else
        showState();
}

void JobCard::onInstantComplete()
{
    offerMissing(_task, method<&JobCard::continueIfMet>(this));
}

void JobCard::offerMissing(const CardTask& task, Callback<> onBought)
{
    MissingItemsOffer::open({.costs = task.costs(),
        .isOpen = [task] { return task.isCurrent(); },
        .source = task.source,
        .subSource = task.subSource,
        .onBought = std::move(onBought)});
}

void JobCard::presentAward(const CardTask& task, Claim claim)
{
    const auto finishStep = [task, onClaimed = claim.onClaimed] { task.claimStep(onClaimed); };
    SingleAwardDialog::Request request{
        .award = task.chain->currentStepInfo()->getFirstAward(), .onAwardGiven = unowned(finishStep)};
    if (!request.award)
        return finishStep();
    if (!claim.title.empty())
        request.title = claim.title;
    SingleAwardDialog::open(std::move(request));
}

} // namespace zezuvuro
