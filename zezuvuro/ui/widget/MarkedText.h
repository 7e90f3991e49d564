#pragma once

#include "corvex/ui/widget/TextField.h"

namespace zezuvuro {

using namespace corvex;

struct PurchasableItemData;

/// One line of a mark and a text, aligned in a box as one: a coin and "250". Words may stand before the mark: "Now",
/// a gem, "3". A line that is too long shrinks. Any text style serves as its layout:
///
///     {"classType": "MarkedText", "id": "duration", "layout": "bodyText", "mark": "mark_time"}
///
/// Layout keys: "mark", "locId", "width", "height", "fontFamily", "fontSize", "fontColor", "textHAlign", "autoScale".
class MarkedText : public SpriteBase {
public:
    struct Style {
        double width = 100;
        double height = 100;
        std::string fontFamily;
        double fontSize = 0;
        Color color = 0;
        std::string alignment = "center";
        bool shrinks = true;
    };
    /// The font keys of a layout item.
    static Style readFont(const Value& itemDescriptor);

    /// For one that no layout describes.
    void setup(const Style& style);
    void setupFromLayout(const Value& itemDescriptor) override;

    const std::string& text() const;
    void setText(const std::string& text);
    void setTextId(std::string_view stringId, const Value& inserts = {});
    /// An empty name shows none.
    void setMark(const std::string& imageName);
    void setWords(const std::string& words);
    /// The currency's mark and the number, or "Free". Real money has its symbol in place of a mark.
    void setPrice(double price, std::string_view currency);
    /// Real money as the platform's store writes it.
    void setPrice(const PurchasableItemData& product);
    void setColor(Color color) override;
    void setMarkDesaturated(bool isDesaturated);

    /// Of what is shown, before it shrinks.
    double lineWidth() const { return _lineWidth; }
    void setWidth(double width) override;
    Rectangle getBounds(const Space& space) const override;

protected:
    Rectangle computeFixedBounds(const Space& space) override { return getBounds(space); }

private:
    Ref<TextField> addField();
    void arrange();

    Style _style;
    Ref<SpriteBase> _line;
    Ref<TextField> _words;
    Ref<SpriteBase> _mark;
    Ref<TextField> _text;
    double _lineWidth = 0;
};

} // namespace zezuvuro
