#include "zezuvuro/data/condition/quest/ConditionParams.h"

#include "corvex/utils/Localization.h"
#include "corvex/utils/NumberUtils.h"
#include "zezuvuro/data/static/ItemData.h"

#include <algorithm>

namespace zezuvuro {

bool ConditionParams::is(std::string_view key, std::string_view word) const
{
    const Value value = _record[key];
    return value.isText() && value.text() == word;
}

bool ConditionParams::accepts(std::string_view key, const Value& actual) const
{
    const Value wanted = _record[key];
    return !wanted.isNothing() && (looseEquals(wanted, actual) || isAny(key));
}

bool ConditionParams::acceptsItem(const Value& itemId) const
{
    return accepts("itemId", itemId) || (is("itemId", "any_bud") && ItemData::hasProductData(toText(itemId)))
        || (is("itemId", "any_material") && ItemData::hasMaterialData(toText(itemId)));
}

bool ConditionParams::acceptsEarningSource(std::string_view source) const
{
    constexpr std::string_view unearned[] = {"purchase", "credit", "global", "upgradeCoinPurchase", "storeScreen"};
    return is("source", source) || (isAny("source") && std::ranges::count(unearned, source) == 0);
}

std::string ConditionParams::choose(std::string_view key, Choices choices, std::string_view otherwise) const
{
    for (const Choice& choice : choices)
        if (is(key, choice.value))
            return std::string(choice.text);
    return std::string(otherwise);
}

std::string ConditionParams::findMistake(std::span<const ConditionParameter> expected) const
{
    constexpr std::string_view ofAll[] = {"count", "repeatable", "hintTextId", "eventId"};
    for (const auto& [key, value] : _record.entries())
        if (std::ranges::count(ofAll, key.text()) == 0
            && std::ranges::count(expected, key.text(), &ConditionParameter::key) == 0)
            return concat({"has no parameter \"", key.text(), "\""});
    for (const ConditionParameter& parameter : expected) {
        const Value value = _record[parameter.key];
        if (value.isNothing() ? !parameter.isOptional : !parameter.allows(value))
            return concat({"cannot have ", value.isNothing() ? "no" : toText(value), " \"", parameter.key, "\""});
    }
    return "";
}

bool ConditionParameter::allows(const Value& value) const
{
    const std::string text = toText(value);
    if (!words.empty() && concat({",", words, ","}).find(concat({",", text, ","})) != std::string::npos)
        return true;
    return std::ranges::count(choices, text, &ConditionParams::Choice::value) > 0 || (accepts && accepts(value));
}

std::string ConditionParams::parse(std::string_view textId, Inserts inserts) const
{
    Value all = Value::record(inserts);
    if (!all.has("count"))
        all.set("count", NumberUtils::formatNumber(count()));
    return Localization::parse(textId, all);
}

std::string ConditionParams::parseCounted(std::string_view textId, Inserts inserts) const
{
    return parse(concat({textId, count() > 1 ? "_PLURAL" : ""}), inserts);
}

} // namespace zezuvuro
