#include "base/Json.h"
#include "corvex/core/ObjectConstructor.h"
#include "tests/zezuvuro/ui/widget/WidgetTable.h"
#include "zezuvuro/data/condition/ZeZuvuroCondition.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/static/GachaChestData.h"
#include "zezuvuro/data/tooltips/GameTooltips.h"
#include "zezuvuro/ui/widget/ConditionIcon.h"
#include "zezuvuro/ui/widget/tooltips/TooltipDataSourceAwardDisplay.h"
#include "zezuvuro/ui/widget/tooltips/TooltipOrigin.h"

using namespace zezuvuro;

namespace {

Ref<SpriteBase> layTarget(WidgetTable& table, double x, double y, const char* title)
{
    return table.lay<SpriteBase>("kitCell", x, y,
        concat({R"("items": [{"id": "origin", "layout": "tooltipOrigin", "bodyLocId": "Body", "titleLocId": ")", title,
            "\"}]"}));
}

} // namespace

TEST(Tooltips, followTheTapsAndGoByThemselves)
{
    WidgetTable table;
    const auto one = layTarget(table, 300, 600, "One"), two = layTarget(table, 500, 600, "Two");
    const auto title = [&] { return table.isShown("tooltipBubble") ? table.text("tooltipTitle") : ""; };

    table.tap(one);
    EXPECT_EQ(title(), "One");
    table.tap(two);
    EXPECT_EQ(title(), "Two");
    table.pass(1);
    table.tap(two);
    table.pass(1.5);
    EXPECT_EQ(title(), "Two") << "The second tap has started its time anew.";
    table.pass(0.8);
    EXPECT_EQ(title(), "");

    table.tap(one);
    table.hand().tap({400, 1000});
    EXPECT_EQ(title(), "");
    table.drag(one, Point{340, 900});
    EXPECT_EQ(title(), "") << "Scrolling a list is no tap.";
    table.tap(one);
    table.pressBack();
    EXPECT_EQ(title(), "");
}

TEST(Tooltips, stayOnTheStageBesideTargetsInAllCorners)
{
    WidgetTable table;
    for (const Point place : {Point{16, 16}, {696, 16}, {16, 1170}, {696, 1170}, {185, 222}}) {
        const auto target = layTarget(table, place.x, place.y, "One");
        table.tap(target);
        const Rectangle body = table.find("tooltipBubble/background")->getBounds(table.stage());
        EXPECT_EQ(body.united({0, 0, 800, 1280}), (Rectangle{0, 0, 800, 1280})) << place.x << ", " << place.y;
        EXPECT_TRUE(body.y > place.y + 88 || body.bottom() < place.y) << place.x << ", " << place.y;
    }
}

TEST(Tooltips, aConditionsIconFillsItsSquareAndExplainsTheCondition)
{
    WidgetTable table;
    const auto condition = ObjectConstructor::instance()->create<ZeZuvuroCondition>(
        parseJson(R"({"classType": "HasItemCondition", "args": [{"itemIds": ["giggle_mint"], "count": 6}]})"));
    const auto icon =
        table.lay<ConditionIcon>(R"("classType": "ConditionIcon", "x": 300, "y": 500, "size": 120, "items": [
        {"classType": "QuadSprite", "id": "bounds", "quadAlpha": 0}, {"classType": "SpriteBase", "id": "icon"},
        {"id": "tooltipOrigin", "layout": "tooltipOrigin"}])");

    icon->setupWithQuestCondition(*condition);
    EXPECT_EQ(icon->icon()->bounds(), (Rectangle{0, 0, 120, 120}));
    icon->setupWithQuestCondition(*condition, "bubble");
    icon->setSize(110);
    EXPECT_EQ(icon->icon()->bounds(), (Rectangle{0, 25, 110, 60})) << "A wide picture keeps its shape.";
    table.tap(icon);
    EXPECT_TRUE(table.showsText("Grow it in your greenhouse."));
}

TEST(Tooltips, tellWhatThingsAreGoodForAndWhereTheyComeFrom)
{
    ScreenWorld world("level 12");
    const auto award = [](const char* type, const char* item, int quantity = 1) {
        return make<TooltipDataSourceAwardDisplay>(type, item, quantity);
    };
    const auto input = [](const char* type, const char* item) {
        return make<TooltipDataSourceInputResource>(type, item, 1);
    };
    const auto karma = [](int count) {
        return make<TooltipDataSourceKarmaAction>(
            [count] { return TooltipDataSourceKarmaAction::Progress{count, 2, 30}; });
    };
    const struct {
        Ref<TooltipDataSource> source;
        const char* title;
        const char* partOfBody;
    } cases[] = {
        {award("currency", "coins"), "Coins", "They buy"},
        {award("currency", "guano"), "", "Plants love it"},
        {award("stash", "giggle_mint"), "Giggle Mint", "something tasty"},
        {award("storage", "nail", 3), "Nails", "For building"},
        {award("card", "idea_lamp", 2), " Cards", "Idea Lamp"},
        {award("worker", "157"), " Worker", "at the Mill"},
        {award("trophy", "3"), "Trophy for Place 3", ""},
        {award("worker", "999"), "999", "Hangs around"},
        {award("vehicle", "removed"), "removed", "in style"},
        {award("stash", "removed"), "removed", "Deliver it"},
        {input("stash", "giggle_mint"), "Giggle Mint", "greenhouse"},
        {input("stash", "bread"), "Bread", "Bakery Level 1"},
        {input("stash", "sorry_cake"), "Cake", "level 20"},
        {input("stash", "removed"), "removed", "your stash"},
        {input("storage", "plank"), "Plank", "raccoon"},
        {input("currency", "coins"), "Coins", "job board"},
        {input("currency", "guano"), "Guano", "corner store"},
        {input("guano", "guano"), "Guano", "corner store"},
        {input("mysterySeed", ""), "Mystery Seed", "."},
        {make<TooltipDataSourceUpgrade>(*make<UpgradeBuildingIdentifier>("busStop")), "Building Upgrade", "The bus"},
        {make<TooltipDataSourceContraption>("mill"), "Mill", "flour"},
        {make<TooltipDataSourceGachaTeaserItem>("card_2"), "Rare Cards", "Rare gizmos"},
        {karma(5), "Good Karma", "5 times to earn 30 karma. 3 to go"},
        {karma(1), "Good Karma", "each time"},
    };
    for (const auto& [source, title, partOfBody] : cases) {
        EXPECT_TRUE(source->translatedTitle().ends_with(title)) << source->translatedTitle();
        EXPECT_NE(source->translatedBody().find(partOfBody), std::string::npos) << source->translatedBody();
    }
    for (const Ref<GachaChestTeaserCategoryData>& category : allDefinitions<GachaChestTeaserCategoryData>()) {
        const auto teaser = make<TooltipDataSourceGachaTeaserItem>(category->type);
        EXPECT_NE(teaser->translatedTitle(), "") << category->type;
        EXPECT_NE(teaser->translatedBody(), "") << category->type;
    }
    const auto unknown = make<TooltipDataSourceGachaTeaserItem>("card_5");
    EXPECT_EQ(unknown->translatedTitle() + unknown->translatedBody(), "");
}
