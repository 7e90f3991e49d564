#pragma once

#include "zezuvuro/rules/CardTask.h"
#include "zezuvuro/ui/screen/workers/WorkerScreen.h"

namespace zezuvuro {

class PriceButton;
class QuestConditionPanel;
struct AwardData;

/// The base of the five cards with a request for goods. It lists what is asked, and shows either the
/// button that hands it over or the one that buys what is missing. A subclass says what happens then.
///
/// Items: "conditionPanel", whose "bounds" take the height of the rows; "completeButton"; "instantCompleteButton".
/// Keys: "rowLayout", of a QuestConditionPanel; "panelSpacing", the gap between two rows.
class JobCard : public WorkerScreen {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

protected:
    void setupConditions(CardTask task);
    /// The task is met, and the player hands the goods over.
    virtual void onContinue() = 0;
    virtual void onInstantComplete();

    /// Offers what is missing for zizazuvi. Nothing is charged if the task has ended meanwhile.
    static void offerMissing(const CardTask& task, Callback<> onBought);

    struct Claim {
        std::string title = {}; ///< Of the dialog, in place of its own.
        Callback<> onClaimed = {};
    };
    /// Presents the award of the task's step. The step is claimed when the player takes it.
    static void presentAward(const CardTask& task, Claim claim);

    CardTask _task;

private:
    void continueIfMet();
    void refresh();
    void showState();

    std::string _rowLayout;
    double _panelSpacing = 0;
    std::vector<Ref<QuestConditionPanel>> _conditionPanels;
    Ref<ButtonBase> _completeButton;
    Ref<PriceButton> _instantCompleteButton;
};

} // namespace zezuvuro
