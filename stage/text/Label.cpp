#include "stage/text/Label.h"

#include "base/Text.h"
#include "stage/Painter.h"

namespace stage {

Label::Label(double width, double height, std::string_view text, Ref<Font> font, double size, Color color)
    : _width(width), _height(height), _text(text), _font(std::move(font))
{
    _format.size = size;
    _format.color = color;
    _format.horizontalAlign = HorizontalAlign::center;
    _format.verticalAlign = VerticalAlign::center;
    DisplayObject::setTouchable(false);
}

void Label::setText(std::string_view text)
{
    if (_text == text)
        return;
    _text = text;
    changed();
}

void Label::setFont(Ref<Font> font)
{
    _font = std::move(font);
    changed();
}

void Label::setFormat(const TextFormat& format)
{
    _format = format;
    changed();
}

void Label::setColor(Color color)
{
    if (_format.color == color)
        return;
    _format.color = color;
    changed();
}

void Label::setWidth(double width)
{
    _width = width;
    changed();
}

void Label::setHeight(double height)
{
    _height = height;
    changed();
}

void Label::changed()
{
    _isStale = true;
    setRequiresRedraw();
}

void Label::update()
{
    if (!_isStale)
        return;
    _isStale = false;
    TextLayout layout = layOutText(*_font, toUtf32(_text), _format, _width, _height);
    // Slanted letters and accents reach out of their lines.
    double margin = _format.size / 2;
    Rectangle part = layout.bounds;
    part = {part.x - margin, part.y - margin, part.width + 2 * margin, part.height + 2 * margin};
    _shown.set(_font, std::move(layout), _format, part);
}

const TextLayout& Label::textLayout()
{
    update();
    return _shown.layout();
}

Rectangle Label::getBounds(const Space& space) const
{
    return getTransformationMatrix(space).transform(Rectangle{0, 0, _width, _height});
}

void Label::render(Painter& painter)
{
    update();
    _shown.render(painter, {});
    if (_hasBorder)
        drawFrame(painter, _width, _height, _format.color);
}

} // namespace stage
