#include "zezuvuro/data/static/SlackerCapacityData.h"

namespace zezuvuro {

namespace {

Ref<SlackerCapacityData> nextCapacity(int population)
{
    for (const Ref<SlackerCapacityData>& row : allDefinitions<SlackerCapacityData>())
        if (row->minPopulationNum > population)
            return row;
    return nullptr;
}

} // namespace

int SlackerCapacityData::getSlackerCapacityForPopulation(int population)
{
    auto rows = allDefinitions<SlackerCapacityData>();
    for (const Ref<SlackerCapacityData>& row : rows)
        if (row->minPopulationNum <= population && population <= row->maxPopulationNum)
            return row->capacity;
    return rows.empty() ? 0 : rows.back()->capacity;
}

int SlackerCapacityData::getPreviousCapacity(int population)
{
    int previous = 0;
    for (const Ref<SlackerCapacityData>& row : allDefinitions<SlackerCapacityData>())
        if (row->maxPopulationNum < population)
            previous = std::max(previous, row->capacity);
    return previous;
}

int SlackerCapacityData::getNumPopulationUntilNextSlacker(int population)
{
    Ref<SlackerCapacityData> next = nextCapacity(population);
    return next ? next->minPopulationNum - population : 0;
}

int SlackerCapacityData::getCostForNextCapacity(int population)
{
    Ref<SlackerCapacityData> next = nextCapacity(population);
    return next ? next->cost : 0;
}

} // namespace zezuvuro
