#pragma once

#include "corvex/ui/widget/ButtonBase.h"
#include "corvex/ui/widget/ITextButton.h"

#include <optional>

namespace stage {
class Label;
}

namespace corvex {

/// A button with one text, whose colour may change with the state. It has to be built from a layout.
class TextButtonBase : public ButtonBase, public ITextButton {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    void setTextId(std::string_view stringId, const Value& inserts = {}) override;
    virtual void setTextString(const std::string& text);
    std::string getText() const override;

    void setUpState() override;
    void setSelectedState() override;
    void setHoverState() override;
    void setDownState() override;
    void setDisabledState() override;

protected:
    /// Keeps the last colour when there is none.
    void colorText(std::optional<Color> color);

    Ref<Label> _textField;
    std::optional<Color> _upColor;
    std::optional<Color> _selectedColor;
    std::optional<Color> _hoverColor;
    std::optional<Color> _downColor;
    std::optional<Color> _disabledColor;
};

} // namespace corvex
