#include "base/Pattern.h"

#include "base/Error.h"

#define PCRE2_CODE_UNIT_WIDTH 8
#include <pcre2.h>

namespace base {

struct Pattern::Code {
    pcre2_code* code;
    pcre2_match_context* limits;
    std::string expression;

    ~Code()
    {
        pcre2_code_free(code);
        pcre2_match_context_free(limits);
    }
};

struct Pattern::Match {
    std::size_t start = std::string_view::npos;
    std::size_t end = std::string_view::npos;
    explicit operator bool() const { return start != std::string_view::npos; }
};

namespace {

constexpr std::uint32_t maxSteps = 200000; // Some milliseconds.
constexpr std::uint32_t maxMemoryKilobytes = 4096;

std::string messageOf(int code)
{
    char message[160];
    pcre2_get_error_message(code, reinterpret_cast<PCRE2_UCHAR*>(message), sizeof message);
    return message;
}

} // namespace

Pattern::Pattern(std::string_view expression, LetterCase letterCase)
{
    std::uint32_t options = PCRE2_UTF | PCRE2_MATCH_INVALID_UTF | PCRE2_ALT_BSUX | PCRE2_ALLOW_EMPTY_CLASS
        | PCRE2_DOLLAR_ENDONLY | PCRE2_MATCH_UNSET_BACKREF | PCRE2_NEVER_BACKSLASH_C;
    if (letterCase == LetterCase::ignored)
        options |= PCRE2_CASELESS;
    int failure = 0;
    std::size_t place = 0;
    auto* text = reinterpret_cast<PCRE2_SPTR>(expression.data());
    pcre2_code* code = pcre2_compile(text, expression.size(), options, &failure, &place, nullptr);
    if (!code)
        throw Error("The pattern \"", expression, "\" is wrong at character ", place, ": ", messageOf(failure), ".");

    pcre2_match_context* limits = pcre2_match_context_create(nullptr);
    pcre2_set_match_limit(limits, maxSteps);
    pcre2_set_heap_limit(limits, maxMemoryKilobytes);
    _code.reset(new Code{code, limits, std::string(expression)});
}

std::string Pattern::escape(std::string_view text)
{
    std::string escaped;
    for (char c : text) {
        if (std::string_view("\\^$.|?*+()[]{}").find(c) != std::string_view::npos)
            escaped += '\\';
        escaped += c;
    }
    return escaped;
}

Pattern::Match Pattern::find(std::string_view text, std::size_t from) const
{
    auto free = [](pcre2_match_data* data) { pcre2_match_data_free(data); };
    std::unique_ptr<pcre2_match_data, decltype(free)> found(pcre2_match_data_create(1, nullptr), free);
    auto* subject = reinterpret_cast<PCRE2_SPTR>(text.data());
    int result = pcre2_match(_code->code, subject, text.size(), from, 0, found.get(), _code->limits);
    if (result == PCRE2_ERROR_NOMATCH)
        return {};
    if (result < 0)
        throw Error("Searching with the pattern \"", _code->expression, "\" failed: ", messageOf(result), ".");
    const std::size_t* range = pcre2_get_ovector_pointer(found.get());
    return {range[0], range[1]};
}

bool Pattern::isIn(std::string_view text) const
{
    return bool(find(text, 0));
}

std::string Pattern::replaceAll(std::string_view text, std::string_view replacement) const
{
    std::string result;
    std::size_t done = 0;
    for (Match match = find(text, 0); match; match = find(text, done)) {
        result += text.substr(done, match.start - done);
        result += replacement;
        done = match.end;
        if (match.start == match.end) { // An empty match: the next character stays, and the search goes on after it.
            if (done == text.size())
                return result;
            std::string_view rest = text.substr(done);
            takeCharacter(rest);
            const std::size_t next = text.size() - rest.size();
            result += text.substr(done, next - done);
            done = next;
        }
    }
    return result += text.substr(done);
}

} // namespace base
