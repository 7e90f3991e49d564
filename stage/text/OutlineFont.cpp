#include "stage/text/OutlineFont.h"

#include "base/Error.h"
#include "device/Image.h"
#include "embedded/fredokaFont.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_ADVANCES_H
#include FT_OUTLINE_H

#include <cmath>
#include <unordered_map>
#include <vector>

namespace stage {

namespace {

constexpr double slant = 0.2;

long to26Dot6(double pixels)
{
    return std::lround(pixels * 64);
}

/// Colours a picture from its top left corner on, with coverage on top of what is there.
class Ink {
public:
    Ink(device::Image& image, Color color)
        : _image(image), _red(color >> 16 & 255), _green(color >> 8 & 255), _blue(color & 255)
    {
    }

    void put(int x, int y, unsigned coverage)
    {
        if (x < 0 || y < 0 || x >= _image.width || y >= _image.height || coverage == 0)
            return;
        std::uint8_t* pixel = &_image.pixels[(std::size_t(y) * std::size_t(_image.width) + std::size_t(x)) * 4];
        const unsigned ink[] = {_red, _green, _blue, 255};
        for (int i = 0; i < 4; ++i)
            pixel[i] = static_cast<std::uint8_t>((ink[i] * coverage + pixel[i] * (255 - coverage) + 127) / 255);
    }

private:
    device::Image& _image;
    unsigned _red, _green, _blue;
};

} // namespace

struct OutlineFont::Face {
    /// A letter as it is drawn, with the coverage of each pixel.
    struct Stamp {
        int x = 0, y = 0; ///< Of its top left corner, from the pen on the baseline.
        int width = 0, height = 0;
        std::vector<std::uint8_t> coverage;
    };

    explicit Face(std::string bytes) : file(std::move(bytes))
    {
        if (FT_Init_FreeType(&library))
            throw Error("The font library does not start.");
        if (FT_New_Memory_Face(
                library, reinterpret_cast<const FT_Byte*>(file.data()), static_cast<FT_Long>(file.size()), 0, &face)
            || !FT_IS_SCALABLE(face)) {
            FT_Done_FreeType(library);
            throw Error("A font of ", file.size(), " bytes cannot be read.");
        }
    }
    ~Face() { FT_Done_FreeType(library); } // With the face.
    Face(const Face&) = delete;

    /// `quarter` is how many quarters of a pixel the letter stands right of a whole one.
    const Stamp& stamp(char32_t character, double pixelSize, int quarter, const TextFormat& format);

    std::string file; // The library reads from it whenever it needs a letter.
    FT_Library library = nullptr;
    FT_Face face = nullptr;

private:
    static constexpr std::size_t maxStamps = 2000; // About 500 KB.

    Stamp makeStamp(char32_t character, double pixelSize, int quarter, const TextFormat& format);

