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

std::vector<LandSegmentData::Price> LandSegmentData::prices() const
{
    std::vector<Price> sums;
    for (const Price& price :
        {Price{unlockCurrency1, unlockCost1}, {unlockCurrency2, unlockCost2}, {unlockCurrency3, unlockCost3}}) {
        if (const auto same = std::ranges::find(sums, price.currency, &Price::currency); same != sums.end())
            same->cost += price.cost;
        else if (price.cost > 0 && !typeOfItem(price.currency).empty())
            sums.push_back(price);
    }
    return sums;
}

} // namespace zezuvuro
