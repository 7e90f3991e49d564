#include "zezuvuro/data/static/JobData.h"

#include "zezuvuro/data/static/PlayerView.h"

#include <algorithm>

namespace zezuvuro {

std::vector<Ref<JobData>> JobData::getJobDataForType(int type)
{
    return allDefinitions<JobData>([&](const JobData& job) { return job.jobType == type; });
}

bool JobData::hasMysterySeedJobDataAvailable()
{
    int level = CurrentPlayer::level();
    return std::ranges::any_of(getJobDataForType(mysterySeedType),
        [&](const Ref<JobData>& job) { return job->minLevel <= level && level <= job->maxLevel; });
}

JobItemSettingsData::JobItemSettingsData(std::string key, const Value& data) : Definition(std::move(key), data)
{
    for (auto [type, range] : data.entries())
        _quantities.emplace_back(type.text(), read(type, [](const Value& minAndMax) {
            DataReader reader(minAndMax);
            return Quantity{reader.intOrThrow("min"), reader.intOrThrow("max")};
        }));
}

JobItemSettingsData::Quantity JobItemSettingsData::quantity(int type) const
{
    auto own = std::ranges::find(_quantities, numberToText(type), [](const auto& entry) { return entry.first; });
    return own == _quantities.end() ? Quantity() : own->second;
}

JobItemSettingsData::Quantity JobItemSettingsData::getQuantityDataForJobItem(std::string_view itemId, int type)
{
    Ref<JobItemSettingsData> settings = findDefinition<JobItemSettingsData>(itemId);
    if (!settings)
        return {};
    Quantity own = settings->quantity(type);
    if (own.min > 0)
        return own;
    auto other = std::ranges::find_if(settings->_quantities, [](const auto& entry) { return entry.second.min > 0; });
    return other == settings->_quantities.end() ? own : other->second;
}

bool JobItemSettingsData::itemAvailable(std::string_view itemId, int type)
{
    Ref<JobItemSettingsData> settings = findDefinition<JobItemSettingsData>(itemId);
    if (!settings)
        return false;
    Quantity own = settings->quantity(type);
    return own.min > 0 && own.max > 0;
}

} // namespace zezuvuro