    std::unordered_map<std::uint64_t, Stamp> _stamps;
};

const OutlineFont::Face::Stamp& OutlineFont::Face::stamp(
    char32_t character, double pixelSize, int quarter, const TextFormat& format)
{
    std::uint64_t key = character;
    key = key << 20 | static_cast<std::uint64_t>(to26Dot6(pixelSize));
    key = key << 4 | static_cast<std::uint64_t>(quarter << 2 | int(format.bold) << 1 | int(format.italic));
    if (_stamps.size() >= maxStamps && !_stamps.contains(key))
        _stamps.clear();
    auto [place, isNew] = _stamps.try_emplace(key);
    if (isNew)
        place->second = makeStamp(character, pixelSize, quarter, format);
    return place->second;
}

OutlineFont::Face::Stamp OutlineFont::Face::makeStamp(
    char32_t character, double pixelSize, int quarter, const TextFormat& format)
{
    if (FT_Set_Char_Size(face, 0, std::max(to26Dot6(pixelSize), 1l), 72, 72)
        || FT_Load_Char(face, character, FT_LOAD_NO_BITMAP | FT_LOAD_TARGET_LIGHT))
        return {};
    FT_Outline* outline = &face->glyph->outline;
    if (format.bold)
        FT_Outline_Embolden(outline, to26Dot6(pixelSize * TextFormat::boldness));
    if (format.italic) {
        FT_Matrix matrix{0x10000, static_cast<FT_Fixed>(slant * 0x10000), 0, 0x10000};
        FT_Outline_Transform(outline, &matrix);
    }
    FT_Outline_Translate(outline, quarter * 16, 0);
    if (FT_Render_Glyph(face->glyph, FT_RENDER_MODE_NORMAL))
        return {};

    const FT_Bitmap& bitmap = face->glyph->bitmap;
    Stamp stamp{face->glyph->bitmap_left, -face->glyph->bitmap_top, int(bitmap.width), int(bitmap.rows), {}};
    for (int row = 0; row < stamp.height; ++row) {
        const unsigned char* begin = bitmap.buffer + row * bitmap.pitch;
        stamp.coverage.insert(stamp.coverage.end(), begin, begin + stamp.width);
    }
    return stamp;
}

OutlineFont::OutlineFont(std::string file) : _face(std::make_unique<Face>(std::move(file))) {}

OutlineFont::~OutlineFont() = default;

Ref<OutlineFont> OutlineFont::bundled()
{
    return make<OutlineFont>(std::string(reinterpret_cast<const char*>(fredokaFont), sizeof fredokaFont));
}

double OutlineFont::size() const
{
    return _face->face->units_per_EM;
}

double OutlineFont::lineHeight() const
{
    return _face->face->height;
}

double OutlineFont::baseline() const
{
    return _face->face->ascender;
}

bool OutlineFont::has(char32_t character) const
{
    return FT_Get_Char_Index(_face->face, character);
}

double OutlineFont::advance(char32_t character) const
{
    FT_Fixed advance = 0;
    FT_Get_Advance(_face->face, FT_Get_Char_Index(_face->face, character), FT_LOAD_NO_SCALE, &advance);
    return static_cast<double>(advance);
}

double OutlineFont::kerning(char32_t left, char32_t right) const
{
    FT_Face face = _face->face;
    FT_Vector kerning{};
    if (FT_HAS_KERNING(face))
        FT_Get_Kerning(
            face, FT_Get_Char_Index(face, left), FT_Get_Char_Index(face, right), FT_KERNING_UNSCALED, &kerning);
    return static_cast<double>(kerning.x);
}

device::Image OutlineFont::draw(const TextLayout& layout, const TextFormat& format, int width, int height,
    double pixelsPerPoint, Point origin) const
{
    device::Image image{.width = width, .height = height, .pixels = {}};
    image.pixels.resize(std::size_t(width) * std::size_t(height) * 4);
    Ink ink(image, !layout.fits && format.overflowColor ? *format.overflowColor : format.color);

    double pixelSize = layout.size * pixelsPerPoint;
    for (const TextLayout::Line& line : layout.lines) {
        // On a whole pixel, or the letters would be blurred above and below.
        int baseline = static_cast<int>(std::lround((origin.y + line.y + layout.baseline) * pixelsPerPoint));
        if (baseline < -pixelSize || baseline > height + 2 * pixelSize) // Wholly outside.
            continue;
        for (std::size_t i = line.begin; i < line.end; ++i) {
            const TextLayout::Letter& letter = layout.letters[i];
            if (letter.character <= ' ')
                continue;
            int quarters = static_cast<int>(std::lround((origin.x + letter.x) * pixelsPerPoint * 4));
            const Face::Stamp& stamp = _face->stamp(letter.character, pixelSize, quarters & 3, format);
            auto coverage = stamp.coverage.begin();
            for (int y = baseline + stamp.y; y < baseline + stamp.y + stamp.height; ++y)
                for (int x = 0; x < stamp.width; ++x)
                    ink.put((quarters >> 2) + stamp.x + x, y, *coverage++);
        }
        if (format.underline) {
            const FT_Face face = _face->face;
            double pixelsPerUnit = pixelSize / size();
            int thickness = std::max(1, static_cast<int>(std::lround(face->underline_thickness * pixelsPerUnit)));
            int top =
                baseline - static_cast<int>(std::lround(face->underline_position * pixelsPerUnit)) - thickness / 2;
            int left = static_cast<int>(std::lround((origin.x + line.x) * pixelsPerPoint));
            int right = static_cast<int>(std::lround((origin.x + line.x + line.width) * pixelsPerPoint));
            for (int y = top; y < top + thickness; ++y)
                for (int x = left; x < right; ++x)
                    ink.put(x, y, 255);
        }
    }
    return image;
}

} // namespace stage
