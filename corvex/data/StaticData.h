#pragma once

#include "base/Value.h"

#include <string>

namespace corvex {

using namespace base;

/// One read-only record of the game's data: its key and the value that the data file has under it. Classes for one
/// kind of content derive from it and read `data` once, in their constructor.
class StaticData : public Object {
public:
    StaticData(std::string key, const Value& data) : _key(std::move(key)), _data(data) {}

    const std::string& key() const { return _key; }
    const Value& data() const { return _data; }

    /// How many hold the record. Only a count: nothing happens at zero.
    int referenceCount() const { return _referenceCount; }
    virtual void incrementReference() { ++_referenceCount; }
    virtual void decrementReference() { --_referenceCount; }

private:
    std::string _key;
    Value _data;
    int _referenceCount = 0;
};

} // namespace corvex
