#include "backend/social/Rules.h"

#include "backend/untrusted.h"
#include "base/Json.h"

namespace backend {

namespace {

constexpr double hourMillis = 3'600'000;
constexpr double dayMillis = 24 * hourMillis;

/// An entry is "word", or "word,w" if it is banned only as a whole word.
bool hasBannedWord(const std::string& name, const std::string& entry)
{
    const std::string word = base::toLowerCase(entry.substr(0, entry.find(',')));
    if (word.empty())
        return false;
    return entry.ends_with(",w") ? (" " + name + " ").find(" " + word + " ") != name.npos
                                 : name.find(word) != name.npos;
}

} // namespace

Rules::Rules(const Content& content) : _rules(base::parseJson(content.socialRules())) {}

int Rules::tunable(std::string_view name, int otherwise) const
{
    const Value value = member(member(_rules, "tweakables"), name);
    return value.isNothing() ? otherwise : toInt(value);
}

double Rules::rolloverIntervalMillis() const
{
    const double hours = finiteNumber(member(_rules, "friendRolloverInterval"));
    return hours > 0 ? hours * hourMillis : dayMillis;
}

double Rules::lastRolloverMillis(double nowMillis) const
{
    const double midnight = std::floor(nowMillis / dayMillis) * dayMillis;
    return nowMillis - std::fmod(nowMillis - midnight, rolloverIntervalMillis());
}

int Rules::karmaLevel() const
{
    return toInt(member(_rules, "karmaLevel"));
}

bool Rules::isAllowedName(const std::string& name) const
{
    if (name.size() < 4 || name.size() > 20 || name.front() == ' ' || name.back() == ' ' || name.find("  ") != name.npos
        || isReservedName(name) || name.find_first_not_of("abcdefghijklmnopqrstuvwxyz0123456789 ") != name.npos)
        return false;
    for (const Value& entry : member(_rules, "bannedWords").items())
        if (hasBannedWord(name, toText(entry)))
            return false;
    return true;
}

bool Rules::isReservedName(const std::string& name) const
{
    const std::string reserved = "," + toText(member(member(_rules, "tweakables"), "redorovReservedNames")) + ",";
    return reserved.find("," + name + ",") != reserved.npos;
}

} // namespace backend
