#include "zezuvuro/data/serialization/PotbuckPipeAccumulationInfo.h"

#include <algorithm>

namespace zezuvuro {

namespace {

constexpr std::string_view purchase = "purchase";

} // namespace

void PotbuckPipeAccumulationInfo::addAccumulation(
    std::string_view type, std::string_view sourceId, int amount, double actionTime)
{
    const bool isPending = std::ranges::any_of(_pending, [&](const Accumulation& other) {
        return other.sourceId == sourceId && other.amount == amount && other.actionTime == actionTime;
    });
    if (!isPending)
        _pending.push_back({++_lastNumber, std::string(type), std::string(sourceId), amount, actionTime});
}

bool PotbuckPipeAccumulationInfo::isPurchasePending() const
{
    return std::ranges::count(_pending, purchase, &Accumulation::type) > 0;
}

int PotbuckPipeAccumulationInfo::getPendingAccumulationCount() const
{
    const auto paidOut = std::find_if(
        _pending.rbegin(), _pending.rend(), [](const Accumulation& pending) { return pending.type == purchase; });
    return static_cast<int>(paidOut - _pending.rbegin());
}

std::vector<std::string> PotbuckPipeAccumulationInfo::getAccumulationList(int upTo) const
{
    std::vector<std::string> types;
    for (const Accumulation& pending : _pending)
        if (pending.number <= upTo)
            types.push_back(pending.type);
    return types;
}

void PotbuckPipeAccumulationInfo::confirm(int upTo)
{
    std::erase_if(_pending, [upTo](const Accumulation& pending) { return pending.number <= upTo; });
}

} // namespace zezuvuro
