#include "zezuvuro/data/static/WorkerData.h"

namespace zezuvuro {

std::string SlackerData::getSlackerTypeIcon(std::string_view type)
{
    if (type == "repeater")
        return "iconRepeaterCloud";
    if (type == "contraption")
        return "iconContraptionStarburst";
    return "";
}

DataReader WorkerData::art() const
{
    Value art = recordOrNothing("art");
    return DataReader(art.isAbsent() ? Value::record() : art);
}

} // namespace zezuvuro
