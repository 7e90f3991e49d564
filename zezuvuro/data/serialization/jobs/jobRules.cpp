#include "zezuvuro/data/serialization/jobs/jobRules.h"

#include "corvex/Corvex.h"
#include "corvex/utils/Debugger.h"
#include "corvex/utils/Rndm.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/jobs/JobBoardEffectorManager.h"
#include "zezuvuro/data/serialization/jobs/JobList.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/CharacterData.h"
#include "zezuvuro/data/static/JobData.h"
#include "zezuvuro/data/static/TweakableData.h"

#include <algorithm>
#include <cmath>

namespace zezuvuro {

namespace {

using Items = std::vector<Ref<ItemData>>;

constexpr double MATH_RANDOM_MAX = 0.999999999999;

/// The first record that covers the player's level, or else the nearest. Null if the type has none.
Ref<JobData> findTuning(int type)
{
    const std::vector<Ref<JobData>> records = JobData::getJobDataForType(type);
    const int level = CoreEngine::playerInfo()->level();
    const auto nearest = std::ranges::min_element(records, {}, [level](const Ref<JobData>& record) {
        return std::max({record->minLevel - level, level - record->maxLevel, 0});
    });
    return nearest == records.end() ? nullptr : *nearest;
}

Ref<JobData> tuningOf(int type)
{
    if (const Ref<JobData> tuning = findTuning(type))
        return tuning;
    throw Error("The definitions have no Job of the type ", type, ".");
}

// Items

/// Takes up to `count` different candidates, each with a chance in proportion to its weight.
Items drawItems(Items candidates, int count)
{
    const auto weightOf = [effectors = JobBoardEffectorManager::instance()](
                              const Ref<ItemData>& item) { return effectors->getWeightForItem(item->key()); };
    int total = 0;
    for (const Ref<ItemData>& item : candidates)
        total += weightOf(item);
    Items drawn;
    while (total > 0 && std::cmp_less(drawn.size(), count)) {
        int roll = Rndm::instance()->integer(total);
        auto taken = candidates.begin();
        while ((roll -= weightOf(*taken)) >= 0)
            ++taken;
        total -= weightOf(*taken);
        drawn.push_back(*taken);
        candidates.erase(taken);
    }
    return drawn;
}

/// From the tuning's minimum up to `maxItems` in all. The guaranteed item, which may be null, comes first.
Items drawItemsAround(const Ref<ItemData>& guaranteed, const JobData& tuning, int maxItems)
{
    Items candidates = ItemData::getJobItemsAvailableToPlayer(tuning.jobType);
    std::erase(candidates, guaranteed);
    const int given = guaranteed ? 1 : 0;
    const int count = Rndm::instance()->integer(tuning.minJobItems - given, maxItems + 1 - given);
    Items items = drawItems(std::move(candidates), count);
    if (guaranteed)
        items.insert(items.begin(), guaranteed);
    return items;
}

/// Not rounded: the draw takes it as it is.
double maxQuantity(std::string_view itemId, const JobData& tuning)
{
    return JobItemSettingsData::getQuantityDataForJobItem(itemId, tuning.jobType).max
        + CoreEngine::playerInfo()->level() * tuning.quantityMod;
}

std::vector<JobInfo::Requirement> drawQuantities(const Items& items, const JobData& tuning)
{
    std::vector<JobInfo::Requirement> requirements;
    for (const Ref<ItemData>& item : items) {
        const int min = JobItemSettingsData::getQuantityDataForJobItem(item->key(), tuning.jobType).min;
        const int quantity = Rndm::instance()->integer(min, maxQuantity(item->key(), tuning) + 1);
        requirements.push_back({item->key(), std::max(quantity, 1)}); // A hot job's item may have no range.
    }
    if (requirements.size() == 1)
        requirements.front().quantity += tuning.singleItemModifier;
    return requirements;
}

Ref<ItemData> largestStashItem()
{
    const ItemCounts& stash = CoreEngine::playerInfo()->stash();
    const std::vector<std::string> ids = stash.ids();
    const auto largest = std::ranges::max_element(ids, {}, [&](const std::string& id) { return stash.count(id); });
    return largest != ids.end() && stash.count(*largest) > 0 ? ItemData::getItemData(*largest) : nullptr;
}

Ref<ItemData> drawEventItem()
{
    const std::vector<std::string> wanted = JobBoardEffectorManager::instance()->getEventSlotItems();
    Items eligible;
    for (const int type : {JobData::regularType, JobData::mysterySeedType})
        for (const Ref<ItemData>& item : ItemData::getJobItemsAvailableToPlayer(type))
            if (std::ranges::count(wanted, item->key()) > 0 && std::ranges::count(eligible, item) == 0)
                eligible.push_back(item);
    const Items drawn = drawItems(std::move(eligible), 1);
    return drawn.empty() ? nullptr : drawn.front();
}

// Customer and rewards

/// Somebody who is not on the board yet; if possible the one who likes the first item.
std::string drawCustomer(const std::vector<JobInfo::Requirement>& requirements)
{
    std::vector<std::string> free = CharacterData::getRegularCharacterKeys();
    for (const Ref<JobInfo>& job : CoreEngine::playerInfo()->jobList()->list())
        if (!job->isTrashed())
            std::erase(free, job->character);
    for (const JobInfo::Requirement& requirement : requirements)
        if (const std::string& fan = ItemData::getItemData(requirement.item)->character;
            std::ranges::count(free, fan) > 0)
            return fan;
    if (free.empty())
        return "zodav";
    return free[static_cast<std::size_t>(Rndm::instance()->integer(static_cast<double>(free.size())))];
}

/// Drawn in half steps, and then cut to a whole number.
int drawFactor(double min, double max)
{
    return Rndm::instance()->integer(2 * min, 2 * max + 1) / 2;
}

double largestFactor(double min, double max)
{
    max = std::max(min, max); // The draw takes them in either order.
    return (std::floor(MATH_RANDOM_MAX * (2 * max - 2 * min + 1)) + 2 * min) / 2;
}

JobRewards valueOf(const std::vector<JobInfo::Requirement>& requirements)
{
    JobRewards value;
    for (const auto& [id, quantity] : requirements)
        if (const Ref<ItemData> item = ItemData::getItemData(id)) {
            value.coins += item->coinSaleValue * quantity;
            value.experience += item->xp * quantity;
        }
    return value;
}

// The kinds of jobs

struct Recipe {
    Ref<JobData> tuning;
    int maxItems = 0;
    Ref<ItemData> guaranteedItem = {};
    std::string customer = {}; ///< Drawn if it is empty.
};

Ref<JobInfo> drawJob(const Recipe& recipe)
{
    const JobData& tuning = *recipe.tuning;
    const auto job = make<JobInfo>();
    const Items items = drawItemsAround(recipe.guaranteedItem, tuning, recipe.maxItems);
    if (items.empty())
        throw Error("There is nothing to ask for.");
    job->requirements = drawQuantities(items, tuning);
    job->character = recipe.customer;
    if (job->character.empty()) {
        std::ranges::stable_sort(job->requirements, std::greater(), &JobInfo::Requirement::quantity);
        job->character = drawCustomer(job->requirements);
    }
    const JobRewards value = valueOf(job->requirements);
    job->setExpReward(value.experience * drawFactor(tuning.minXpReward, tuning.maxXpReward));
    job->setCoinsReward(value.coins * drawFactor(tuning.minGoldReward, tuning.maxGoldReward));

    if (recipe.guaranteedItem)
        job->guaranteedItemId = recipe.guaranteedItem->key();
    if (Corvex::platformProperties().isDevelopment())
        job->weightEffectingFeatures = JobBoardEffectorManager::instance()->getWeightEffectingFeatures();
    return job;
}

Ref<JobInfo> generateJobOfType(int type)
{
    const Ref<JobData> tuning = tuningOf(type);
    const Ref<JobInfo> job = drawJob({.tuning = tuning, .maxItems = tuning->maxJobItems});
    job->isMysterySeedJob = type == JobData::mysterySeedType;
    return job;
}

Ref<JobInfo> generateHotJob()
{
    const Ref<JobInfo> job = drawJob({.tuning = tuningOf(JobData::regularType),
        .maxItems = TweakableData::getHotJobsMaxItems(),
        .guaranteedItem = largestStashItem()});
    job->isHotJob = true;
    return job;
}

Ref<JobInfo> drawEventJob()
{
    return drawJob({.tuning = tuningOf(JobData::regularType),
        .maxItems = TweakableData::getEventSlotMaxItems(),
        .guaranteedItem = drawEventItem(),
        .customer = std::string(JobInfo::EVENT_CUSTOMER)});
}

Ref<JobInfo> drawBoardJob(const Ref<JobInfo>& jobToReplace)
{
    int missingHotJobs = TweakableData::getHotJobsAmount();
    int missingMysterySeedJobs = JobBoardEffectorManager::instance()->getNumberOfMysterySeedJobs();
    for (const Ref<JobInfo>& job : CoreEngine::playerInfo()->jobList()->list()) {
        if (job == jobToReplace || job->isTrashed())
            continue;
        if (job->isHotJob)
            --missingHotJobs;
        else if (job->isMysterySeedJob)
            --missingMysterySeedJobs;
    }
    if (missingHotJobs > 0 && TweakableData::getHotJobsActive() && CoreEngine::playerInfo()->getNumItemsInStash() > 0)
        return generateHotJob();
    const bool isMysterySeedJob = missingMysterySeedJobs > 0 && JobData::hasMysterySeedJobDataAvailable()
        && !ItemData::getJobItemsAvailableToPlayer(JobData::mysterySeedType).empty(); // Or it would ask for nothing.
    return generateJobOfType(isMysterySeedJob ? JobData::mysterySeedType : JobData::regularType);
}

/// What a fault in the definitions keeps from being drawn is drawn later, as after a trashed job.
template <class Draw> Ref<JobInfo> nowOrLater(Draw&& draw)
{
    constexpr int minRetrySeconds = 60;
    try {
        return draw();
    } catch (const Error& error) {
        Debugger::logWarning("jobRules", "The next job comes later: ", error.message());
        const auto later = make<JobInfo>();
        later->disposeFor(std::max(later->trashSeconds(), minRetrySeconds));
        return later;
    }
}

} // namespace

Ref<JobInfo> generateEventJob()
{
    return nowOrLater(drawEventJob);
}

Ref<JobInfo> generateNewJob(const Ref<JobInfo>& jobToReplace)
{
    const bool isEventJob = jobToReplace && jobToReplace->isEventJob();
    return isEventJob ? generateEventJob() : nowOrLater([&] { return drawBoardJob(jobToReplace); });
}

bool areGoodsKnown(const JobInfo& job)
{
    return std::ranges::all_of(
        job.requirements, [](const JobInfo::Requirement& wanted) { return ItemData::hasProductData(wanted.item); });
}

std::optional<JobRewards> largestRewards(const JobInfo& job)
{
    const int type = job.isMysterySeedJob ? JobData::mysterySeedType : JobData::regularType;
    const Ref<JobData> present = findTuning(type);
    const bool haveRanges = std::ranges::all_of(job.requirements,
        [](const JobInfo::Requirement& wanted) { return findDefinition<JobItemSettingsData>(wanted.item) != nullptr; });
    if (!present || !areGoodsKnown(job) || !haveRanges)
        return {};
    JobRewards largest;
    for (const Ref<JobData>& tuning : JobData::getJobDataForType(type)) {
        if (tuning != present && tuning->minLevel > CoreEngine::playerInfo()->level())
            continue;
        std::vector<JobInfo::Requirement> most = job.requirements;
        for (JobInfo::Requirement& requirement : most)
            requirement.quantity = std::max({toInt32(std::ceil(maxQuantity(requirement.item, *tuning))),
                                       JobItemSettingsData::getQuantityDataForJobItem(requirement.item, type).min, 1})
                + (most.size() == 1 ? tuning->singleItemModifier : 0);
        const JobRewards value = valueOf(most);
        const double coins = value.coins * largestFactor(tuning->minGoldReward, tuning->maxGoldReward);
        const double experience = value.experience * largestFactor(tuning->minXpReward, tuning->maxXpReward);
        largest.coins = std::max(largest.coins, toInt32(std::ceil(coins)));
        largest.experience = std::max(largest.experience, toInt32(std::ceil(experience)));
    }
    return largest;
}

} // namespace zezuvuro
