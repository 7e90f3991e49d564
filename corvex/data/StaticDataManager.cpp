#include "corvex/data/StaticDataManager.h"

#include "base/Error.h"
#include "base/inside.h"
#include "corvex/core/AutoErrorHandler.h"
#include "corvex/Corvex.h"
#include "corvex/data/encryption/CorvexEncryption.h"
#include "corvex/data/parser/Amf3.h"
#include "corvex/utils/Debugger.h"

namespace corvex {

std::string StaticDataClass::toString() const
{
    std::string name = typeName(type);
    if (auto colons = name.rfind("::"); colons != name.npos)
        name.erase(0, colons + 2);
    return concat({"[class ", name, "]"});
}

namespace {

/// Servers write a record whose keys are 0, 1, 2, … as a list.
template <class Visit> void eachEntry(const Value& section, Visit visit)
{
    for (const auto& [key, value] : section.entries())
        visit(std::string(key), value);
    for (std::size_t i = 0; section.isList() && i < section.size(); ++i)
        visit(numberToText(static_cast<double>(i)), section[i]);
}

Ref<StaticData> createRecord(const StaticDataClass& type, const std::string& key, const Value& data)
{
    if (!type.create)
        throw Error(type.toString(), " is not made from a key and a value.");
    try {
        return type.create(key, data);
    } catch (Error& error) {
        error.prepend(concat({type.toString(), " ", key}));
        throw;
    }
}

} // namespace

const StaticDataManager::Records* StaticDataManager::find(const StaticDataClass& type) const
{
    auto found = _records.find(&type);
    return found == _records.end() ? nullptr : &found->second;
}

Ref<StaticData> StaticDataManager::getStaticData(const StaticDataClass& type, std::string_view key)
{
    if (const Records* records = find(type))
        if (const Ref<StaticData>* record = records->find(key))
            return *record;
    const std::string typeText = type.toString();
    if (AutoErrorHandler::isValidStaticDataError(typeText))
        AutoErrorHandler::instance()->recordError();
    throw Error("getStaticData(..): Failed getting static data for ", typeText, ": ", key);
}

bool StaticDataManager::hasStaticData(const StaticDataClass& type, std::string_view key) const
{
    const Records* records = find(type);
    return records && records->find(key);
}

std::vector<Ref<StaticData>> StaticDataManager::getAll(const StaticDataClass& type) const
{
    std::vector<Ref<StaticData>> all;
    if (const Records* records = find(type))
        for (const auto& entry : records->entries())
            all.push_back(entry.value);
    return all;
}

std::vector<std::string> StaticDataManager::addStaticData(std::string_view bytes, StaticDataParser parser,
    const std::vector<StaticDataAttributes>& attributes, std::string_view assetName)
{
    const CorvexProperties& properties = Corvex::properties();
    std::string decrypted;
    if (!properties.encryptedDataFileKey.empty() && CorvexEncryption::checkForSignature(bytes))
        bytes = decrypted = *inside(assetName, [&] {
            return CorvexEncryption::decryptBytes(
                bytes, properties.encryptedDataFileKey, {.isCompressed = properties.encryptedDataFilesCompressed});
        });
    const Value data = parser ? parser(bytes, assetName) : readAmf3(bytes, assetName);
    return inside(assetName, [&] { return addStaticData(data, attributes); });
}

std::vector<std::string> StaticDataManager::addStaticData(
    const Value& data, const std::vector<StaticDataAttributes>& attributes)
{
    std::vector<std::string> keys;
    for (const auto& [section, type] : attributes) {
        const std::string typeText = type.toString();
        if (!section.empty())
            Debugger::log(this, "Adding static data [", section, "] for: ", typeText);
        eachEntry(section.empty() ? data : data[section], [&](const std::string& key, const Value& entry) {
            if (section.empty())
                Debugger::log(this, "Adding static data [", key, "] for: ", typeText);
            addParsedStaticData(type, createRecord(type, key, entry));
            keys.push_back(key);
        });
    }
    return keys;
}

void StaticDataManager::addParsedStaticData(const StaticDataClass& type, Ref<StaticData> record)
{
    const std::string& key = record->key();
    Ref<StaticData> replaced = _records[&type].set(key, std::move(record));
}

void StaticDataManager::removeStaticData(const StaticDataClass& type, const StaticData& record)
{
    if (auto records = _records.find(&type); records != _records.end())
        Ref<StaticData> removed = records->second.remove(record.key());
}

void StaticDataManager::onDispose()
{
    auto records = std::exchange(_records, {});
    Object::onDispose();
}

} // namespace corvex
