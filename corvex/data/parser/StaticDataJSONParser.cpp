#include "corvex/data/parser/StaticDataJSONParser.h"

#include "base/Error.h"
#include "base/Json.h"
#include "corvex/utils/Debugger.h"

namespace corvex {

Value StaticDataJSONParser::parse(std::string_view text, std::string_view assetName)
{
    constexpr std::string_view byteOrderMark = "\xef\xbb\xbf";
    if (text.starts_with(byteOrderMark))
        text.remove_prefix(byteOrderMark.size());
    try {
        return parseJson(text);
    } catch (const Error& error) {
        Debugger::logError("StaticDataJSONParser", "Error occurred parsing JSON. Contents:");
        Debugger::logError("StaticDataJSONParser", text);
        throw Error("Could not parse JSON ", assetName, ": ", error.message());
    }
}

} // namespace corvex
