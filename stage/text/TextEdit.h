#pragma once

#include <algorithm>
#include <cstddef>
#include <string>
#include <string_view>

namespace stage {

/// A text that is being written: where the caret stands, what is selected, and what the usual keys do.
/// Places are counted in characters; the caret stands before the character of its number.
class TextEdit {
public:
    const std::u32string& text() const { return _text; }
    /// Puts the caret to the end.
    void setText(std::u32string text);

    std::size_t caret() const { return _caret; }
    /// Without Selecting::yes nothing is selected afterwards.
    enum class Selecting { no, yes };
    void moveTo(std::size_t place, Selecting selecting = Selecting::no);
    /// The caret comes to stand at `end`.
    void select(std::size_t begin, std::size_t end);

    bool hasSelection() const { return _caret != _anchor; }
    std::size_t selectionBegin() const { return std::min(_caret, _anchor); }
    std::size_t selectionEnd() const { return std::max(_caret, _anchor); }
    std::u32string_view selectedText() const;

    /// Puts it in the place of what is selected, and the caret behind it.
    void insert(std::u32string_view text);
    /// Removes what is selected, or else what lies between the caret and this place.
    void eraseTo(std::size_t place);

    // Places around a place. A letter and the accents that follow it stay together.
    std::size_t before(std::size_t place) const;
    std::size_t after(std::size_t place) const;
    /// Where the word begins that the place is in or behind.
    std::size_t wordBefore(std::size_t place) const;
    /// Where the word ends that the place is in or before.
    std::size_t wordAfter(std::size_t place) const;
    /// The word, the blanks or the signs around the character at this place.
    struct Range {
        std::size_t begin;
        std::size_t end;
    };
    Range wordAround(std::size_t place) const;

    bool operator==(const TextEdit&) const = default;

private:
    std::u32string _text;
    std::size_t _caret = 0;
    std::size_t _anchor = 0; // The other end of the selection.
};

} // namespace stage
