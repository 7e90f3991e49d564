#include "zezuvuro/ui/hud/HudNotices.h"

#include "corvex/utils/Localization.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/quests/QuestManager.h"
#include "zezuvuro/core/ZeZuvuroSounds.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/hud/element/SliderButton.h"

namespace zezuvuro {

namespace {

constexpr SoundClass questDone{"embedded/sounds/sfx_quest_done.mp3"};

} // namespace

void HudNotices::onConstruct()
{
    globalEvents()->listen(Events::QUEST_PROGRESS, method<&HudNotices::onQuestProgress>(this));
    globalEvents()->listen(Events::ACHIEVEMENT_TIER_COMPLETE, method<&HudNotices::onAchievementComplete>(this));
    globalEvents()->listen(Events::POTBUCK_PIPE_ACCUMULATION, method<&HudNotices::onPotbuckPipeAccumulate>(this));

    // Nobody is called to a list that they have just seen.
    const auto withdrawAfter = [this](std::string_view event, const char* buttonId) {
        globalEvents()->listen(event, {this, [this, buttonId] { _slider->withdraw(buttonId); }});
    };
    withdrawAfter(Events::QUEST_LIST_VIEWED, SliderButton::QUEST_BUTTON);
    withdrawAfter(Events::ACHIEVEMENT_REWARD_CLAIMED, SliderButton::ACHIEVEMENT_BUTTON);
}

void HudNotices::onQuestProgress(Event& event)
{
    const QuestManager::Progress progress = QuestManager::progressOf(event.data());
    if (progress == QuestManager::Progress::none)
        return;
    const bool isComplete = progress == QuestManager::Progress::stepNeedsFinishing;
    if (isComplete)
        playEffect(questDone);
    _slider->enqueueState({.priority = isComplete ? 3 : 1,
        .buttonId = SliderButton::QUEST_BUTTON,
        .sliderId = "questProgressSlider",
        .sliderSeconds = isComplete ? 2.5 : 1.25,
        .primaryTextBefore = Localization::translate(isComplete ? "QUEST_COMPLETE" : "QUEST_PROGRESS")});
}

void HudNotices::onAchievementComplete()
{
    playEffect(questDone);
    _slider->enqueueState({.priority = 2,
        .buttonId = SliderButton::ACHIEVEMENT_BUTTON,
        .sliderId = "achievementCompleteSlider",
        .sliderSeconds = 2.5,
        .primaryTextBefore = Localization::translate("ACHIEVEMENT_CLAIM_REWARD")});
}

void HudNotices::onPotbuckPipeAccumulate()
{
    _slider->enqueueState({.priority = 2,
        .buttonId = SliderButton::POTBUCK_PIPE_BUTTON,
        .sliderId = "potbuckPipeSlider",
        .sliderSeconds = 2.5,
        .primaryTextBefore = CoreEngine::playerInfo()->getPotbuckPipeBalanceText()});
}

} // namespace zezuvuro
