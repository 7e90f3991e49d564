#pragma once

#include "stage/DisplayObject.h"
#include "stage/text/ShownText.h"

namespace stage {

/// One text in a box. Not touchable by default.
class Label : public DisplayObject {
public:
    Label(double width, double height, std::string_view text, Ref<Font> font, double size, Color color = 0);

    const std::string& text() const { return _text; }
    void setText(std::string_view text);
    const Ref<Font>& font() const { return _font; }
    void setFont(Ref<Font> font);
    /// Size, colour, alignment and the like. Both alignments are centred at first.
    const TextFormat& format() const { return _format; }
    void setFormat(const TextFormat& format);
    void setColor(Color color);
    /// A thin line around the box, in the text's colour.
    bool hasBorder() const { return _hasBorder; }
    void setBorder(bool hasBorder) { _hasBorder = hasBorder; }

    /// The size of the box, not the scale.
    void setWidth(double width) override;
    void setHeight(double height) override;
    const TextLayout& textLayout();
    /// Where the text lies in the box.
    Rectangle textBounds() { return textLayout().bounds; }

    Rectangle getBounds(const Space& space) const override;
    void render(Painter& painter) override;

private:
    void changed();
    void update();

    double _width;
    double _height;
    std::string _text;
    Ref<Font> _font;
    TextFormat _format;
    bool _hasBorder = false;
    bool _isStale = true;
    ShownText _shown;
};

} // namespace stage
