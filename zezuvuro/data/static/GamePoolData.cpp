#include "zezuvuro/data/static/GamePoolData.h"

namespace zezuvuro {

namespace {

Value entriesOf(const Value& pool)
{
    if (!pool["entries"].isList())
        throw Error("entries: A list is needed here.");
    Value entries = pool["entries"].copy();
    for (const Value& entry : entries.items())
        for (const Value& condition : entry["conditions"].items())
            if (Value arguments = condition["args"]; arguments.size() > 0 && arguments[0].isRecord())
                arguments[0].set("id", entry["id"]);
    return entries;
}

} // namespace

GamePoolData::GamePoolData(std::string key, const Value& data)
    : PoolData(std::move(key), data, entriesOf(data)), DataReader(data)
{
}

} // namespace zezuvuro
