#pragma once

#include "base/Convert.h"

namespace zezuvuro {

using namespace base;

// Readers for migrations. If something is missing or of another kind, they return an absent value, which has no entries
// and no items. So loops over it do nothing.

inline Value recordAt(const Value& record, std::string_view key)
{
    Value found = record.isRecord() ? record[key] : Value();
    return found.isRecord() ? found : Value();
}

inline Value listAt(const Value& record, std::string_view key)
{
    Value found = record.isRecord() ? record[key] : Value();
    return found.isList() ? found : Value();
}

inline bool isTextAt(const Value& record, std::string_view key, std::string_view text)
{
    return record.isRecord() && record[key].isText() && record[key].text() == text;
}

inline bool isAnythingAt(const Value& record, std::string_view key)
{
    return record.isRecord() && !record[key].isNothing();
}

inline void copyIfThere(const Value& from, std::string_view key, Value into)
{
    if (const Value value = from[key]; !value.isAbsent())
        into.set(key, value);
}

} // namespace zezuvuro
