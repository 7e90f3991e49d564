#pragma once

#include "corvex/data/StaticData.h"

#include <type_traits>
#include <vector>

namespace std {
class type_info;
}

namespace corvex {

/// A class of records, where it is named at run time: staticDataClass<VehicleData>.
struct StaticDataClass {
    const std::type_info& type;
    /// Empty for classes that are not made from a key and a value.
    Ref<StaticData> (*create)(const std::string& key, const Value& data);

    /// "[class VehicleData]"
    std::string toString() const;
    bool operator==(const StaticDataClass& other) const { return this == &other; }
};

template <class T> constexpr auto staticDataMaker()
{
    Ref<StaticData> (*create)(const std::string&, const Value&) = nullptr;
    if constexpr (std::is_constructible_v<T, std::string, const Value&>)
        create = [](const std::string& key, const Value& data) -> Ref<StaticData> { return make<T>(key, data); };
    return create;
}

template <class T> inline constexpr StaticDataClass staticDataClass{typeid(T), staticDataMaker<T>()};

/// Which section of a data file becomes records of which class. Without a name, all of the file's top level does.
struct StaticDataAttributes {
    std::string key;
    const StaticDataClass& type;
};

/// Turns the text of a data file into a value; the name is for its messages.
using StaticDataParser = Value (*)(std::string_view text, std::string_view assetName);

/// A data file that an asset bundle names, and what becomes of it:
///
///     StaticDataLocation{"data/vehicles.json", &StaticDataJSONParser::parse, {{"vehicles",
///     staticDataClass<VehicleData>}}}
struct StaticDataLocation {
    std::string location;
    StaticDataParser parser; ///< Without one the file holds one AMF 3 object.
    std::vector<StaticDataAttributes> staticDataAttributes;
};

} // namespace corvex
