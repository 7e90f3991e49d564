#pragma once

#include "stage/text/TextLayout.h"

#include <string>
#include <unordered_map>

namespace stage {

class Mesh;
class Texture;

/// A font whose letters are pictures in one texture. Texts that use it are drawn together with other sprites.
class BitmapFont final : public Font {
public:
    /// The texture gets mipmaps. The description is XML with the elements "info", "common", "char" and "kerning". Its
    /// sizes are in the texture's pixels, or in points if the texture says how many make one.
    BitmapFont(Ref<Texture> texture, std::string_view description);
    /// A small font that needs no file.
    static Ref<BitmapFont> mini();

    const std::string& name() const { return _name; }
    /// The picture that the description asks for.
    const std::string& textureName() const { return _textureName; }
    const Ref<Texture>& texture() const { return _texture; }

    double size() const override { return _size; }
    double lineHeight() const override { return _lineHeight; }
    double baseline() const override { return _baseline; }
    bool has(char32_t character) const override { return glyph(character); }
    double advance(char32_t character) const override;
    double kerning(char32_t left, char32_t right) const override;

    /// Adds a quad for each letter to the mesh, which it gives this font's texture.
    TextLayout fill(Mesh& mesh, std::string_view text, const TextFormat& format, double width = unbounded,
        double height = unbounded) const;
    /// The same for a text that is laid out already.
    void fill(Mesh& mesh, const TextLayout& layout, const TextFormat& format) const;

protected:
    /// Disposes the texture.
    void onDispose() override;

private:
    template <class T, class... Args> friend Ref<T> base::make(Args&&... args);

    struct Glyph {
        Rectangle region; // In the texture.
        double x = 0;     // From the pen to the left side.
        double y = 0;     // From the top of the line.
        double advance = 0;
    };

    BitmapFont() = default;
    const Glyph* glyph(char32_t character) const;
    static std::uint64_t pair(char32_t left, char32_t right);

    std::string _name;
    std::string _textureName;
    Ref<Texture> _texture;
    double _size = 0;
    double _lineHeight = 0;
    double _baseline = 0;
    std::unordered_map<char32_t, Glyph> _glyphs;
    std::unordered_map<std::uint64_t, double> _kernings;
};

} // namespace stage
