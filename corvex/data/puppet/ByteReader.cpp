#include "corvex/data/puppet/ByteReader.h"

#include <bit>
#include <cmath>

namespace corvex {

std::string_view ByteReader::take(std::size_t length)
{
    if (length > _bytes.size() - _position)
        throw Error("byte ", _position, ": ", length, " more are needed, but the file ends at ", _bytes.size(), ".");
    const std::string_view taken = _bytes.substr(_position, length);
    _position += length;
    return taken;
}

std::uint32_t ByteReader::readNumber(std::size_t length)
{
    std::uint32_t number = 0;
    for (const char byte : take(length))
        number = number << 8 | static_cast<unsigned char>(byte);
    return number;
}

double ByteReader::readFloat()
{
    const float number = std::bit_cast<float>(readNumber(4));
    if (!std::isfinite(number))
        throw Error("byte ", _position - 4, ": This is no number.");
    return number;
}

std::string ByteReader::readText()
{
    const std::size_t start = _position;
    const std::string_view text = take(static_cast<std::size_t>(readShort()));
    if (findBrokenUtf8(text) != text.npos)
        throw Error("byte ", start, ": This is no text.");
    return std::string(text);
}

} // namespace corvex
