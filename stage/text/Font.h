#pragma once

#include "base/Object.h"

namespace stage {

using namespace base;

/// The letters that a text is set with. Measures count for text of the font's own size; other sizes scale them.
class Font : public Object {
public:
    virtual double size() const = 0;
    virtual double lineHeight() const = 0;
    /// From the top of a line to where its letters stand.
    virtual double baseline() const = 0;
    virtual bool has(char32_t character) const = 0;
    /// From one letter to the next, 0 for a character that the font lacks.
    virtual double advance(char32_t character) const = 0;
    /// What a pair of letters moves together (below 0) or apart.
    virtual double kerning(char32_t left, char32_t right) const = 0;
};

} // namespace stage
