#include "tests/support/differences.h"

#include "base/Json.h"
#include "base/Text.h"

namespace zezuvuro {

using namespace base;

std::string differences(
    const Value& before, const Value& after, const std::set<std::string_view>& leftOut, const std::string& path)
{
    std::string all;
    const auto compare = [&](TextPart key, const Value& one, const Value& other) {
        all += differences(one, other, leftOut, path.empty() ? concat({key}) : concat({path, "/", key}));
    };
    if (before.isRecord() && after.isRecord()) {
        for (const auto& [key, value] : before.entries())
            if (!leftOut.contains(key.text()))
                compare(key.text(), value, after[key]);
        for (const auto& [key, value] : after.entries())
            if (!before.has(key) && !leftOut.contains(key.text()))
                compare(key.text(), {}, value);
    } else if (before.isList() && after.isList() && before.size() == after.size()) {
        for (std::size_t i = 0; i < before.size(); ++i)
            compare(i, before[i], after[i]);
    } else if (toJson(before) != toJson(after)) {
        return concat({path, ": ", toJson(before), " became ", toJson(after), "\n"});
    }
    return all;
}

} // namespace zezuvuro
