#include "zezuvuro/ui/screen/workers/RaccoonJobQuestInfoScreen.h"

#include "corvex/ui/widget/NineSliceBorder.h"
#include "corvex/ui/widget/TextField.h"
#include "zezuvuro/data/serialization/quests/QuestInfo.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/screen/growOpScreen/GrowOpScreen.h"

namespace zezuvuro {

namespace {

constexpr double stageMargin = 16;
constexpr double tailMargin = 72; // From the bubble's round corners.

} // namespace

void RaccoonJobQuestInfoScreen::open(Request request)
{
    openScreen<RaccoonJobQuestInfoScreen>("raccoonJobQuestInfoScreen", SCREEN_LAYER_SCREENS,
        [request = std::move(request)](RaccoonJobQuestInfoScreen& card) { card.setup(request); });
}

bool RaccoonJobQuestInfoScreen::isShowing()
{
    return ScreenManager::instance()->screenClassIsEnqueued<RaccoonJobQuestInfoScreen>();
}

void RaccoonJobQuestInfoScreen::init()
{
    JobCard::init();
    onTap("backdrop", {this, [this] { dismiss(); }});
    onBackKey({this, [this] { dismiss(); }});
}

void RaccoonJobQuestInfoScreen::setup(Request request)
{
    _request = std::move(request);
    const Ref<QuestInfo>& chain = _request.chain;
    const Value step = Value::record({{"questNumber", chain->currentStepNum() + 1}, {"questCount", chain->numSteps()}});
    requireLayoutItem<TextField>("questStateText")->setTextId("RACCOON_QUEST_STATE", step);

    const Ref<DisplayObject> rows = getLayoutItem("conditionPanel.bounds");
    const double laidOutHeight = rows->height();
    CardTask task = CardTask::ofChain(chain, chain->questData()->character);
    task.subSource = "raccoon";
    setupConditions(std::move(task));
    adjustPanelHeight(rows->height() - laidOutHeight);
    if (_request.head)
        pointAt(*_request.head);
}

/// The room puts away its arrows, which would point at things behind the bubble.
void RaccoonJobQuestInfoScreen::onPushed()
{
    JobCard::onPushed();
    if (const Ref<GrowOpScreen> room = GrowOpScreen::current()) {
        room->refreshPanels();
        room->hideNotifications();
    }
}

void RaccoonJobQuestInfoScreen::adjustPanelHeight(double extraHeight)
{
    const auto bubble = requireLayoutItem<NineSliceBorder>("speechBubble");
    bubble->setHeight(bubble->height() + extraHeight);
    for (const char* id : {"speechBubble", "questStateText", "conditionPanel"})
        getLayoutItem(id)->setY(getLayoutItem(id)->y() - extraHeight);
}

void RaccoonJobQuestInfoScreen::pointAt(Point head)
{
    const Rectangle bubble = getLayoutItem("speechBubble")->bounds();
    const Ref<DisplayObject> tail = getLayoutItem("speechBubbleTail");
    tail->setX(std::clamp(head.x - x(), bubble.x + tailMargin, bubble.right() - tailMargin));
    const double down = std::max(head.y - tail->bounds().bottom(), stageMargin - bubble.y);
    for (const char* id : {"speechBubble", "speechBubbleTail", "questStateText", "conditionPanel", "completeButton",
             "instantCompleteButton"})
        getLayoutItem(id)->setY(getLayoutItem(id)->y() + down);
}

void RaccoonJobQuestInfoScreen::claim(const CardTask& task, const WeakCallback<>& onClaiming)
{
    if (!task.isMet())
        return;
    onClaiming();
    presentAward(task, {.title = "GIFT_SOURCE_RACCOON_QUEST"});
}

void RaccoonJobQuestInfoScreen::onContinue()
{
    dismiss();
    claim(_task, _request.onClaiming);
}

void RaccoonJobQuestInfoScreen::onInstantComplete()
{
    dismiss();
    offerMissing(_task, unowned([task = _task, onClaiming = _request.onClaiming] { claim(task, onClaiming); }));
}

void RaccoonJobQuestInfoScreen::onOutComplete(Then then)
{
    if (!isOpen()) {
        _request.onClosed();
        if (const Ref<GrowOpScreen> room = GrowOpScreen::current())
            room->refreshPanels();
        globalEvents()->dispatch(Events::GROW_OP_NOTIFICATION);
    }
    JobCard::onOutComplete(then);
}

} // namespace zezuvuro
