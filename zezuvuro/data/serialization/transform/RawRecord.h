#pragma once

#include "base/Doubtful.h"

namespace zezuvuro {

using namespace base;

// More readers for migrations: those of base/Doubtful.h, for a member that has to be of one kind.

inline Value recordAt(const Value& record, std::string_view key)
{
    const Value found = member(record, key);
    return found.isRecord() ? found : Value();
}

inline Value listAt(const Value& record, std::string_view key)
{
    const Value found = member(record, key);
    return found.isList() ? found : Value();
}

inline bool isTextAt(const Value& record, std::string_view key, std::string_view text)
{
    return member(record, key) == text;
}

inline bool isAnythingAt(const Value& record, std::string_view key)
{
    return !member(record, key).isNothing();
}

inline void copyIfThere(const Value& from, std::string_view key, Value into)
{
    if (const Value value = from[key]; !value.isAbsent())
        into.set(key, value);
}

} // namespace zezuvuro
