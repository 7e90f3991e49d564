#include "corvex/ui/widget/TextInput.h"

#include "corvex/ui/FontRegistry.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/utils/Localization.h"
#include "stage/Quad.h"
#include "stage/text/InputField.h"
#include "stage/text/OutlineFont.h"

namespace corvex {

TextInput::TextInput()
{
    _allowChildren = false;
}

void TextInput::setupFromLayout(const Value& itemDescriptor)
{
    SpriteBase::setupFromLayout(itemDescriptor);
    auto text = [&](std::string_view key, std::string_view otherwise) {
        return LayoutUtil::getStringValue(itemDescriptor, key, otherwise);
    };
    auto number = [&](std::string_view key, double otherwise) {
        return LayoutUtil::getNumberValue(itemDescriptor, key, otherwise);
    };
    _prompt = text("prompt", "");
    _wordWrap = LayoutUtil::getBooleanValue(itemDescriptor, "wordWrap", true);
    _maxChars = LayoutUtil::getIntValue(itemDescriptor, "maxChars", 0);
    _textAlign = text("textHAlign", "left");
    const std::string textId = text("locId", "");
    const double width = number("width", 100);
    const double height = number("height", 100);

    _bg = make<Quad>(width, height, LayoutUtil::getColorValue(itemDescriptor, "backgroundColor", white));
    _bg->setAlpha(number("backgroundAlpha", 1));
    addChild(_bg);
    setup(width, height, Localization::translate(textId.empty() ? _prompt : textId),
        LayoutUtil::getIntValue(itemDescriptor, "fontSize", 14),
        LayoutUtil::getColorValue(itemDescriptor, "fontColor", 0));
}

void TextInput::setup(double width, double height, std::string_view content, double fontSize, Color fontColor)
{
    if (_textInput)
        _textInput->removeFromParent(Then::dispose);
    TextFormat format = InputField::defaultFormat();
    format.size = fontSize;
    format.color = fontColor;
    format.wrapsWords = _wordWrap;
    format.horizontalAlign = horizontalAlignNamed(_textAlign).value_or(HorizontalAlign::left);
    // Players write letters that the game's bitmap fonts do not have.
    _textInput = make<InputField>(width, height, FontRegistry::instance()->outlineFont(), format);
    _textInput->setText(content);
    _textInput->setMaxChars(_maxChars);
    _textInput->listen(InputField::focusIn, method<&TextInput::onFocusIn>(this));
    _textInput->listen(InputField::focusOut, method<&TextInput::onFocusOut>(this));
    addChild(_textInput);
}

void TextInput::setTextId(std::string_view stringId, const Value& inserts)
{
    setTextString(Localization::parse(stringId, inserts));
}

void TextInput::setTextString(const std::string& text)
{
    _textInput->setText(text);
}

std::string TextInput::getText() const
{
    return _textInput->text();
}

void TextInput::onFocusIn()
{
    if (!_prompt.empty() && getText() == Localization::translate(_prompt))
        setTextString("");
}

void TextInput::onFocusOut()
{
    if (!_prompt.empty() && getText().empty())
        setTextId(_prompt);
}

} // namespace corvex
