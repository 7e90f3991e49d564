#pragma once

#include "corvex/data/StaticDataManager.h"

namespace corvex {

/// Files that are records of static data in a form of their own, like puppets. The module that has the class registers
/// it:
///
///     AssetKinds::instance()->add<PuppetData>("pup");
///
/// From then on such files are assets like all others: a PuppetData is made of the file's bytes and the asset's name.
/// While it is loaded it is also found in the StaticDataManager. A class that has something to end with its file has a
/// function onUnloaded().
class AssetKinds : public Object {
public:
    static constexpr Life life = Life::process;
    static Ref<AssetKinds> instance() { return Runtime::current().service<AssetKinds>(); }

    template <std::derived_from<StaticData> T> void add(const std::string& extension)
    {
        _kinds[extension] = {[](std::string_view bytes, const std::string& name) -> Ref<Object> {
                                 auto record = make<T>(bytes, name);
                                 StaticDataManager::instance()->addParsedStaticData(record);
                                 return record;
                             },
            [](const Ref<Object>& asset) {
                if (Ref<T> record = as<T>(asset)) {
                    StaticDataManager::instance()->removeStaticData(record);
                    if constexpr (requires { record->onUnloaded(); })
                        record->onUnloaded();
                }
            }};
    }

    bool canRead(const std::string& extension) const { return _kinds.contains(extension); }
    Ref<Object> read(const std::string& extension, std::string_view bytes, const std::string& name) const
    {
        return _kinds.at(extension).read(bytes, name);
    }
    void onUnloaded(const Ref<Object>& asset) const
    {
        for (const auto& [extension, kind] : _kinds)
            kind.onUnloaded(asset);
    }

private:
    struct Kind {
        Ref<Object> (*read)(std::string_view bytes, const std::string& name);
        void (*onUnloaded)(const Ref<Object>& asset);
    };

    std::unordered_map<std::string, Kind> _kinds;
};

} // namespace corvex
