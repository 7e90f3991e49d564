#pragma once

#include "zezuvuro/data/serialization/quests/QuestChainInfo.h"
#include "zezuvuro/ui/dialog/Dialog.h"
#include "zezuvuro/ui/dialog/DialogRows.h"

namespace zezuvuro {

class QuestConditionPanel;

/// "Step 1/3" for the step with the index 0.
std::string stepLabel(int stepIndex, int stepCount);

/// One step of a quest: who asks for what, and the award. The player can browse the steps and finish the live one. A
/// tap on a condition puts its hint in place of the description.
///
/// Layout "questDialog". Items: "title", "buttonFinish"; in "scene": "characterContainer", "questText", "hintButton";
/// in "conditions": "conditionPanel", "questModalBlock"; in "footer": "questNumber", "prizeHolder", "infoButton",
/// "buttonPrevious", "buttonNext". Layout key: "panelSpacing".
class QuestDialog : public Dialog {
public:
    static ScreenHandle open(const Ref<QuestInfo>& quest);

    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

protected:
    enum class Position { past, current, future, notStarted };

    void setup(const Ref<QuestInfo>& quest, int step);
    /// Of the displayed step.
    virtual Position position() const;
    /// The direction is -1 or 1.
    virtual bool canBrowse(int direction) const;
    virtual void browse(int direction);

    Ref<QuestInfo> _questInfo;
    int _displayedStep = 0;

private:
    void showStep();
    void showConditions(const QuestStepInfo& step);
    void showDescription();
    bool isAboveLevel() const;
    bool canFinish() const;
    Ref<AwardData> displayedAward() const;
    void onConditionClick(QuestConditionPanel& row);
    void onFinishButtonPressed();
    void onInfoButtonPressed();

    DialogRows _rows;
    double _panelSpacing = 0;
    Ref<ZeZuvuroCondition> _hintCondition;
    Ref<TextField> _questText;
    Ref<ButtonBase> _hintButton;
    Ref<ButtonBase> _infoButton;
    Ref<ButtonBase> _finishButton;
    Ref<ButtonBase> _previousButton;
    Ref<ButtonBase> _nextButton;
};

/// The dialog of a limited-time chain, which browses the steps of all its quests. It closes when the chain's time is
/// up, unless a reward waits. Layout "questChainDialog"; further item: "footer.limitedTimeQuestTimer".
class QuestChainDialog : public QuestDialog {
public:
    /// The chain must have a current quest definition.
    static ScreenHandle open(const Ref<QuestChainInfo>& chain);

private:
    void setQuestChain(const Ref<QuestChainInfo>& chain);
    Position position() const override;
    bool canBrowse(int direction) const override;
    void browse(int direction) override;
    void reportIfAtEnd() const;
    void closeIfOver();

    Ref<QuestChainInfo> _chain;
    int _displayedQuestIndex = 0;
    std::string _ltqWindowOpenID; // The analytics label of this opening.
};

} // namespace zezuvuro
