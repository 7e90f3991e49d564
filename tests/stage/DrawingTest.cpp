#include "stage/Filter.h"
#include "stage/Image.h"
#include "stage/Mesh.h"
#include "stage/StatisticsPanel.h"
#include "stage/text/Label.h"
#include "stage/TextureAtlas.h"

#include "tests/support/FailureRecorder.h"
#include "tests/support/HeadlessGame.h"

#include <gmock/gmock.h>
#include <numbers>

namespace stage {
namespace {

constexpr Color red = 0xFF0000, green = 0x00FF00, blue = 0x0000FF, black = 0;

/// A texture of plain fields, each `size` pixels wide and high, from rows of colours.
device::Image fields(int size, const std::vector<std::vector<Color>>& rows)
{
    device::Image image{size * int(rows.front().size()), size * int(rows.size()), {}};
    for (const auto& row : rows)
        for (int y = 0; y < size; ++y)
            for (const Color color : row)
                for (int x = 0; x < size; ++x)
                    for (const Color channel : {color >> 16, color >> 8, color, 255u})
                        image.pixels.push_back(static_cast<std::uint8_t>(channel));
    return image;
}

class Drawing : public testing::Test {
protected:
    Ref<Quad> addQuad(const Rectangle& place, Color color, const Ref<Container>& parent)
    {
        auto quad = make<Quad>(place.width, place.height, color);
        quad->setX(place.x);
        quad->setY(place.y);
        parent->addChild(quad);
        return quad;
    }
    Ref<Quad> addQuad(const Rectangle& place, Color color) { return addQuad(place, color, game.stage); }
    Ref<Image> addImage(const Ref<Texture>& texture, double x, double y)
    {
        auto image = make<Image>(texture);
        image->setX(x);
        image->setY(y);
        game.stage->addChild(image);
        return image;
    }
    void expectColor(double x, double y, Color expected, const std::string& what = "")
    {
        const Color color = game.colorAt(x, y);
        for (const int shift : {16, 8, 0})
            EXPECT_NEAR(int(color >> shift & 255), int(expected >> shift & 255), 2)
                << what << " at " << x << ", " << y << ", channel " << shift;
    }

