#include "corvex/remote/http/Writer.h"

#include "base/Json.h"
#include "base/Text.h"

#include <algorithm>
#include <array>
#include <vector>

namespace corvex {

namespace {

constexpr std::array<bool, 256> plainCharacters = [] {
    std::array<bool, 256> plain{};
    for (const char c : std::string_view("ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_."))
        plain[static_cast<unsigned char>(c)] = true;
    return plain;
}();

void appendEncoded(std::string& out, std::string_view text)
{
    const std::size_t start = out.size();
    out.resize(start + text.size() * 3);
    char* end = out.data() + start;
    for (const char c : text) {
        const auto byte = static_cast<unsigned char>(c);
        if (plainCharacters[byte]) {
            *end++ = c;
        } else if (c == ' ') {
            *end++ = '+';
        } else {
            *end++ = '%';
            *end++ = "0123456789ABCDEF"[byte >> 4];
            *end++ = "0123456789ABCDEF"[byte & 15];
        }
    }
    out.resize(static_cast<std::size_t>(end - out.data()));
}

/// Numbers and texts as JSON has them, but texts without quotes.
std::string writeValue(const Value& value)
{
    return value.isFlag() ? (value.flag() ? "1" : "0") : toJson(value);
}

struct Parameter {
    std::u16string place;
    Name key;
    Value value;
};

} // namespace

std::string QueryWriter::writeData(const Value& params) const
{
    std::vector<Parameter> sorted;
    for (const auto& [key, value] : params.entries())
        if (!value.isAbsent())
            sorted.push_back({toUtf16(toLowerCase(key)), key, value});
    std::ranges::sort(sorted, [](const Parameter& a, const Parameter& b) {
        return a.place != b.place ? a.place < b.place : a.key.text() < b.key.text();
    });

    std::string out;
    for (const auto& [place, key, value] : sorted) {
        if (!out.empty())
            out += '&';
        appendEncoded(out, key.text());
        out += '=';
        if (value.isText())
            appendEncoded(out, value.text());
        else
            appendEncoded(out, writeValue(value));
    }
    return out;
}

} // namespace corvex
