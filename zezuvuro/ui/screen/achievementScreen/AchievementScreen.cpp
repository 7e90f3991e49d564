#include "zezuvuro/ui/screen/achievementScreen/AchievementScreen.h"

#include "corvex/Corvex.h"
#include "corvex/ui/widget/ScrollingGridContainer.h"
#include "corvex/ui/widget/TextField.h"
#include "corvex/utils/LogFailure.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/quests/AchievementManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/screen/achievementScreen/AchievementListItem.h"
#include "zezuvuro/ui/screen/redOrovScreen/playerDisplay.h"

#include <algorithm>

namespace zezuvuro {

namespace {

struct LatestOpening : Object {
    static constexpr Life life = Life::untilAnyRestart;
    ScreenHandle handle;
};

std::pair<bool, std::int64_t> sortKey(const Ref<AchievementInfo>& achievement)
{
    const AchievementData& definition = *achievement->achievementData();
    return {!achievement->hasPendingReward(),
        definition.typePriority * std::int64_t{1'000'000} + definition.priority * std::int64_t{1000}
            + achievement->currentCondition()->unlockLevel()};
}

} // namespace

void AchievementScreen::open()
{
    const Ref<LatestOpening> latest = Runtime::current().service<LatestOpening>();
    if (!latest->handle.isOpen())
        latest->handle = openScreen<AchievementScreen>("achievementScreen", SCREEN_LAYER_SCREENS);
}

void AchievementScreen::init()
{
    FullScreen::init();
    showOwnPlayer(*requireLayoutItem<SpriteBase>("player"), true);
    refreshAchievements();
    showProgress();
    globalEvents()->listen(Events::ACHIEVEMENT_ALL_REWARDS_CLAIMED, method<&AchievementScreen::showProgress>(this));
}

void AchievementScreen::refreshAchievements()
{
    const auto scroller = requireLayoutItem<ScrollingGridContainer>("scroller");
    const auto addRow = [&](auto setUp) {
        const auto row = buildLayout<AchievementListItem>("achievementListItem");
        if (logFailure(this, [&] { setUp(*row); }))
            scroller->addChild(row);
        else
            row->dispose();
    };
    std::vector<Ref<AchievementInfo>> active = AchievementManager::instance()->activeAchievements();
    std::ranges::stable_sort(active, {}, sortKey);
    for (const Ref<AchievementInfo>& achievement : active)
        addRow([&](AchievementListItem& row) { row.setupActiveItem(achievement); });
    for (const Ref<AchievementData>& definition : AchievementManager::instance()->completedAchievements())
        addRow([&](AchievementListItem& row) { row.setupCompleteItem(*definition); });
    scroller->invalidate();
    scroller->scrollTo(ScrollingContainer::unchanged, scroller->paddingTop(), false);
}

void AchievementScreen::showProgress()
{
    const Ref<AchievementManager> achievements = AchievementManager::instance();
    const std::size_t complete = achievements->completedAchievements().size();
    requireLayoutItem<TextField>("subTitle")
        ->setTextId("ACHIEVEMENT_PROGRESS_TEXT",
            Value::record({{"complete", complete}, {"total", complete + achievements->activeAchievements().size()}}));
}

} // namespace zezuvuro
