#include "corvex/ui/widget/TextField.h"

#include "corvex/core/assets/AssetManager.h"
#include "corvex/Corvex.h"
#include "corvex/ui/FontRegistry.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/utils/Localization.h"
#include "stage/text/BitmapFont.h"

#include <algorithm>
#include <cmath>

namespace corvex {

namespace {

/// Between the box and a text that the outline font draws.
constexpr double outlineMargin = 2;

double forContentScale(double length)
{
    return toInt32(length / AssetManager::scaleFactor());
}

} // namespace

TextField::TextField()
{
    _allowChildren = false;
    DisplayObject::setTouchable(false);
}

void TextField::setup(double width, double height, std::string_view content, const std::string& fontFamily,
    double fontSize, Color fontColor, int fontLeading, int fontKerningValue, int fontMonospacing)
{
    _text = content;
    _fontName = fontFamily;
    _hAlign = _vAlign = "center";
    _autoSize = "none";
    _format.size = fontSize;
    _format.color = fontColor;
    _format.horizontalAlign = HorizontalAlign::center;
    _format.verticalAlign = VerticalAlign::center;
    _format.hasKerning = true;
    _format.leading = forContentScale(fontLeading);
    _format.monospacing = forContentScale(fontMonospacing);
    _format.letterSpacing = fontKerningValue;
    if (Corvex::platformProperties().isDevelopment())
        _format.overflowColor = 0xFF00FF; // Texts that do not fit their box catch the eye.
    chooseFont();
    setWidth(width);
    setHeight(height);
}

void TextField::setupFromLayout(const Value& itemDescriptor)
{
    auto text = [&](std::string_view key, std::string_view otherwise) {
        return LayoutUtil::getStringValue(itemDescriptor, key, otherwise);
    };
    auto number = [&](std::string_view key, double otherwise) {
        return LayoutUtil::getNumberValue(itemDescriptor, key, otherwise);
    };
    const std::string textId = text("locId", "");
    _width = number("width", 100);
    _height = number("height", 100);
    setup(_width, _height, textId.empty() ? "" : Localization::translate(textId), text("fontFamily", "Arial"),
        LayoutUtil::getIntValue(itemDescriptor, "fontSize", 14),
        LayoutUtil::getColorValue(itemDescriptor, "fontColor", 0),
        LayoutUtil::getIntValue(itemDescriptor, "fontLeading", 0),
        LayoutUtil::getIntValue(itemDescriptor, "fontKerningValue", 0),
        LayoutUtil::getIntValue(itemDescriptor, "fontMonospacing", 0));
    setBorder(LayoutUtil::getBooleanValue(itemDescriptor, "border", false));
    setAutoScale(LayoutUtil::getBooleanValue(itemDescriptor, "autoScale", false));
    setAutoSize(text("autoSize", "none"));
    setHAlign(text("textHAlign", "center"));
    setVAlign(text("textVAlign", "center"));
    SpriteBase::setupFromLayout(itemDescriptor);
}

template <class T> void TextField::change(T& property, const T& value)
{
    if (property == value)
        return;
    property = value;
    _isStale = true;
    setRequiresRedraw();
}

void TextField::setText(const std::string& text)
{
    change(_text, text);
}

void TextField::setTextId(std::string_view stringId, const Value& inserts)
{
    setText(Localization::parse(stringId, inserts));
}

void TextField::setTextString(const std::string& text)
{
    setText(text);
    setHeight(_height);
    setWidth(_width);
}

void TextField::setFontName(const std::string& family)
{
    change(_fontName, family);
    chooseFont();
}

void TextField::setFontSize(double size)
{
    change(_format.size, size);
    chooseFont();
}

void TextField::chooseFont()
{
    Ref<Font> font = FontRegistry::instance()->getFont(_fontName, toInt32(_format.size));
    _margin = as<BitmapFont>(font) ? 0 : outlineMargin;
    change(_font, font);
}

void TextField::setColor(Color color)
{
    change(_format.color, color);
}

void TextField::setHAlign(const std::string& alignment)
{
    std::optional<HorizontalAlign> align = horizontalAlignNamed(alignment);
    if (!align)
        throw ArgumentError("Invalid horizontal align: ", alignment);
    _hAlign = alignment;
    change(_format.horizontalAlign, *align);
}

void TextField::setVAlign(const std::string& alignment)
{
    std::optional<VerticalAlign> align = verticalAlignNamed(alignment);
    if (!align)
        throw ArgumentError("Invalid vertical align: ", alignment);
    _vAlign = alignment;
    change(_format.verticalAlign, *align);
}

void TextField::setAutoScale(bool autoScale)
{
    change(_format.autoScale, autoScale);
}

void TextField::setAutoSize(const std::string& autoSize)
{
    change(_autoSize, autoSize);
}

void TextField::setLeading(double leading)
{
    change(_format.leading, forContentScale(leading));
}

void TextField::setMonospacing(double monospacing)
{
    change(_format.monospacing, forContentScale(monospacing));
}

void TextField::setKerningValue(int letterSpacing)
{
    change(_format.letterSpacing, double(letterSpacing));
}

void TextField::setKerning(bool hasKerning)
{
    change(_format.hasKerning, hasKerning);
}

void TextField::setBold(bool isBold)
{
    change(_format.bold, isBold);
}

void TextField::setItalic(bool isItalic)
{
    change(_format.italic, isItalic);
}

void TextField::setUnderline(bool isUnderlined)
{
    change(_format.underline, isUnderlined);
}

void TextField::setWidth(double width)
{
    change(_boxWidth, width);
    _isStale = true; // The text may have changed this side last.
    cullDirty();
}

void TextField::setHeight(double height)
{
    change(_boxHeight, height);
    _isStale = true;
    cullDirty();
}

void TextField::layOut() const
{
    if (!_isStale || !_font)
        return;
    _isStale = false;
    Ref<CharacterMapping> mapping = FontRegistry::instance()->getCharacterMapping(_fontName);
    const std::u32string shown = toUtf32(mapping ? mapping->applyMapping(_text) : _text);
    auto room = [this](double side, bool grows) { return grows ? unbounded : std::max(side - 2 * _margin, 0.0); };
    TextLayout layout =
        layOutText(*_font, shown, _format, room(_boxWidth, growsInWidth()), room(_boxHeight, growsInHeight()));

    const double overhang = _format.size / 2; // Slanted letters and accents reach out of their lines.
    Rectangle part = layout.bounds;
    part = {part.x - overhang, part.y - overhang, part.width + 2 * overhang, part.height + 2 * overhang};
    const double scale = layout.size / _font->size();
    _shown.set(_font, std::move(layout), _format, part);

    const Rectangle letters = _shown.bounds();
    _textBounds = {letters.x + _margin, letters.y + _margin, letters.width, letters.height};
    const bool isOutline = _margin > 0;
    if (growsInWidth() && isOutline)
        _boxWidth = std::ceil(letters.width + 5);
    else if (growsInWidth() && _format.monospacing > 0)
        _boxWidth = _format.monospacing * static_cast<double>(shown.size()) * scale;
    else if (growsInWidth())
        _boxWidth = letters.right();
    if (growsInHeight())
        _boxHeight = isOutline ? std::ceil(letters.height + 4) : letters.bottom();
}

Rectangle TextField::textBounds() const
{
    layOut();
    return _textBounds;
}

const TextLayout& TextField::textLayout() const
{
    layOut();
    return _shown.layout();
}

Rectangle TextField::getBounds(const Space& space) const
{
    if (growsInWidth() || growsInHeight())
        layOut();
    return getTransformationMatrix(space).transform(Rectangle{0, 0, _boxWidth, _boxHeight});
}

Ref<DisplayObject> TextField::hitTest(Point local)
{
    const bool isHit = takesTouchesAt(local) && getBounds(this).contains(local);
    return isHit ? this : nullptr;
}

void TextField::render(Painter& painter)
{
    layOut();
    _shown.render(painter, {_margin, _margin});
    if (_hasBorder)
        drawFrame(painter, _boxWidth, _boxHeight, _format.color);
    SpriteBase::render(painter);
}

Ref<TextField> TextField::clone() const
{
    auto twin = make<TextField>();
    twin->setup(_boxWidth, _boxHeight, _text, _fontName, _format.size, _format.color);
    twin->_format.leading = _format.leading;
    twin->_format.letterSpacing = _format.letterSpacing;
    twin->_format.monospacing = _format.monospacing;
    twin->setHAlign(_hAlign);
    twin->setPosition(position());
    twin->setPivotX(pivotX());
    twin->setPivotY(pivotY());
    twin->setScaleX(scaleX());
    twin->setScaleY(scaleY());
    twin->setRotation(rotation());
    return twin;
}

} // namespace corvex
