#include "zezuvuro/data/static/LandSegmentData.h"

#include "zezuvuro/data/static/AwardData.h"

namespace zezuvuro {

LandSegmentData::Area::Area(const Value& fourNumbers)
{
    if (fourNumbers.size() != 4)
        throw Error("Four numbers are needed here: row, column, rows, columns.");
    row = readInt(fourNumbers[0]);
    column = readInt(fourNumbers[1]);
    rows = readInt(fourNumbers[2]);
    columns = readInt(fourNumbers[3]);
}

std::optional<LandSegmentData::Cell> LandSegmentData::readCell(const std::string& rowAndColumn)
{
    std::size_t comma = rowAndColumn.find(',');
    if (comma == std::string::npos || rowAndColumn.find(',', comma + 1) != std::string::npos)
        return {};
    return Cell{toInt(rowAndColumn.substr(0, comma)), toInt(rowAndColumn.substr(comma + 1))};
}

std::vector<InputResourceData> LandSegmentData::prices() const
{
    std::vector<InputResourceData> sums;
    for (const auto& [item, cost] : {std::pair(unlockCurrency1, unlockCost1), std::pair(unlockCurrency2, unlockCost2),
             std::pair(unlockCurrency3, unlockCost3)}) {
        if (const auto same = std::ranges::find(sums, item, &InputResourceData::item); same != sums.end())
            same->quantity += cost;
        else if (cost > 0 && !typeOfItem(item).empty())
            sums.emplace_back(item, cost);
    }
    return sums;
}

} // namespace zezuvuro
