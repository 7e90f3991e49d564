#pragma once

#include "corvex/ui/SpriteBase.h"

namespace stage {
class InputField;
}

namespace corvex {

/// A text that the player writes, on a coloured ground. Listen to the player's input, and set most properties, on
/// textInput(). While it is empty and has no focus, it shows its prompt; that is real text, which getText()
/// gives back.
class TextInput : public SpriteBase {
public:
    TextInput();

    void setupFromLayout(const Value& itemDescriptor) override;
    /// For inputs that no layout describes. A second call makes a new control; the old one's text is lost.
    void setup(double width, double height, std::string_view content, double fontSize = 14, Color fontColor = 0);

    const Ref<InputField>& textInput() const { return _textInput; }
    /// A text id, or a text that is ready.
    const std::string& prompt() const { return _prompt; }
    virtual void setPrompt(const std::string& prompt) { _prompt = prompt; }

    virtual void setTextId(std::string_view stringId, const Value& inserts = {});
    virtual void setTextString(const std::string& text);
    virtual std::string getText() const;

protected:
    virtual void onFocusIn();
    virtual void onFocusOut();

    Ref<InputField> _textInput;
    std::string _prompt;
    bool _wordWrap = false;
    int _maxChars = 0; ///< 0 for any number.
    Ref<Quad> _bg;
    std::string _textAlign = "left";
};

} // namespace corvex
