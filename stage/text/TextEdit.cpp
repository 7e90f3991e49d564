#include "stage/text/TextEdit.h"

namespace stage {

namespace {

bool isAccent(char32_t character)
{
    return (character >= 0x300 && character < 0x370) || (character >= 0xFE00 && character < 0xFE10)
        || character == 0x200D;
}

enum class Class { word, blank, sign };

Class classOf(char32_t character)
{
    if (character <= ' ' || character == 0xA0)
        return Class::blank;
    bool isDigit = character >= '0' && character <= '9';
    bool isLetter = (character | 0x20) >= 'a' && (character | 0x20) <= 'z';
    bool isSign = character < 0xC0 || (character >= 0x2000 && character < 0x2070);
    return isDigit || isLetter || !isSign ? Class::word : Class::sign;
}

} // namespace

void TextEdit::setText(std::u32string text)
{
    _text = std::move(text);
    _caret = _anchor = _text.size();
}

void TextEdit::moveTo(std::size_t place, Selecting selecting)
{
    _caret = std::min(place, _text.size());
    if (selecting == Selecting::no)
        _anchor = _caret;
}

void TextEdit::select(std::size_t begin, std::size_t end)
{
    moveTo(begin);
    moveTo(end, Selecting::yes);
}

std::u32string_view TextEdit::selectedText() const
{
    return std::u32string_view(_text).substr(selectionBegin(), selectionEnd() - selectionBegin());
}

void TextEdit::insert(std::u32string_view text)
{
    std::size_t begin = selectionBegin();
    _text.replace(begin, selectionEnd() - begin, text);
    _caret = _anchor = begin + text.size();
}

void TextEdit::eraseTo(std::size_t place)
{
    if (!hasSelection())
        moveTo(place, Selecting::yes);
    insert({});
}

std::size_t TextEdit::before(std::size_t place) const
{
    while (place > 0 && isAccent(_text[place - 1]))
        --place;
    return place > 0 ? place - 1 : 0;
}

std::size_t TextEdit::after(std::size_t place) const
{
    if (place < _text.size())
        ++place;
    while (place < _text.size() && isAccent(_text[place]))
        ++place;
    return place;
}

std::size_t TextEdit::wordBefore(std::size_t place) const
{
    while (place > 0 && classOf(_text[place - 1]) != Class::word)
        --place;
    while (place > 0 && classOf(_text[place - 1]) == Class::word)
        --place;
    return place;
}

std::size_t TextEdit::wordAfter(std::size_t place) const
{
    while (place < _text.size() && classOf(_text[place]) != Class::word)
        ++place;
    while (place < _text.size() && classOf(_text[place]) == Class::word)
        ++place;
    return place;
}

TextEdit::Range TextEdit::wordAround(std::size_t place) const
{
    if (_text.empty())
        return {0, 0};
    place = std::min(place, _text.size() - 1);
    Range range{place, place + 1};
    Class kind = classOf(_text[place]);
    while (range.begin > 0 && classOf(_text[range.begin - 1]) == kind)
        --range.begin;
    while (range.end < _text.size() && classOf(_text[range.end]) == kind)
        ++range.end;
    return range;
}

} // namespace stage
