#pragma once

#include "zezuvuro/ui/screen/workers/JobCard.h"

namespace zezuvuro {

/// The job of the raccoon in the grow room, as a speech bubble. Any tap beside its button closes it.
///
/// Layout "raccoonJobQuestInfoScreen". Items: the button "backdrop"; "speechBubble", which grows upwards with the rows,
/// and takes "questStateText" and "conditionPanel" along; "speechBubbleTail".
class RaccoonJobQuestInfoScreen : public JobCard {
public:
    struct Request {
        Ref<QuestInfo> chain;
        /// On the stage: the tail points there. Without it the bubble stays where the layout has it.
        std::optional<Point> head = {};
        WeakCallback<> onClaiming = {}; ///< The award dialog opens. This may come after `onClosed`.
        WeakCallback<> onClosed = {};   ///< When the card has gone.
    };
    static void open(Request request);
    static bool isShowing();

    void init() override;
    void onPushed() override;
    void onOutComplete(Then then) override;

private:
    static void claim(const CardTask& task, const WeakCallback<>& onClaiming);

    void setup(Request request);
    void adjustPanelHeight(double extraHeight);
    void pointAt(Point head);
    void onContinue() override;
    void onInstantComplete() override;

    Request _request;
};

} // namespace zezuvuro
