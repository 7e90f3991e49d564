#pragma once

#include "stage/text/TextLayout.h"

#include <memory>
#include <string>

namespace device {
struct Image;
}

namespace stage {

/// A font whose letters are outlines, drawn sharply at any size.
class OutlineFont final : public Font {
public:
    /// From the content of a TrueType or OpenType file.
    explicit OutlineFont(std::string file);
    /// The font that is built into the program, for every family without a font of its own.
    static Ref<OutlineFont> bundled();
    ~OutlineFont() override;

    double size() const override;
    double lineHeight() const override;
    double baseline() const override;
    bool has(char32_t character) const override;
    double advance(char32_t character) const override;
    double kerning(char32_t left, char32_t right) const override;

    /// Draws a text that was laid out with this font on a transparent ground of this size in pixels. The box of the
    /// layout begins at `origin`, in points; what lies outside the picture is cut off.
    device::Image draw(const TextLayout& layout, const TextFormat& format, int width, int height,
        double pixelsPerPoint = 1, Point origin = {}) const;

private:
    struct Face;
    std::unique_ptr<Face> _face;
};

} // namespace stage
