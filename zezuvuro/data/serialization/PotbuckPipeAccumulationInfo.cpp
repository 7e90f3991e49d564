#include "zezuvuro/data/serialization/PotbuckPipeAccumulationInfo.h"

#include <algorithm>

namespace zezuvuro {

void PotbuckPipeAccumulationInfo::addAccumulation(
    std::string_view type, std::string_view sourceId, int amount, double actionTime)
{
    const bool isPending = std::ranges::any_of(_pending, [&](const Accumulation& other) {
        return other.sourceId == sourceId && other.amount == amount && other.actionTime == actionTime;
    });
    if (!isPending)
        _pending.push_back({std::string(type), std::string(sourceId), amount, actionTime});
}

void PotbuckPipeAccumulationInfo::setAccumulationsToProcessed()
{
    _processed.insert(_processed.end(), _pending.begin(), _pending.end());
}

void PotbuckPipeAccumulationInfo::restoreProcessedAccumulations()
{
    _pending.insert(_pending.end(), _processed.begin(), _processed.end());
}

int PotbuckPipeAccumulationInfo::getPendingAccumulationCount() const
{
    return static_cast<int>(
        std::ranges::count_if(_pending, [](const Accumulation& pending) { return pending.type != "purchase"; }));
}

std::vector<std::string> PotbuckPipeAccumulationInfo::getAccumulationList() const
{
    std::vector<std::string> types;
    for (const Accumulation& pending : _pending)
        types.push_back(pending.type);
    return types;
}

} // namespace zezuvuro
