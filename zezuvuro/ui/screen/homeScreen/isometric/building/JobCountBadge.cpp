#include "zezuvuro/ui/screen/homeScreen/isometric/building/JobCountBadge.h"

#include "corvex/ui/widget/TextField.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/jobs/JobList.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"

#include <cmath>

namespace zezuvuro {

namespace {

constexpr int countedPlaces = 9;
constexpr double halfPulseSeconds = 0.8;

} // namespace

JobCountBadge::Count JobCountBadge::countJobs()
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    Count count;
    const auto add = [&](const JobInfo& job, Waiting ifDelivered) {
        const bool isDelivered = job.jobStatus() == JobInfo::JOB_STATUS_COLLECT;
        if (!job.isTrashed()
            && (isDelivered || job.jobStatus() == JobInfo::JOB_STATUS_COMPLETING || job.canComplete(*player)))
            ++count.jobs;
        if (isDelivered)
            count.waiting = ifDelivered;
    };
    int place = 0;
    for (const Ref<JobInfo>& job : player->jobList()->list())
        if (job->jobStatus() != JobInfo::JOB_STATUS_DONE && job->jobStatus() != JobInfo::JOB_STATUS_PENDING
            && ++place <= countedPlaces)
            add(*job, Waiting::job);
    if (const Ref<JobInfo>& job = player->jobList()->eventJob(); job && JobList::isEventSlotShown())
        add(*job, Waiting::eventJob);
    return count;
}

void JobCountBadge::init()
{
    ButtonBase::init();
    show({});
}

void JobCountBadge::show(const Count& count)
{
    setVisible(count.jobs > 0);
    requireLayoutItem<TextField>("jobCount")->setText(concat({count.jobs}));
    const auto showFor = [&](std::string_view id, Waiting waiting) {
        const auto item = requireLayoutItem<DisplayObject>(id);
        item->setVisible(count.waiting == waiting);
        return item;
    };
    showFor("panelBg", Waiting::nothing);
    showFor("panelGlow", Waiting::job);
    showFor("panelGlowKarma", Waiting::eventJob);
    _shownGlow = nullptr;
    for (const Ref<DisplayObject>& glow : {showFor("glow", Waiting::job), showFor("karmaGlow", Waiting::eventJob)})
        if (glow->visible())
            _shownGlow = glow;
}

void JobCountBadge::onUpdateBeforeChildren(double millis)
{
    ButtonBase::onUpdateBeforeChildren(millis);
    if (!_shownGlow)
        return;
    _glowSeconds = std::fmod(_glowSeconds + millis / 1000, 2 * halfPulseSeconds);
    _shownGlow->setScale(1.05 - 0.1 * std::abs(_glowSeconds / halfPulseSeconds - 1));
}

} // namespace zezuvuro
