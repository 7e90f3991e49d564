#pragma once

#include "stage/text/TextLayout.h"

#include <memory>

namespace stage {

class DisplayObject;
class Painter;

/// A text on the stage: a mesh of letters with a bitmap font, or a picture that an outline font drew for just the
/// pixels that the window has for it. For objects that show text and draw it themselves.
class ShownText {
public:
    ShownText();
    ~ShownText();

    /// `part` is the part of the layout that may be seen; only that much is drawn with an outline font.
    void set(Ref<Font> font, TextLayout layout, const TextFormat& format, const Rectangle& part);
    const TextLayout& layout() const { return _layout; }
    /// Around the letters as they are drawn with a bitmap font; around the lines with an outline font.
    Rectangle bounds() const;
    /// The layout's 0, 0 comes to `place` in the space of the object that is being drawn.
    void render(Painter& painter, Point place);

private:
    void drawPicture(double pixelsPerPoint);

    Ref<Font> _font;
    TextLayout _layout;
    TextFormat _format;
    Rectangle _part;
    double _pixelsPerPoint = 0; // Resolution of the drawn picture.
    Ref<DisplayObject> _shown;
};

/// A thin line around a box of this size at 0, 0.
void drawFrame(Painter& painter, double width, double height, Color color);

} // namespace stage