    HeadlessGame game{HeadlessGame::Graphics::real};
};

TEST_F(Drawing, combinesTheColoursOfAnObjectAndItsParents)
{
    auto panel = make<Container>();
    game.stage->addChild(panel);
    game.stage->setColor(blue);
    addQuad({0, 0, 100, 100}, 0xFF8040, panel);
    auto bright = addQuad({100, 0, 100, 100}, 0x101010, panel);
    bright->setAddColor(0x804000);

    panel->setAlpha(0.5);
    expectColor(50, 50, 0x80409F, "alpha");
    panel->setAlpha(1);
    panel->setColorMultiplier(0xFF80FFFF);
    expectColor(50, 50, 0x808040, "multiplier");
    panel->setColorMultiplier(0xFFFFFFFF);
    panel->setAddColor(0x206020);
    expectColor(50, 50, 0xFFE060, "addition, held at 255");
    expectColor(150, 50, 0x907030, "of own and inherited addition the larger one");
    panel->setAddColor(0);

    panel->setFilter(make<ColorFilter>(0));
    expectColor(50, 50, 0x969696, "grey");
    panel->setFilter(make<ColorFilter>(1, 0.5));
    expectColor(50, 50, 0x804020, "dark");
    expectColor(150, 50, 0x482808, "dark, with addition");
    panel->setFilter(nullptr);
    panel->setVisible(false);
    expectColor(50, 50, blue);
}

TEST_F(Drawing, flowsBetweenTheColoursOfCorners)
{
    auto quad = addQuad({0, 0, 256, 256}, white);
    quad->setCornerColor(0, black);
    quad->setCornerColor(2, black);
    expectColor(1, 100, black);
    expectColor(128, 100, 0x808080);
    expectColor(254, 200, 0xFFFFFF);
}

TEST_F(Drawing, showsOnlyWhatLiesInAllMasks)
{
    auto outer = make<Container>(), inner = make<Container>();
    game.stage->addChild(outer);
    outer->addChild(inner);
    addQuad({0, 0, 400, 400}, red, inner);
    outer->setMask(make<Quad>(100, 100));
    auto mask = make<Quad>(100, 100);
    mask->setX(50);
    inner->setMask(mask);
    expectColor(75, 50, red);
    expectColor(25, 50, black);
    expectColor(125, 50, black);

    inner->setMask(nullptr);
    outer->setX(200);
    outer->setRotation(std::numbers::pi / 4);
    expectColor(200, 130, red, "turned");
    expectColor(150, 70, red, "turned");
    expectColor(240, 20, black, "turned");
    expectColor(200, 145, black, "turned");
}

TEST_F(Drawing, readsNoNeighboursFromAnAtlas)
{
    // Nine fields; the middle one, green, is surrounded by red.
    auto atlas = make<TextureAtlas>(make<Texture>(fields(4, {{red, red, red}, {red, green, red}, {red, red, red}})),
        R"(<TextureAtlas imagePath="a.png"><SubTexture name="green" x="4" y="4" width="4" height="4"/></TextureAtlas>)");
    auto left = addImage(atlas->getTexture("green"), 0, 0);
    auto right = addImage(atlas->getTexture("green"), 0, 0);
    for (const auto& image : {left, right})
        image->setScale(25.3);
    right->setX(left->width());
    game.stage->setColor(green);
    for (const double x : {0.0, 50.0, 100.0, 101.0, 102.0, 201.0})
        expectColor(x, 50, green);
    EXPECT_EQ(atlas->getTexture("blue"), nullptr);
}

TEST_F(Drawing, leavesOutWhatIsEmptyAroundAnOutlinedPicture)
{
    // A cross, cut out of its fields.
    device::Image cross = fields(20, {{black, red, black}, {red, green, red}, {black, red, black}});
    for (std::size_t at = 0; at < cross.pixels.size(); at += 4)
        cross.pixels[at + 3] = cross.pixels[at] | cross.pixels[at + 1];
    const auto show = [&](std::string_view isOutlined) {
        game.stage->removeChildren();
        const auto atlas = make<TextureAtlas>(make<Texture>(cross, Texture::Options{.scale = 0.5}),
            concat({"<TextureAtlas outlined=\"", isOutlined, R"("><SubTexture name="cross" x="0" y="0" width="60" )",
                R"(height="60" frameX="-5" frameY="-5" frameWidth="70" frameHeight="70"/></TextureAtlas>)"}));
        return addImage(atlas->getTexture("cross"), 0, 0);
    };
    show("false");
    const device::Image whole = game.picture();
    const Ref<Image> image = show("true");
    EXPECT_TRUE(game.picture().pixels == whole.pixels);

