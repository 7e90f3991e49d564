#pragma once

#include "base/Value.h"

#include <string>

namespace corvex {

using namespace base;

/// A button with a text. Dialogs label their buttons through it, whatever these are made of:
///     if (auto* button = dynamic_cast<ITextButton*>(yesButton.get()))
class ITextButton {
public:
    virtual ~ITextButton() = default;

    /// Shows the text of this id, with inserts in place of their names in braces.
    virtual void setTextId(std::string_view stringId, const Value& inserts = {}) = 0;
    virtual std::string getText() const = 0;
};

} // namespace corvex
