#pragma once

#include "base/Convert.h"
#include "stage/DisplayObject.h"

namespace corvex {

using namespace base;
using namespace stage;

/// The words of layouts, and how their values are read. Only an absent key gives the default; a null or a value of
/// another kind is converted, by the rules in base/Convert.h.
///
/// Classes read all their keys through these readers: while a layout is checked, a key that no class reads is reported
/// as misspelt.
struct LayoutUtil {
    // "style"
    static constexpr std::string_view STYLE_NONE = "none";
    static constexpr std::string_view STYLE_LINEAR_HORIZONTAL = "linearHorizontal";
    static constexpr std::string_view STYLE_LINEAR_VERTICAL = "linearVertical";
    static constexpr std::string_view STYLE_RELATIVE = "relative";
    // "hAlign", "vAlign" and the alignments of texts
    static constexpr std::string_view ALIGN_LEFT = "left";
    static constexpr std::string_view ALIGN_CENTER = "center";
    static constexpr std::string_view ALIGN_RIGHT = "right";
    static constexpr std::string_view ALIGN_TOP = "top";
    static constexpr std::string_view ALIGN_BOTTOM = "bottom";
    // "orientation"
    static constexpr std::string_view ORIENTATION_HORIZONTAL = "horizontal";
    static constexpr std::string_view ORIENTATION_VERTICAL = "vertical";
    // "autoSize"
    static constexpr std::string_view AUTOSIZE_HORIZONTAL = "horizontal";
    static constexpr std::string_view AUTOSIZE_VERTICAL = "vertical";
    static constexpr std::string_view AUTOSIZE_BOTH_DIRECTIONS = "bothDirections";
    // "direction", "tooltipPosition"
    static constexpr std::string_view DIR_RIGHT = "right";
    static constexpr std::string_view DIR_LEFT = "left";
    static constexpr std::string_view DIR_UP = "up";
    static constexpr std::string_view DIR_DOWN = "down";
    // "tooltipMode"
    static constexpr std::string_view TOOLTIP_MODE_STATIC = "static";
    static constexpr std::string_view TOOLTIP_MODE_MOUSE = "mouse";

    /// The value as it stands.
    static Value getValue(const Value& descriptor, std::string_view key);
    /// Whether the key is there, whatever it holds.
    static bool hasValue(const Value& descriptor, std::string_view key);
    static std::int32_t getIntValue(const Value& descriptor, std::string_view key, std::int32_t otherwise = 0);
    static double getNumberValue(const Value& descriptor, std::string_view key, double otherwise = 0);
    static std::string getStringValue(const Value& descriptor, std::string_view key, std::string_view otherwise = "");
    /// Every text but the empty one is true, even "false".
    static bool getBooleanValue(const Value& descriptor, std::string_view key, bool otherwise = false);
    /// "#FF8800", or the name of a colour with a meaning. Throws for anything but a text.
    static Color getColorValue(const Value& descriptor, std::string_view key, Color otherwise = 0);
    static Color readColor(std::string_view text);
    /// {"x": 3, "y": 4}
    static Point getPointValue(const Value& descriptor, std::string_view key);
    static Point readPoint(const Value& point);
    /// {"x": 0, "y": 0, "width": 100, "height": 50}. Without a width or a height both sizes come from "percentWidth"
    /// and "percentHeight" of the stage.
    static std::optional<Rectangle> getRectValue(
        const Value& descriptor, std::string_view key, std::optional<Rectangle> otherwise = {});
    /// The list itself, no copy. Anything else gives the default.
    static Value getArrayValue(const Value& descriptor, std::string_view key, const Value& otherwise = {});
    static Value getDictionaryValue(const Value& descriptor, std::string_view key);

    // Whatever the case of their letters.
    static bool isValidHorizontalAlignment(std::string_view text);
    static bool isValidVerticalAlignment(std::string_view text);
    static bool isValidDirection(std::string_view text);
    static bool isValidTooltipMode(std::string_view text);

    /// The object that a path such as "panel.icon" leads to from `start`; "<this>" stays, "<parent>" goes up. What is
    /// not there is logged and gives none.
    static Ref<DisplayObject> parseTargetString(std::string_view path, const Ref<DisplayObject>& start);
};

/// Notes which keys of one layout item are read while it exists.
class LayoutKeyWatch {
public:
    explicit LayoutKeyWatch(const Value& descriptor);
    ~LayoutKeyWatch();
    LayoutKeyWatch(const LayoutKeyWatch&) = delete;

    void noteRead(std::string_view key);
    /// The descriptor's keys that were never read, in their order.
    std::vector<std::string> unreadKeys() const;

private:
    friend struct LayoutUtil;

    Value _descriptor;
    std::vector<Name> _read;
    LayoutKeyWatch* _outer;
};

} // namespace corvex
