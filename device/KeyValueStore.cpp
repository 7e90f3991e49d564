#include "device/KeyValueStore.h"

#include "base/Json.h"

namespace device {

StoredRecord::StoredRecord(Ref<Folder> folder, std::string file, Value members)
    : _folder(std::move(folder)), _file(std::move(file)), _members(std::move(members))
{
}

StoredRecord::Flush StoredRecord::flush()
{
    try {
        _folder->write(_file, toJson(_members));
        return Flush::done;
    } catch (const DiskFullError&) {
        return Flush::waitsForSpace;
    }
}

Ref<StoredRecord> KeyValueStore::open(std::string_view name)
{
    const std::string file = concat({name, ".json"});
    if (!_folder->has(file))
        return make<StoredRecord>(_folder, file, Value::record());
    try {
        const Value members = parseJson(_folder->read(file));
        if (!members.isRecord())
            throw Error("This is no record.");
        return make<StoredRecord>(_folder, file, members);
    } catch (Error& error) {
        // Out of the way, or it would fail for ever.
        _folder->move(file, *_folder, file + ".damaged");
        error.prepend(_folder->address(file));
        throw;
    }
}

} // namespace device
