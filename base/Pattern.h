#pragma once

#include <memory>
#include <string>
#include <string_view>

namespace base {

/// A regular expression as ECMAScript writes them. "\w", "\b" and their like know ASCII letters only.
/// A search has a bound for its steps, so that no text can make it hang: it ends with an Error instead.
class Pattern {
public:
    enum class LetterCase { matters, ignored };

    /// Throws an Error that says what is wrong with the expression, and where.
    explicit Pattern(std::string_view expression, LetterCase letterCase = LetterCase::matters);
    /// The expression that matches this text and nothing else.
    static std::string escape(std::string_view text);

    /// Whether it matches anywhere in the text.
    bool isIn(std::string_view text) const;
    /// Puts the replacement, as it is, in place of every match.
    std::string replaceAll(std::string_view text, std::string_view replacement) const;

private:
    struct Code;
    struct Match;

    Match find(std::string_view text, std::size_t from) const;

    std::shared_ptr<const Code> _code;
};

} // namespace base
