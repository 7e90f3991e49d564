#pragma once

#include "corvex/ui/widget/ButtonBase.h"
#include "corvex/ui/widget/TextField.h"
#include "zezuvuro/data/condition/ZeZuvuroCondition.h"

namespace zezuvuro {

/// One condition of a quest step as a row: its icon, what to do, and a count or a tick. It shows the condition as it is
/// at setup() and does not follow it. Layouts "questConditionPanelSimple", "jobConditionPanel" and
/// "raccoonJobConditionPanel".
///
/// Children: "questIcon", "statusText", "statusImage" (the tick), and optionally "infoText" and "doneBackground".
/// Layout key: "usesStatusDense".
class QuestConditionPanel : public ButtonBase {
public:
    static constexpr Color IS_SATISFIED_COLOR = 0x356600;

    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    void setup(const Ref<ZeZuvuroCondition>& condition, WeakCallback<void(QuestConditionPanel&)> onClick = {});
    const Ref<ZeZuvuroCondition>& condition() const { return _condition; }
    /// "3 / 5", or dense "3/5", which takes two lines from a target of 99 on.
    std::string getFormattedStatus(bool isDense) const;

    /// Shows the condition as met, whatever it reports. Goods and prices keep their numbers; all others get the tick.
    void setSatisfied();
    /// Shows the tick for any kind of condition.
    void showTick();

private:
    void showDone(bool isDone);
    void showStatus(const std::string& text);

    Ref<ZeZuvuroCondition> _condition;
    WeakCallback<void(QuestConditionPanel&)> _onClick;
    bool _usesStatusDense = false;
    Ref<TextField> _statusText;
    Ref<DisplayObject> _statusImage;
};

} // namespace zezuvuro
