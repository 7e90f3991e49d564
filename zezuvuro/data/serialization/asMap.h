#pragma once

#include "base/Text.h"
#include "base/Value.h"

namespace zezuvuro {

/// Reads a map of a reply or a saved record. A map that is empty or has small numbers for keys may arrive as a list,
/// whose indices are the keys. Anything else reads as empty, so the result is always a record.
inline base::Value asMap(const base::Value& value)
{
    if (value.isRecord())
        return value;
    base::Value map = base::Value::record();
    for (std::size_t i = 0; i < value.size(); ++i)
        if (!value[i].isNothing())
            map.set(base::concat({i}), value[i]);
    return map;
}

} // namespace zezuvuro