    const DrawList list = game.display->listQuads(*image);
    double area = 0;
    for (const Vertex* quad = list.vertices.data(); quad < &list.vertices[list.quads * 4]; quad += 4)
        area += (quad[3].x - quad[0].x) * (quad[3].y - quad[0].y);
    EXPECT_LT(area, 0.7 * 120 * 120);
    EXPECT_EQ(image->hitTest({70, 15}), image);
    EXPECT_EQ(image->hitTest({20, 15}), nullptr);
}

TEST_F(Drawing, keepsTheColourOfACompactTextureOnAverage)
{
    constexpr Color meadow = 0x9AD569; // Between those that it can hold.
    const auto texture = make<Texture>(device::compact(fields(5, {{meadow}})));
    texture->setSource([] { return device::compact(fields(5, {{meadow}})); });
    addImage(texture, 0, 0);
    for (const char* when : {"at first", "after the context was lost"}) {
        for (const int shift : {0, 8, 16}) {
            double sum = 0;
            for (int i = 0; i < 16; ++i)
                sum += game.colorAt(i % 4, i / 4) >> shift & 255;
            EXPECT_NEAR(sum / 16, meadow >> shift & 255, 1) << when;
        }
        game.device.window->renewContext();
    }
}

TEST_F(Drawing, keepsTheCornersOfAScaleGrid)
{
    auto texture = make<Texture>(fields(10, {{red, green, red}, {green, blue, green}, {red, green, red}}));
    auto image = addImage(texture, 0, 0);
    image->setTextureSmoothing(Smoothing::none);
    image->setScaleGrid(Rectangle{10, 10, 10, 10});
    image->setWidth(200);
    image->setHeight(100);
    expectColor(5, 5, red);
    expectColor(15, 5, green);
    expectColor(185, 95, green);
    expectColor(195, 95, red);
    expectColor(15, 15, blue);
    expectColor(185, 85, blue);
    image->setWidth(10); // No room for the middle.
    expectColor(2, 5, red);
    expectColor(7, 5, red);
    expectColor(12, 5, black);
}

TEST_F(Drawing, repeatsTilesAndCutsTheLastOnes)
{
    auto whole = make<Texture>(fields(10, {{red, green}}));
    auto part = make<Texture>(*make<Texture>(fields(10, {{blue, red, green, blue}})), Rectangle{10, 0, 20, 10});
    for (const auto& texture : {whole, part}) {
        auto image = addImage(texture, 0, 0);
        image->setTextureSmoothing(Smoothing::none);
        image->setTileGrid(Rectangle());
        image->setWidth(50);
        image->setHeight(15);
        expectColor(5, 12, red);
        expectColor(15, 12, green);
        expectColor(45, 5, red);
        expectColor(52, 5, black);
        expectColor(5, 17, black);
        image->removeFromParent();
    }

    auto image = addImage(whole, 0, 0);
    image->setTextureSmoothing(Smoothing::none);
    for (const int corner : {1, 3})
        image->setTextureCoords(corner, {2, image->textureCoords(corner).y});
    expectColor(2, 5, red);
    expectColor(7, 5, green);
    expectColor(12, 5, red);
    EXPECT_TRUE(whole->repeats());
    EXPECT_FALSE(part->repeats());
}

TEST_F(Drawing, showsTrimmedPicturesWhereTheyWereCutOut)
{
    auto texture = make<Texture>(
        *make<Texture>(fields(10, {{red, green}})), Rectangle{10, 0, 10, 10}, Rectangle{-20, -30, 50, 60});
    auto image = addImage(texture, 100, 100);
    EXPECT_EQ(image->bounds(), (Rectangle{100, 100, 50, 60}));
    expectColor(125, 135, green);
    expectColor(115, 135, black);
    expectColor(125, 125, black);
    image->setWidth(100);
    expectColor(145, 135, green);
}

TEST_F(Drawing, glowsAroundTheObjectOnly)
{
    auto quad = addQuad({100, 100, 50, 50}, blue);
    quad->setFilter(make<GlowFilter>(0xFFFF00, 2, 30));
    expectColor(125, 125, blue);
    const Color near = game.colorAt(95, 125) >> 8 & 255, far = game.colorAt(85, 125) >> 8 & 255;
    EXPECT_GT(near, far);
    EXPECT_GT(far, 10u);
    expectColor(60, 125, black);
    expectColor(400, 400, black);
}

TEST_F(Drawing, roundsCorners)
{
    auto mesh = make<Mesh>();
    mesh->addRoundedRectangle({10, 10, 100, 50}, 20, {red, 1});
    game.stage->addChild(mesh);
    expectColor(60, 12, red);
    expectColor(17, 17, red);
    expectColor(13, 13, black);
    expectColor(107, 57, black);
    expectColor(108, 35, red);
    mesh->clear();
    expectColor(60, 35, black);
}

TEST_F(Drawing, goesOnPastAnObjectThatFails)
{
    struct Broken : Quad {
        Broken() : Quad(10, 10) {}
        void render(Painter&) override { throw Error("No font."); }
    };
    FailureRecorder failures;
    auto panel = make<Container>();
    panel->setX(50);
    panel->addChild(make<Broken>());
    game.stage->addChild(panel);
    addQuad({0, 0, 100, 100}, red);
    expectColor(25, 50, red);
    EXPECT_THAT(failures.messages, testing::Contains("No font."));
}

TEST_F(Drawing, allowsAChildForOneFrame)
{
    struct Marked : Container {
        void render(Painter& painter) override
        {
            Container::addChildAt(marker, 0);
            Container::render(painter);
            marker->removeFromParent();
        }
        const Ref<Quad> marker = make<Quad>(50, 50, red);
    };
    auto panel = make<Marked>();
    game.stage->addChild(panel);
    expectColor(25, 25, red);
    EXPECT_EQ(panel->numChildren(), 0);
}

TEST_F(Drawing, survivesTheLossOfTheContext)
{
    addImage(make<Texture>(fields(50, {{red}})), 0, 0);
    auto restored = make<Texture>(fields(50, {{red}}));
    restored->setSource([] { return fields(50, {{green}}); });
    addImage(restored, 100, 0);
    int created = 0;
    game.display->listen(Display::contextCreated, unowned([&] { ++created; }));
    expectColor(125, 25, red);
    game.device.window->renewContext();
    EXPECT_EQ(created, 1);
    game.run(20);
    expectColor(25, 25, red);
    expectColor(125, 25, green);
}

TEST_F(Drawing, leavesNoTextureInAWindowThatGoesOn)
{
    const auto texture = make<Texture>(fields(50, {{red}}));
    addImage(texture, 0, 0);
    expectColor(25, 25, red);
    const auto isTexture = reinterpret_cast<unsigned char (*)(unsigned)>(game.device.window->glFunction("glIsTexture"));
    const auto count = [&] {
        int textures = 0;
        for (unsigned name = 1; name < 100; ++name)
            textures += isTexture(name);
        return textures;
    };
    EXPECT_GT(count(), 0);
    game.display->dispose();
    EXPECT_EQ(count(), 0);
}

TEST_F(Drawing, makesAPictureOfOneObject)
{
    auto quad = make<Quad>(20, 20, red);
    quad->setX(10);
    const device::Image picture = game.display->takePicture(*quad, 40, 30, 2);
    EXPECT_EQ(picture.width, 80);
    EXPECT_EQ(picture.height, 60);
    const auto pixel = [&](int x, int y) { return int(picture.pixels[std::size_t(y * 80 + x) * 4 + 3]); };
    EXPECT_EQ(pixel(10, 10), 0);
    EXPECT_EQ(pixel(30, 10), 255);
    EXPECT_EQ(pixel(30, 45), 0);
    addImage(make<Texture>(picture, Texture::Options{.scale = 2}), 100, 0);
    expectColor(115, 5, red);
    expectColor(105, 5, black);
}

TEST_F(Drawing, tellsWhatItCosts)
{
    for (int i = 0; i < 3; ++i)
        addQuad({i * 20.0, 0, 10, 10}, red);
    auto panel = make<StatisticsPanel>(game.display);
    game.display->overlay()->addChild(panel);
    game.run(500);
    game.run(600);
    const Ref<Label> label = as<Label>(panel->getChildAt(1));
    EXPECT_EQ(label->text(), "60 frames/s\n2 draws\n4 quads"); // One for the stage, one for the overlay.
}

TEST_F(Drawing, restsWhileTheWindowIsMinimised)
{
    game.run(100); // Until the window is there.
    game.device.window->setActive(false);
    addQuad({0, 0, 10, 10}, red);
    game.run(100);
    EXPECT_EQ(game.display->lastFrame().quads, 0);
    game.device.window->setActive(true);
    game.run(100);
    EXPECT_EQ(game.display->lastFrame().quads, 1);
}

TEST_F(Drawing, bringsTouchesToTheOverlayFirst)
{
    int onStage = 0, onOverlay = 0;
    auto below = addQuad({0, 0, 800, 1280}, red);
    below->listen(TouchEvent::touched, unowned([&] { ++onStage; }));
    auto box = addQuad({0, 0, 100, 100}, green, game.display->overlay());
    box->listen(TouchEvent::touched, unowned([&] { ++onOverlay; }));
    game.tap({10, 10});
    EXPECT_EQ(onStage, 0);
    EXPECT_EQ(onOverlay, 2);
    game.display->stop();
    game.tap({10, 10});
    game.tap({500, 500});
    EXPECT_EQ(onOverlay, 4);
    EXPECT_EQ(onStage, 0);
}

} // namespace
} // namespace stage
