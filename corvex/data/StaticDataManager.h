#pragma once

#include "base/OrderedMap.h"
#include "corvex/core/Runtime.h"
#include "corvex/data/StaticDataLocation.h"

#include <unordered_map>

namespace corvex {

/// What exists in the game: all read-only records, filed by their class and key.
///
///     StaticDataManager::instance()->getStaticData<VehicleData>("van")
///
/// Records are shared: a removed or replaced record lives on while somebody holds it.
class StaticDataManager : public Object {
public:
    static constexpr Life life = Life::untilFullRestart;
    static Ref<StaticDataManager> instance() { return Runtime::current().service<StaticDataManager>(); }

    /// Throws when there is no such record. Who can do without it asks hasStaticData() first.
    template <class T> Ref<T> getStaticData(std::string_view key)
    {
        return static_cast<T*>(getStaticData(staticDataClass<T>, key).get());
    }
    Ref<StaticData> getStaticData(const StaticDataClass& type, std::string_view key);

    template <class T> bool hasStaticData(std::string_view key) const { return hasStaticData(staticDataClass<T>, key); }
    bool hasStaticData(const StaticDataClass& type, std::string_view key) const;

    /// All records of the class, in the order in which they were filed.
    template <class T> std::vector<Ref<T>> getAll() const
    {
        std::vector<Ref<T>> all;
        if (const Records* records = find(staticDataClass<T>)) {
            all.reserve(records->size());
            for (const auto& entry : records->entries())
                all.push_back(static_cast<T*>(entry.value.get()));
        }
        return all;
    }
    std::vector<Ref<StaticData>> getAll(const StaticDataClass& type) const;

    /// Makes records of the sections of one data file, and gives their keys. An encrypted file is read with the key in
    /// CorvexProperties.
    std::vector<std::string> addStaticData(std::string_view bytes, StaticDataParser parser,
        const std::vector<StaticDataAttributes>& attributes, std::string_view assetName);
    /// The same for data that is parsed already. Records share it.
    std::vector<std::string> addStaticData(const Value& data, const std::vector<StaticDataAttributes>& attributes);

    /// Files a finished record. One of the same class and key is replaced and keeps its place in the order.
    template <class T> void addParsedStaticData(const Ref<T>& record)
    {
        addParsedStaticData(staticDataClass<T>, record);
    }
    void addParsedStaticData(const StaticDataClass& type, Ref<StaticData> record);

    /// Removes the record that is filed under the key of this one.
    template <class T> void removeStaticData(const Ref<T>& record) { removeStaticData(staticDataClass<T>, *record); }
    void removeStaticData(const StaticDataClass& type, const StaticData& record);

protected:
    void onDispose() override;

private:
    using Records = OrderedMap<Ref<StaticData>>;

    const Records* find(const StaticDataClass& type) const;

    std::unordered_map<const StaticDataClass*, Records> _records;
};

} // namespace corvex
