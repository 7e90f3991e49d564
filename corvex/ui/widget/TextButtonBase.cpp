#include "corvex/ui/widget/TextButtonBase.h"

#include "corvex/ui/FontRegistry.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/utils/Localization.h"
#include "stage/text/Label.h"

namespace corvex {

void TextButtonBase::setupFromLayout(const Value& itemDescriptor)
{
    auto text = [&](std::string_view key, std::string_view otherwise) {
        return LayoutUtil::getStringValue(itemDescriptor, key, otherwise);
    };
    auto number = [&](std::string_view key, double otherwise) {
        return LayoutUtil::getNumberValue(itemDescriptor, key, otherwise);
    };
    auto flag = [&](std::string_view key) { return LayoutUtil::getBooleanValue(itemDescriptor, key, false); };
    auto color = [&](std::string_view key) -> std::optional<Color> {
        if (!LayoutUtil::hasValue(itemDescriptor, key))
            return {};
        return LayoutUtil::getColorValue(itemDescriptor, key, 0);
    };

    _upColor = LayoutUtil::getColorValue(itemDescriptor, "fontColor", 0);
    _selectedColor = color("fontSelectedColor");
    _hoverColor = color("fontHoverColor");
    _downColor = color("fontDownColor");
    _disabledColor = color("fontDisabledColor");

    const double size = number("fontSize", 14);
    Ref<Font> font = FontRegistry::instance()->getFont(text("fontFamily", "Arial"), toInt32(size));
    const double widthBetweenMargins = number("width", 0) - 2 * number("textXOffset", 0);
    _textField = make<Label>(number("textWidth", widthBetweenMargins > 0 ? widthBetweenMargins : 100),
        number("textHeight", 100), Localization::translate(text("locId", "")), font, size, *_upColor);
    TextFormat format = _textField->format();
    format.autoScale = flag("autoScale");
    format.horizontalAlign = horizontalAlignNamed(text("textHAlign", "center")).value_or(HorizontalAlign::center);
    format.verticalAlign = verticalAlignNamed(text("textVAlign", "center")).value_or(VerticalAlign::center);
    _textField->setFormat(format);
    _textField->setBorder(flag("border"));
    _textField->setX(number("textXOffset", 0));
    _textField->setY(number("textYOffset", 0));
    _textField->setScaleX(number("textScaleX", 1));
    _textField->setScaleY(number("textScaleY", 1));
    _textField->setTouchable(!LayoutUtil::hasValue(itemDescriptor, "upAsset")); // Without a picture the text is tapped.
    ButtonBase::setupFromLayout(itemDescriptor);
}

void TextButtonBase::init()
{
    ButtonBase::init();
    addChild(_textField);
}

void TextButtonBase::setTextId(std::string_view stringId, const Value& inserts)
{
    setTextString(Localization::parse(stringId, inserts));
}

void TextButtonBase::setTextString(const std::string& text)
{
    _textField->setText(text);
}

std::string TextButtonBase::getText() const
{
    return _textField->text();
}

void TextButtonBase::colorText(std::optional<Color> color)
{
    if (color)
        _textField->setColor(*color);
}

void TextButtonBase::setUpState()
{
    colorText(_upColor);
    ButtonBase::setUpState();
}

void TextButtonBase::setSelectedState()
{
    colorText(_selectedColor);
    ButtonBase::setSelectedState();
}

void TextButtonBase::setHoverState()
{
    colorText(_hoverColor);
    ButtonBase::setHoverState();
}

void TextButtonBase::setDownState()
{
    colorText(_downColor);
    ButtonBase::setDownState();
}

void TextButtonBase::setDisabledState()
{
    colorText(_disabledColor);
    ButtonBase::setDisabledState();
}

} // namespace corvex
