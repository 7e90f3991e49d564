#pragma once

#include "base/Convert.h"
#include "base/inside.h"

#include <string>
#include <string_view>
#include <vector>

namespace zezuvuro {

using namespace base;

/// Reads one record of the game's content into typed members. Each line of a class names a member's key, and says
/// whether a record may leave it out:
///
///     const std::string type = textOrThrow("type");
///     const int unlockLevel = intOr("unlockLevel", 0);
///
/// A null counts as left out. A value of another kind than needed throws and names its key: a typing error in the
/// content shows at once, and not as a price of 0.
class DataReader {
public:
    explicit DataReader(const Value& record);

    int intOr(std::string_view key, int otherwise) const;
    int intOrThrow(std::string_view key) const;
    double numberOr(std::string_view key, double otherwise) const;
    double numberOrThrow(std::string_view key) const;
    bool flagOr(std::string_view key, bool otherwise) const;
    /// Numbers are taken as well: ids are often written as such.
    std::string textOr(std::string_view key, std::string_view otherwise) const;
    std::string textOrThrow(std::string_view key) const;
    /// An absent value when there is none.
    Value recordOrNothing(std::string_view key) const;

    /// One T (a Ref to one, if it is an Object) for each item of a list; none when the list is left out.
    template <class T> auto listOf(std::string_view key) const
    {
        std::vector<std::conditional_t<std::is_base_of_v<Object, T>, Ref<T>, T>> all;
        Value list = valueOf(key, Value::Kind::list);
        for (std::size_t i = 0; i < list.size(); ++i)
            inside(concat({key, ": ", i}), [&] { all.push_back(readItem<T>(list[i])); });
        return all;
    }

    /// `read(value)` of what stands under the key, which may be absent. Its failures name the key.
    template <class Read> auto read(std::string_view key, Read&& read) const
    {
        return inside(key, [&] { return read(_record[key]); });
    }

private:
    template <class T> static auto readItem(const Value& item);
    /// An absent value when it is left out.
    Value valueOf(std::string_view key, Value::Kind kind) const;
    Value valueOrThrow(std::string_view key, Value::Kind kind) const;

    Value _record;
};

int readInt(const Value& item);
double readNumber(const Value& item);
std::string readText(const Value& item);

template <class T> auto DataReader::readItem(const Value& item)
{
    if constexpr (std::is_same_v<T, int>)
        return readInt(item);
    else if constexpr (std::is_same_v<T, double>)
        return readNumber(item);
    else if constexpr (std::is_same_v<T, std::string>)
        return readText(item);
    else if constexpr (std::is_same_v<T, Value>)
        return item;
    else if constexpr (std::is_base_of_v<Object, T>)
        return make<T>(item);
    else
        return T(item);
}

} // namespace zezuvuro
