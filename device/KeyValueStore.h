#pragma once

#include "device/Folder.h"

#include "base/Value.h"

namespace device {

/// One named record that survives the end of the app.
class StoredRecord : public Object {
public:
    StoredRecord(Ref<Folder> folder, std::string file, Value members);

    bool isEmpty() const { return _members.size() == 0; }
    Value operator[](std::string_view key) const { return _members[key]; }
    /// Any kind that JSON has. On the disk only after the next flush().
    void set(Name key, Value value) { _members.set(key, std::move(value)); }

    enum class Flush { done, waitsForSpace };
    /// Writes it to the disk now. Throws when that fails for another reason than a full disk.
    Flush flush();

private:
    Ref<Folder> _folder;
    std::string _file;
    Value _members;
};

class KeyValueStore : public Object {
public:
    explicit KeyValueStore(Ref<Folder> folder) : _folder(std::move(folder)) {}

    /// For messages to developers.
    std::string name() const { return "KeyValueStore"; }
    /// An empty record when there is none of that name. Throws when the stored one cannot be read.
    virtual Ref<StoredRecord> open(std::string_view name);

private:
    Ref<Folder> _folder;
};

} // namespace device
