#pragma once

#include "zezuvuro/ui/widget/Motion.h"

namespace zezuvuro {

class Countdown;
class PuppetView;
class TimerPill;

/// What the quest giver has to say.
struct QuestGiverView {
    bool hasQuestToClaim = false;
    bool hasUnviewedQuests = false;
    bool hasActiveQuests = false;
    bool hasUpcomingQuests = false;
    Ref<Countdown> chainEnd = nullptr; ///< Of the limited-time chain that ends next; null if none runs.

    /// As the two quest managers have it.
    static QuestGiverView current();
};

/// The face of the quest button: Zodav, who waves when he has new quests, with a mark for a quest to claim and the time
/// of a limited-time chain, which blinks near its end. He is away during tutorials and when no quest is to come.
///
/// Children: the PuppetView "puppet", "questCompleteSpeechBubble", "timerPill".
class QuestButtonPuppet : public SpriteBase {
public:
    void init() override;
    void onUpdateAfterChildren(double millis) override;

    void updateState() { show(QuestGiverView::current()); }
    void show(const QuestGiverView& view);

private:
    void onPlayerInfoUpdated(Event& event);
    void updateTimer();

    int _alarmSeconds = 0;
    Ref<PuppetView> _puppet;
    Ref<SpriteBase> _completeMark;
    Ref<TimerPill> _pill;
    Ref<Countdown> _chainEnd;
    Motion _blink;
};

} // namespace zezuvuro
