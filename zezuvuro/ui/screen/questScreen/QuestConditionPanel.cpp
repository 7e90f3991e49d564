#include "zezuvuro/ui/screen/questScreen/QuestConditionPanel.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/utils/NumberUtils.h"
#include "zezuvuro/data/condition/quest/PossessionConditions.h"
#include "zezuvuro/ui/widget/ConditionIcon.h"

namespace zezuvuro {

void QuestConditionPanel::setupFromLayout(const Value& itemDescriptor)
{
    _usesStatusDense = LayoutUtil::getBooleanValue(itemDescriptor, "usesStatusDense");
    ButtonBase::setupFromLayout(itemDescriptor);
}

void QuestConditionPanel::init()
{
    ButtonBase::init();
    _statusText = requireLayoutItem<TextField>("statusText");
    _statusImage = requireLayoutItem<DisplayObject>("statusImage");
    listen(triggered, {this, [this] { _onClick(*this); }});
}

void QuestConditionPanel::setup(
    const Ref<ZeZuvuroCondition>& condition, WeakCallback<void(QuestConditionPanel&)> onClick)
{
    _condition = condition;
    _onClick = std::move(onClick);
    requireLayoutItem<ConditionIcon>("questIcon")->setupWithQuestCondition(*condition);
    if (const auto infoText = findLayoutItem<TextField>("infoText"))
        infoText->setText(condition->actionText());

    const bool isPrice = as<HasCurrencyCondition>(condition) != nullptr;
    showStatus(isPrice ? NumberUtils::formatNumber(condition->targetCount()) : getFormattedStatus(_usesStatusDense));
    showDone(false);
    if (condition->isSatisfied())
        setSatisfied();
}

std::string QuestConditionPanel::getFormattedStatus(bool isDense) const
{
    constexpr int firstWideTarget = 99;
    const int target = _condition->targetCount();
    const std::string_view slash = !isDense ? " / " : target < firstWideTarget ? "/" : "/\n    ";
    return concat({NumberUtils::formatNumber(_condition->completeCount()), slash, NumberUtils::formatNumber(target)});
}

void QuestConditionPanel::setSatisfied()
{
    if (!as<PossessionCondition>(_condition))
        return showTick();
    if (as<HasItemCondition>(_condition))
        _statusText->setText(concat({_condition->completeCount(), "/", _condition->targetCount()}));
    _statusText->setColor(IS_SATISFIED_COLOR);
    showDone(true);
}

void QuestConditionPanel::showTick()
{
    _statusText->setVisible(false);
    _statusImage->setVisible(true);
    showDone(true);
}

void QuestConditionPanel::showStatus(const std::string& text)
{
    _statusText->setText(text);
    _statusText->setVisible(true);
    _statusImage->setVisible(false);
}

void QuestConditionPanel::showDone(bool isDone)
{
    if (const Ref<DisplayObject> background = getLayoutItem("doneBackground"))
        background->setVisible(isDone);
}

} // namespace zezuvuro
