#include "corvex/ui/layout/Layout.h"

#include "corvex/core/assets/AssetManager.h"
#include "corvex/core/LayoutManager.h"
#include "corvex/Corvex.h"
#include "corvex/data/LayoutData.h"
#include "corvex/data/StaticDataManager.h"
#include "tests/support/UiTest.h"

using namespace corvex;

namespace {

struct LayoutTest : UiTest {
    LayoutTest()
    {
        for (auto [name, width, height] : {std::tuple{"100x40", 100, 40}, {"50x60", 50, 60}, {"80x20", 80, 20}})
            addTexture(name, width, height);
    }
    std::string errorOf(const char* item)
    {
        try {
            build(item);
        } catch (const Error& error) {
            return error.message();
        }
        return "";
    }
};

struct StyleCase {
    const char* name;
    const char* rootKeys;
    const char* secondKeys;
    std::vector<Point> places;
};
class LinedUpItems : public LayoutTest, public testing::WithParamInterface<StyleCase> {};

} // namespace

TEST_P(LinedUpItems, standWhereTheStylePutsThem)
{
    Ref<SpriteBase> root = build(concat({R"({"classType": "Sprite", "id": "root", )", GetParam().rootKeys,
        R"(, "items": [{"classType": "Sprite", "id": "a", "asset": "100x40"},
            {"classType": "Sprite", "id": "left out", "asset": "100x40", "remove": true},
            {"classType": "Sprite", "id": "other language", "asset": "100x40", "language": "xx"},
            {"classType": "Sprite", "id": "b", "asset": "50x60")",
        GetParam().secondKeys, R"(}, {"classType": "Sprite", "id": "c", "asset": "80x20"}]})"}));
    std::vector<Point> places;
    for (const char* id : {"a", "b", "c"})
        places.push_back(root->findLayoutItem<SpriteBase>(id)->position());
    EXPECT_EQ(places, GetParam().places);
}

INSTANTIATE_TEST_SUITE_P(Styles, LinedUpItems,
    testing::Values( //
        StyleCase{"none", R"("style": "relative")", "", {{0, 0}, {0, 0}, {0, 0}}},
        StyleCase{"inARow", R"("style": "linearHorizontal")", "", {{0, 0}, {100, 0}, {150, 0}}},
        StyleCase{"inAColumn", R"("style": "linearVertical")", "", {{0, 0}, {0, 40}, {0, 100}}},
        StyleCase{
            "withAPlaceOfItsOwn", R"("style": "linearHorizontal")", R"(, "x": 300)", {{0, 0}, {300, 0}, {350, 0}}},
        StyleCase{"wrapped", R"("style": "linearHorizontal", "width": 120)", "", {{0, 0}, {100, 0}, {150, 60}}}),
    [](const auto& test) { return test.param.name; });

TEST_F(LayoutTest, saysWhereAFaultIs)
{
    EXPECT_EQ(errorOf(R"({"classType": "Sprite", "id": "root", "items": [{"classType": "Sprite", "id": "panel",
        "items": [{"classType": "Sprite", "id": "icon"}, {"classType": "Sprite", "id": "icon"}]}]})"),
        "Layout \"test\", item \"root.panel.icon\": Duplicate item name [icon] found in layout: test");
    EXPECT_EQ(errorOf(R"({"classType": "Sprite", "id": "root", "items": [{"classType": "Sprite"}]})"),
        "Layout \"test\", item \"root.\": Missing \"id\" attribute on com.zezuzudedodoruvazu.corvex.ui.SpriteBase "
        "found in layout: test");
    EXPECT_TRUE(errorOf(R"({"classType": "Sprite", "id": "root", "asset": "unknown"})")
            .starts_with("Layout \"test\", item \"root\": AssetManager :: Asset reference for"));

    LogRecorder log;
    Corvex::properties().debugMode = true;
    build(R"({"classType": "Sprite", "id": "root", "items": [{"classType": "game.Nothing", "id": "a"},
        {"id": "b"}, {"classType": "Sprite", "id": "c", "widht": 30}]})");
    EXPECT_TRUE(log.has("item \"root.a\": Unable to create object with classType [game.Nothing]"));
    EXPECT_TRUE(log.has("item \"root.b\": Missing layout or classType on item: b"));
    EXPECT_TRUE(log.has("item \"root.c\": The key \"widht\" has no effect on a"));
}

TEST_F(LayoutTest, leavesNothingBehindWhenABuildFails)
{
    addTexture("ui/a.png", 10, 10);
    addLayouts(R"({"bad": {"assetArray": ["ui/a.png"], "layout": {"classType":
        "com.zezuzudedodoruvazu.corvex.ui.SpriteBase", "id": "root", "asset": "ui/a.png", "items": [
        {"classType": "com.zezuzudedodoruvazu.corvex.ui.SpriteBase"}]}}})");
    Ref<AssetReference> picture = AssetManager::instance()->getAssetReference("ui/a.png");
    ObjectWatch watch;
    EXPECT_THROW(LayoutManager::instance()->createLayout("bad"), Error);
    EXPECT_EQ(watch.report(), "");
    EXPECT_EQ(picture->count(), 1);
    EXPECT_EQ(StaticDataManager::instance()->getStaticData<LayoutData>("bad")->referenceCount(), 0);
}

TEST_F(LayoutTest, holdsItsFilesWhileAnyoneUsesIt)
{
    addTexture("ui/a.png", 10, 10);
    addLayouts(R"({"cell": {"assetArray": ["ui/a.png"], "layout": {"classType":
        "com.zezuzudedodoruvazu.corvex.ui.SpriteBase", "id": "cell"}}})");
    Ref<AssetReference> picture = AssetManager::instance()->getAssetReference("ui/a.png");
    Ref<LayoutManager> layouts = LayoutManager::instance();
    int loaded = 0;
    for (int i = 0; i < 2; ++i)
        layouts->preload({"cell"}, {.onLoaded = unowned([&] { ++loaded; })});
    EXPECT_EQ(loaded, 2);

    Ref<DisplayObject> first = layouts->createLayout("cell");
    Ref<DisplayObject> second = layouts->createLayout("cell");
    layouts->decrementLayoutReferences("cell");
    layouts->decrementLayoutReferences("cell");
    first->dispose();
    EXPECT_EQ(picture->count(), 2);
    EXPECT_TRUE(layouts->isLayoutPreloaded("cell"));
    second->dispose();
    EXPECT_EQ(picture->count(), 1);
    EXPECT_FALSE(layouts->isLayoutPreloaded("cell"));
}
