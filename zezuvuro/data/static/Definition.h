#pragma once

#include "corvex/data/StaticDataManager.h"
#include "corvex/utils/Localization.h"
#include "zezuvuro/data/static/DataReader.h"

namespace zezuvuro {

using namespace corvex;

/// One record of the game's content: read once, in its constructor, and constant from then on. Classes for one kind of
/// content derive from it. Records name each other by key and look a link up when it is asked for, so they can be read
/// in any order.
struct Definition : StaticData, protected DataReader {
    Definition(std::string key, const Value& data) : StaticData(std::move(key), data), DataReader(data) {}

protected:
    /// The text of an id made from parts: translated({"DECORATION_", key(), "_NAME"})
    static std::string translated(std::initializer_list<TextPart> id) { return Localization::translate(concat(id)); }
};

/// The record with this key, or an empty Ref.
template <class T> Ref<T> findDefinition(std::string_view key)
{
    Ref<StaticDataManager> definitions = StaticDataManager::instance();
    return definitions->hasStaticData<T>(key) ? definitions->getStaticData<T>(key) : nullptr;
}

/// All records of one class, in the order of the content.
template <class T> std::vector<Ref<T>> allDefinitions()
{
    return StaticDataManager::instance()->getAll<T>();
}
/// Those of them that `keep(record)`.
template <class T, class Keep> std::vector<Ref<T>> allDefinitions(Keep&& keep)
{
    std::vector<Ref<T>> kept;
    for (const Ref<T>& record : allDefinitions<T>())
        if (keep(*record))
            kept.push_back(record);
    return kept;
}

} // namespace zezuvuro
