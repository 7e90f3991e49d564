#include "zezuvuro/ui/widget/MarkedText.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/TextField.h"
#include "corvex/utils/Localization.h"
#include "zezuvuro/core/store/PurchasableItemManager.h"
#include "zezuvuro/ui/widget/costs/prices.h"
#include "zezuvuro/ui/widget/fitInBox.h"

namespace zezuvuro {

namespace {

// As parts of the font's size.
constexpr double MARK_SIDE = 1.5;
constexpr double GAP = 0.2;

} // namespace

MarkedText::Style MarkedText::readFont(const Value& itemDescriptor)
{
    return {.fontFamily = LayoutUtil::getStringValue(itemDescriptor, "fontFamily", "font"),
        .fontSize = LayoutUtil::getNumberValue(itemDescriptor, "fontSize", 38),
        .color = LayoutUtil::getColorValue(itemDescriptor, "fontColor", white),
        .alignment = LayoutUtil::getStringValue(itemDescriptor, "textHAlign", "center"),
        .shrinks = LayoutUtil::getBooleanValue(itemDescriptor, "autoScale", true)};
}

void MarkedText::setup(const Style& style)
{
    _style = style;
    setTouchable(false);
    _line = make<SpriteBase>();
    addChild(_line);
    _words = addField();
    _mark = make<SpriteBase>();
    _line->addChild(_mark);
    _text = addField();
}

Ref<TextField> MarkedText::addField()
{
    const auto field = make<TextField>();
    field->setup(0, 2 * _style.fontSize, "", _style.fontFamily, _style.fontSize, _style.color);
    field->setHAlign("left");
    field->setAutoSize("horizontal");
    field->setY(-_style.fontSize); // The line's origin is the middle of its left end.
    _line->addChild(field);
    return field;
}

void MarkedText::setupFromLayout(const Value& itemDescriptor)
{
    Style style = readFont(itemDescriptor);
    style.width = LayoutUtil::getNumberValue(itemDescriptor, "width", style.width);
    style.height = LayoutUtil::getNumberValue(itemDescriptor, "height", style.height);
    setup(style);
    setMark(LayoutUtil::getStringValue(itemDescriptor, "mark"));
    setTextId(LayoutUtil::getStringValue(itemDescriptor, "locId"));
    SpriteBase::setupFromLayout(itemDescriptor);
}

const std::string& MarkedText::text() const
{
    return _text->text();
}

void MarkedText::setText(const std::string& text)
{
    if (text == _text->text())
        return;
    _text->setText(text);
    arrange();
}

void MarkedText::setTextId(std::string_view stringId, const Value& inserts)
{
    setText(Localization::parse(stringId, inserts));
}

void MarkedText::setMark(const std::string& imageName)
{
    _mark->setImage(imageName);
    arrange();
}

void MarkedText::setWords(const std::string& words)
{
    _words->setText(words);
    arrange();
}

void MarkedText::setPrice(double price, std::string_view currency)
{
    _text->setText(formatPrice(price, currency));
    setMark(price > 0 ? priceIconOf(currency) : "");
}

void MarkedText::setPrice(const PurchasableItemData& product)
{
    setPrice(product.price(), product.currency());
    if (!product.vendorData)
        return;
    const std::string written = product.vendorData->priceString();
    setText(written.empty() ? concat({text(), " ", product.currency()}) : written);
}

void MarkedText::setColor(Color color)
{
    _words->setColor(color);
    _text->setColor(color);
}

void MarkedText::setMarkDesaturated(bool isDesaturated)
{
    _mark->setDesaturated(isDesaturated);
}

void MarkedText::setWidth(double width)
{
    _style.width = width;
    arrange();
}

Rectangle MarkedText::getBounds(const Space& space) const
{
    return getTransformationMatrix(space).transform(Rectangle{0, 0, _style.width, _style.height});
}

void MarkedText::arrange()
{
    _lineWidth = 0;
    const auto append = [this](double width) {
        const double start = _lineWidth > 0 && width > 0 ? _lineWidth + GAP * _style.fontSize : _lineWidth;
        _lineWidth = start + width;
        return start;
    };
    const double side = MARK_SIDE * _style.fontSize;
    _words->setX(append(_words->text().empty() ? 0 : _words->width()));
    if (_mark->image())
        fitInBox(_mark, {append(side), -side / 2 + 1, side, side});
    _text->setX(append(_text->text().empty() ? 0 : _text->width()));

    const double scale = _style.shrinks && _lineWidth > _style.width ? _style.width / _lineWidth : 1;
    const double room = _style.width - _lineWidth * scale;
    _line->setScale(scale);
    _line->setPosition({_style.alignment == "left" ? 0
            : _style.alignment == "right"          ? room
                                                   : room / 2,
        _style.height / 2});
}

} // namespace zezuvuro
