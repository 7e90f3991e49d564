#pragma once

#include "base/inside.h"

namespace corvex {

using namespace base;

/// Reads the files of puppets: numbers with their highest byte first, texts behind their length. Whatever reaches
/// beyond the end throws, so a damaged file cannot ask for more than it has.
class ByteReader {
public:
    explicit ByteReader(std::string_view bytes) : _bytes(bytes) {}

    bool isAtEnd() const { return _position == _bytes.size(); }

    bool readFlag() { return readByte(); }
    int readByte() { return static_cast<int>(readNumber(1)); }
    int readShort() { return static_cast<int>(readNumber(2)); }
    /// Alpha, red, green and blue.
    std::uint32_t readColor() { return readNumber(4); }
    double readFloat();
    std::string readText();

private:
    std::string_view take(std::size_t length);
    std::uint32_t readNumber(std::size_t length);

    std::string_view _bytes;
    std::size_t _position = 0;
};

} // namespace corvex
