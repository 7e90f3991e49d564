/*
 * Gathers what the two quest managers know into one view and puts it on the quest button. Quest,
 * tutorial and level events lead to updateState(), which builds a fresh view, and show() applies
 * it to the figure, the mark and the pill. Between events the regular update keeps the pill's time
 * going from the countdown that show() has stored. init() must have fetched the children before
 * show() can run.
 */
#include "zezuvuro/ui/hud/element/QuestButtonPuppet.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/quests/LimitedTimeQuestManager.h"
#include "zezuvuro/core/quests/QuestManager.h"
#include "zezuvuro/core/tutorial/TutorialManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/secondsLeft.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"
#include "zezuvuro/ui/hud/element/TimerPill.h"
#include "zezuvuro/ui/widget/PuppetView.h"

namespace zezuvuro {

// Either manager can supply a quest to claim or an active one. Upcoming means a chain with a start
// ahead, or quests that a later level brings.
QuestGiverView QuestGiverView::current()
{
    const Ref<QuestManager> quests = QuestManager::instance();
    const Ref<LimitedTimeQuestManager> chains = LimitedTimeQuestManager::instance();
    return {.hasQuestToClaim = quests->hasQuestsPendingCompletion() || chains->hasQuestPendingCompletion(),
        .hasUnviewedQuests = quests->hasUnviewedQuests,
        .hasActiveQuests = quests->hasActiveQuests() || chains->hasCurrentlyRunningQuestChain(),
        .hasUpcomingQuests = chains->getNextQuestChainStart() > 0
            || quests->getNextQuestAvalibleLevel(CoreEngine::playerInfo()->level()) > 0,
        .chainEnd = chains->countdownOfNextChainToEnd()};
}

void QuestButtonPuppet::init()
{
    SpriteBase::init();
    _puppet = requireLayoutItem<PuppetView>("puppet");
    _completeMark = requireLayoutItem<SpriteBase>("questCompleteSpeechBubble");
    _pill = requireLayoutItem<TimerPill>("timerPill");
    _alarmSeconds = TweakableData::getLimitedTimeQuestAlarmTime();

    using Chains = LimitedTimeQuestManager;
    for (const auto type : {Chains::QUEST_CHAIN_STARTED, Chains::QUEST_CHAIN_COMPLETE, Chains::QUEST_CHAIN_EXPIRED})
        Chains::instance()->listen(type, method<&QuestButtonPuppet::updateState>(this));
    for (const auto type : {Events::QUEST_STEP_COMPLETE, Events::QUEST_COMPLETE, Events::QUEST_UPDATED,
             Events::QUEST_LIST_VIEWED, Events::TUTORIAL_COMPLETE, Events::GAME_READY})
        globalEvents()->listen(type, method<&QuestButtonPuppet::updateState>(this));
    globalEvents()->listen(Events::PLAYER_INFO_UPDATED, method<&QuestButtonPuppet::onPlayerInfoUpdated>(this));
    updateState();
}

void QuestButtonPuppet::onPlayerInfoUpdated(Event& event)
{
    // The level decides whether quests are still to come, so a change of it needs a new view.
    if (event.data().as<PlayerInfoUpdateEventData>()->levelChanged)
        updateState();
}

void QuestButtonPuppet::show(const QuestGiverView& view)
{
    const bool hasQuests =
        view.hasQuestToClaim || view.hasUnviewedQuests || view.hasActiveQuests || view.hasUpcomingQuests;
    setVisible(hasQuests && !TutorialManager::instance()->hasActiveTutorials());
    // A hidden button needs no countdown. When it comes back, show() sets the time itself, without
    // waiting for an update.
    setDoUpdate(visible());
    // A quest to claim outranks new ones: with both, the mark shows and the figure stays inactive.
    _puppet->show(view.hasUnviewedQuests && !view.hasQuestToClaim ? "ZodavActive" : "ZodavInactive");
    _completeMark->setVisible(view.hasQuestToClaim);

    _chainEnd = view.chainEnd;
    _pill->setVisible(_chainEnd != nullptr);
    _blink.stop();
    // A blink that is stopped midway would leave the text half faded.
    _pill->timerText()->setAlpha(1);
    updateTimer();
}

void QuestButtonPuppet::onUpdateAfterChildren(double millis)
{
    updateTimer();
    SpriteBase::onUpdateAfterChildren(millis);
}

void QuestButtonPuppet::updateTimer()
{
    if (!_chainEnd)
        return;
    const int seconds = secondsLeft(_chainEnd);
    _pill->setSeconds(seconds);
    // One round takes 0.5 + 0.25 + 0.25 = 1 second. The first update after its end starts another.
    if (seconds <= _alarmSeconds && !_blink.isPlaying())
        _blink.play(
            _pill->timerText(), {Motion::wait(0.5), {0.25, "linear", {.alpha = 0.5}}, {0.25, "linear", {.alpha = 1}}});
}

} // namespace zezuvuro
