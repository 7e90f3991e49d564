#include "corvex/data/parser/FlvCuePoints.h"

#include "base/Convert.h"
#include "base/Error.h"
#include "base/Json.h"

#include <algorithm>
#include <bit>
#include <fstream>

namespace corvex {

namespace {

/// Numbers with their largest byte first.
class TagReader {
public:
    explicit TagReader(std::string_view bytes) : _bytes(bytes) {}

    std::string_view readBytes(std::size_t count)
    {
        if (count > _bytes.size())
            throw Error("The data ends too early.");
        const std::string_view read = _bytes.substr(0, count);
        _bytes.remove_prefix(count);
        return read;
    }
    std::uint64_t readNumber(std::size_t byteCount)
    {
        std::uint64_t number = 0;
        for (const char byte : readBytes(byteCount))
            number = number << 8 | static_cast<std::uint8_t>(byte);
        return number;
    }
    std::string readText() { return repairUtf8(readBytes(readNumber(2))); }

    /// In the AMF 0 format.
    Value readValue(int depth = 0)
    {
        enum Marker { number, flag, text, object, null = 5, undefined, array = 8, list = 10, date, longText };

        if (depth > maxJsonDepth)
            throw Error("Lists and records are nested too deeply.");
        switch (readNumber(1)) {
        case number: return std::bit_cast<double>(readNumber(8));
        case flag: return readNumber(1) != 0;
        case text: return readText();
        case array: readNumber(4); return readRecord(depth); // The count is only a hint.
        case object: return readRecord(depth);
        case null:
        case undefined: return nullptr;
        case list: {
            Value items = Value::list();
            for (std::uint64_t left = readNumber(4); left > 0; --left)
                items.push(readValue(depth + 1));
            return items;
        }
        case date: {
            const double millis = std::bit_cast<double>(readNumber(8));
            readNumber(2); // A time zone, always 0.
            return millis;
        }
        case longText: return repairUtf8(readBytes(readNumber(4)));
        default: throw Error("A value is of an unknown kind.");
        }
    }

private:
    Value readRecord(int depth)
    {
        constexpr std::uint64_t end = 9;
        Value record = Value::record();
        while (true) {
            const std::string key = readText();
            if (key.empty()) {
                if (readNumber(1) != end)
                    throw Error("A record has no end.");
                return record;
            }
            record.set(key, readValue(depth + 1));
        }
    }

    std::string_view _bytes;
};

} // namespace

std::vector<CuePoint> readFlvCuePoints(const std::string& path)
{
    constexpr std::uint64_t scriptTag = 18;
    constexpr std::size_t tagHeaderSize = 11;
    constexpr int sizeAfterTag = 4;

    std::vector<CuePoint> cuePoints;
    std::ifstream file(path, std::ios::binary);
    const auto read = [&](std::size_t size) {
        std::string bytes(size, '\0');
        file.read(bytes.data(), static_cast<std::streamsize>(size));
        return bytes;
    };
    const std::string header = read(9);
    if (!file || !header.starts_with("FLV"))
        return cuePoints;
    file.seekg(static_cast<std::streamoff>(TagReader(header.substr(5)).readNumber(4)) + sizeAfterTag);
    while (true) {
        const std::string tagHeader = read(tagHeaderSize);
        if (!file)
            return cuePoints;
        TagReader tag(tagHeader);
        const std::uint64_t type = tag.readNumber(1);
        const std::uint64_t size = tag.readNumber(3);
        const std::uint64_t lowMillis = tag.readNumber(3);
        const double seconds = static_cast<double>(tag.readNumber(1) << 24 | lowMillis) / 1000;
        if (type != scriptTag) {
            file.seekg(static_cast<std::streamoff>(size) + sizeAfterTag, std::ios::cur);
            continue;
        }
        const std::string script = read(size);
        file.seekg(sizeAfterTag, std::ios::cur);
        try {
            TagReader reader(script);
            if (reader.readValue() != Value("onCuePoint"))
                continue;
            const Value point = reader.readValue();
            cuePoints.push_back({seconds, toText(point["name"]), toText(point["type"]), point["parameters"]});
        } catch (const Error&) {
            return cuePoints;
        }
    }
}

} // namespace corvex
