#pragma once

#include "corvex/ui/SpriteBase.h"
#include "stage/text/ShownText.h"

namespace corvex {

/// One text in a box: every label, counter and title of a layout.
///
/// The FontRegistry decides how it is drawn: with a bitmap font if the family has one for the size, else with the
/// outline font. That choice is made when the family or the size is set. The text is laid out when it is drawn or
/// measured next, however often it changed before. It takes no children, and no touches unless it is told to.
class TextField : public SpriteBase {
public:
    TextField();

    /// For fields that no layout describes. `fontLeading` and `fontMonospacing` are in points of the assets' full size.
    void setup(double width, double height, std::string_view content, const std::string& fontFamily = "Arial",
        double fontSize = 14, Color fontColor = 0, int fontLeading = 0, int fontKerningValue = 0,
        int fontMonospacing = 0);
    void setupFromLayout(const Value& itemDescriptor) override;

    const std::string& text() const { return _text; }
    virtual void setText(const std::string& text);
    /// Shows the text of this id, with inserts in place of their names in braces.
    virtual void setTextId(std::string_view stringId, const Value& inserts = {});
    /// Also gives back the layout's size to a box that has grown with its text.
    virtual void setTextString(const std::string& text);

    const std::string& fontName() const { return _fontName; }
    void setFontName(const std::string& family);
    double fontSize() const { return _format.size; }
    void setFontSize(double size);
    Color color() const { return _format.color; }
    void setColor(Color color) override;
    /// Of the text in its box: "left", "center", "right"; "top", "center", "bottom". Throws for any other word.
    const std::string& hAlign() const { return _hAlign; }
    void setHAlign(const std::string& alignment);
    const std::string& vAlign() const { return _vAlign; }
    void setVAlign(const std::string& alignment);
    /// Shrinks the text until it fits.
    bool autoScale() const { return _format.autoScale; }
    void setAutoScale(bool autoScale);
    /// The sides of the box that follow the text: "horizontal", "vertical", "bothDirections"; none for other words.
    const std::string& autoSize() const { return _autoSize; }
    void setAutoSize(const std::string& autoSize);

    /// More room between lines. The setters of this and the next take points of the assets' full size.
    double leading() const { return _format.leading; }
    void setLeading(double leading);
    /// Above 0 every letter of a bitmap font takes this much room, at the font's own size.
    double monospacing() const { return _format.monospacing; }
    void setMonospacing(double monospacing);
    /// More room between letters.
    double kerningValue() const { return _format.letterSpacing; }
    void setKerningValue(int letterSpacing);
    /// Whether the font moves some pairs of letters together.
    bool kerning() const { return _format.hasKerning; }
    void setKerning(bool hasKerning);
    // For the outline font only.
    bool bold() const { return _format.bold; }
    void setBold(bool isBold);
    bool italic() const { return _format.italic; }
    void setItalic(bool isItalic);
    bool underline() const { return _format.underline; }
    void setUnderline(bool isUnderlined);

    /// A thin line around the box, in the text's colour.
    bool border() const { return _hasBorder; }
    void setBorder(bool hasBorder) { _hasBorder = hasBorder; }

    /// Where the drawn text lies in the box.
    Rectangle textBounds() const;
    /// The letters as they are drawn, at the size that auto-scaling chose.
    const TextLayout& textLayout() const;
    /// A field with the same text, font, place and box.
    Ref<TextField> clone() const;

    /// Size of the box, whatever the scale.
    void setWidth(double width) override;
    void setHeight(double height) override;
    Rectangle getBounds(const Space& space) const override;
    Ref<DisplayObject> hitTest(Point local) override;
    void render(Painter& painter) override;

protected:
    double _width = 0; ///< As the layout has it.
    double _height = 0;

private:
    template <class T> void change(T& property, const T& value);
    void chooseFont();
    void layOut() const;
    bool growsInWidth() const { return _autoSize == "horizontal" || _autoSize == "bothDirections"; }
    bool growsInHeight() const { return _autoSize == "vertical" || _autoSize == "bothDirections"; }

    std::string _text;
    std::string _fontName;
    std::string _hAlign = "center";
    std::string _vAlign = "center";
    std::string _autoSize = "none";
    TextFormat _format;
    Ref<Font> _font; // None before setup().
    double _margin = 0;
    bool _hasBorder = false;

    // What layOut() finds out.
    mutable bool _isStale = true;
    mutable double _boxWidth = 0;
    mutable double _boxHeight = 0;
    mutable Rectangle _textBounds;
    mutable ShownText _shown;
};

} // namespace corvex
