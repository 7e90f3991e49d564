#include "corvex/data/parser/Amf3.h"

#include "base/Convert.h"
#include "base/Error.h"
#include "base/inside.h"
#include "base/Json.h"

#include <bit>

namespace corvex {

namespace {

enum Marker : std::uint8_t {
    undefinedMarker,
    nullMarker,
    falseMarker,
    trueMarker,
    integerMarker,
    doubleMarker,
    stringMarker,
    xmlDocumentMarker,
    dateMarker,
    arrayMarker,
    objectMarker,
    xmlMarker,
    byteArrayMarker,
    intVectorMarker,
    uintVectorMarker,
    doubleVectorMarker,
    objectVectorMarker,
    dictionaryMarker
};

/// What was read once is only referred to by its number later: texts, classes, and all that is more than a number.
class Reader {
public:
    explicit Reader(std::string_view bytes) : _bytes(bytes) {}

    Value readValue(int depth = 0)
    {
        if (depth > maxJsonDepth)
            fail("lists and records are nested too deeply");
        switch (const std::uint8_t marker = readByte()) {
        case undefinedMarker:
        case nullMarker: return nullptr;
        case falseMarker: return false;
        case trueMarker: return true;
        case integerMarker: return static_cast<std::int32_t>(readUint29() << 3) >> 3; // 29 bits with their sign.
        case doubleMarker: return readDouble();
        case stringMarker: return readText();
        default: return readShared(marker, depth + 1);
        }
    }

private:
    struct Class {
        std::string name;
        std::vector<std::string> members;
        bool isDynamic = false;
        bool readsItself = false;
    };

    [[noreturn]] void fail(std::string_view problem) const { throw Error("AMF 3, byte ", _at, ": ", problem, "."); }

    std::string_view take(std::size_t count)
    {
        if (count > _bytes.size() - _at)
            fail("the data ends too early");
        _at += count;
        return _bytes.substr(_at - count, count);
    }
    std::uint8_t readByte() { return static_cast<std::uint8_t>(take(1)[0]); }
    std::uint64_t readWhole(std::size_t size)
    {
        std::uint64_t number = 0;
        for (char byte : take(size))
            number = number << 8 | static_cast<std::uint8_t>(byte);
        return number;
    }
    double readDouble() { return std::bit_cast<double>(readWhole(8)); }
    /// Seven bits a byte while the highest one is set; a fourth byte counts whole.
    std::uint32_t readUint29()
    {
        std::uint32_t number = 0;
        for (int i = 0; i < 3; ++i) {
            const std::uint8_t byte = readByte();
            number = number << 7 | (byte & 0x7f);
            if (byte < 0x80)
                return number;
        }
        return number << 8 | readByte();
    }

    std::string readText()
    {
        const std::uint32_t head = readUint29();
        if (!(head & 1))
            return lookUp(_texts, head >> 1);
        std::string text = repairUtf8(take(head >> 1));
        if (!text.empty())
            _texts.push_back(text);
        return text;
    }
    template <class T> const T& lookUp(const std::vector<T>& known, std::uint32_t number) const
    {
        if (number >= known.size())
            fail("it refers to something that did not come before");
        return known[number];
    }

    Value readShared(std::uint8_t marker, int depth)
    {
        const std::uint32_t head = readUint29();
        if (!(head & 1)) {
            Value known = lookUp(_objects, head >> 1);
            if (known.isAbsent())
                fail("something contains itself");
            return known;
        }
        const std::size_t place = _objects.size();
        _objects.emplace_back(); // Absent until it is whole.
        Value value = readBody(marker, head >> 1, depth);
        _objects[place] = value;
        return value;
    }

    Value readBody(std::uint8_t marker, std::uint32_t head, int depth)
    {
        switch (marker) {
        case xmlDocumentMarker:
        case xmlMarker: return repairUtf8(take(head));
        case byteArrayMarker: return take(head);
        case dateMarker: return readDouble();
        case arrayMarker: return readArray(head, depth);
        case objectMarker: return readObject(head, depth);
        case intVectorMarker: return readVector(head, [this] { return static_cast<std::int32_t>(readWhole(4)); });
        case uintVectorMarker: return readVector(head, [this] { return readWhole(4); });
        case doubleVectorMarker: return readVector(head, [this] { return readDouble(); });
        case objectVectorMarker: {
            Value list = Value::list();
            readByte(); // Whether its length is fixed.
            readText(); // The class of its items.
            readItems(list, head, depth);
            return list;
        }
        case dictionaryMarker: {
            Value record = Value::record();
            readByte(); // Whether it holds its keys weakly.
            for (std::uint32_t i = 0; i < head; ++i) {
                const std::string key = toText(readValue(depth));
                record.set(key, readValue(depth));
            }
            return record;
        }
        default: fail(concat({"there is no kind of value with the number ", marker}));
        }
    }

    void readItems(Value& list, std::uint32_t count, int depth)
    {
        for (std::uint32_t i = 0; i < count; ++i)
            list.push(readValue(depth));
    }
    template <class Read> Value readVector(std::uint32_t count, Read read)
    {
        Value list = Value::list();
        readByte(); // Whether its length is fixed.
        for (std::uint32_t i = 0; i < count; ++i)
            list.push(read());
        return list;
    }

    void readNamedMembers(Value& record, int depth)
    {
        for (std::string name = readText(); !name.empty(); name = readText())
            record.set(name, readValue(depth));
    }
    /// A list; with named entries as well it is a record that has the items under their numbers.
    Value readArray(std::uint32_t count, int depth)
    {
        Value record = Value::record(), list = Value::list();
        readNamedMembers(record, depth);
        readItems(list, count, depth);
        if (!record.size())
            return list;
        for (std::uint32_t i = 0; i < count; ++i)
            record.set(numberToText(i), list[i]);
        return record;
    }

    Value readObject(std::uint32_t head, int depth)
    {
        const Class type = readClass(head);
        if (type.readsItself)
            fail(concat({"the class \"", type.name, "\" has a form of its own"}));
        Value record = Value::record();
        for (const std::string& member : type.members)
            record.set(member, readValue(depth));
        if (type.isDynamic)
            readNamedMembers(record, depth);
        return record;
    }
    Class readClass(std::uint32_t head)
    {
        if (!(head & 1))
            return lookUp(_classes, head >> 1);
        Class type;
        type.readsItself = head & 2;
        type.isDynamic = head & 4;
        type.name = readText();
        for (std::uint32_t i = 0; i < head >> 3; ++i)
            type.members.push_back(readText());
        _classes.push_back(type);
        return type;
    }

    std::string_view _bytes;
    std::size_t _at = 0;
    std::vector<std::string> _texts;
    std::vector<Value> _objects;
    std::vector<Class> _classes;
};

} // namespace

Value readAmf3(std::string_view bytes, std::string_view assetName)
{
    return inside(assetName, [&] { return Reader(bytes).readValue(); });
}

} // namespace corvex
