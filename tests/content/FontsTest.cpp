#include "device/Folder.h"
#include "device/Image.h"
#include "stage/text/BitmapFont.h"
#include "stage/Texture.h"
#include "tests/support/ProjectFiles.h"

#include <gtest/gtest.h>

namespace zezuvuro {

using namespace stage;

/// With too little room, the outline of one letter hides part of the other: "tt" becomes "lt".
TEST(ShippedFonts, keepSmallLettersApart)
{
    for (const std::string file : {"assets/textures/mobile/ui/font.xml", "assets/textures/mobile/ui/plain.xml",
             "embedded/start_font.xml", "embedded/start_plain.xml"}) {
        auto texture = make<Texture>(device::Image{.width = 1, .height = 1, .pixels = {0, 0, 0, 0}});
        const auto font = make<BitmapFont>(texture, device::readFile(projectFile("content/" + file)));
        for (char32_t left = 'a'; left <= 'z'; ++left)
            for (char32_t right = 'a'; right <= 'z'; ++right)
                EXPECT_GE(font->kerning(left, right), -4) << file << ": " << char(left) << char(right);
    }
}

} // namespace zezuvuro
