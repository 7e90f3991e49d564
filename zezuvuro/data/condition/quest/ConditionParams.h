#pragma once

#include "base/Convert.h"
#include "zezuvuro/data/static/Definition.h"

#include <initializer_list>
#include <span>
#include <string>
#include <string_view>

namespace zezuvuro {

using namespace base;

struct ConditionParameter;

/// Reads the parameters of a condition for its rule. A parameter that is left out matches nothing.
class ConditionParams {
public:
    explicit ConditionParams(const Value& record) : _record(record) {}

    Value operator[](std::string_view key) const { return _record[key]; }
    std::string text(std::string_view key) const { return toText(_record[key]); }
    int count() const { return toInt(_record["count"]); }

    bool is(std::string_view key, std::string_view word) const;
    bool isAny(std::string_view key) const { return is(key, "any"); }
    /// True if the parameter equals the value or is "any". A number equals its decimal text.
    bool accepts(std::string_view key, const Value& actual) const;
    /// Like accepts() for "itemId", which may also be "any_bud" (all products) or "any_material".
    bool acceptsItem(const Value& itemId) const;
    /// Like accepts() for "source", but "any" excludes what was bought or granted by the server.
    bool acceptsEarningSource(std::string_view source) const;

    struct Choice {
        std::string_view value, text;
    };
    /// A table of them, or the braces of one.
    struct Choices : std::span<const Choice> {
        using span::span;
        constexpr Choices(std::initializer_list<Choice> list) : span(list.begin(), list.size()) {}
    };
    /// The text that is listed for the parameter's value.
    std::string choose(std::string_view key, Choices choices, std::string_view otherwise = "") const;

    /// What is wrong with the record, in words; "" for a good one. A condition with a misspelt key or value would wait
    /// for ever.
    std::string findMistake(std::span<const ConditionParameter> expected) const;

    using Inserts = std::initializer_list<Value::Entry>;
    /// A localized text with these inserts and "count".
    std::string parse(std::string_view textId, Inserts inserts = {}) const;
    /// The same, with "_PLURAL" added to the id when the count is above 1.
    std::string parseCounted(std::string_view textId, Inserts inserts = {}) const;

private:
    const Value& _record;
};

/// What one parameter of a kind of condition may be: one of the words or choices, or a value that `accepts` takes.
struct ConditionParameter {
    std::string_view key;
    std::string_view words = {}; ///< With commas between them.
    bool (*accepts)(const Value& value) = nullptr;
    ConditionParams::Choices choices = {};
    bool isOptional = false;

    bool allows(const Value& value) const;
};

// For `accepts`.
template <class Data> bool names(const Value& id)
{
    return !!findDefinition<Data>(toText(id));
}
inline bool isAmount(const Value& value)
{
    return value.isNumber() && value.number() >= 0;
}

} // namespace zezuvuro
