#include "corvex/data/LayoutData.h"

#include "base/Convert.h"
#include "base/Error.h"
#include "base/Json.h"
#include "corvex/data/StaticDataManager.h"

#include <gtest/gtest.h>

using namespace corvex;

namespace {

struct LayoutDataTest : testing::Test {
    static void add(const char* json)
    {
        StaticDataManager::instance()->addStaticData(parseJson(json), {{"", staticDataClass<LayoutData>}});
    }
    /// "panel(icon=coin,text)": ids, pictures and children in their order.
    static std::string outline(const Value& item)
    {
        std::string text = toText(item["id"]);
        if (item.has("asset"))
            text += "=" + toText(item["asset"]);
        std::string children;
        for (const Value& child : item["items"].items())
            if (!truthy(child["remove"]))
                children += (children.empty() ? "" : ",") + outline(child);
        return children.empty() ? text : text + "(" + children + ")";
    }

    Runtime runtime;
};

} // namespace

TEST_F(LayoutDataTest, inheritsItemsByTheirIds)
{
    add(R"({
        "bar": {"layout": {"classType": "Bar", "id": "bar", "items": [{"id": "fill", "asset": "green"}]}},
        "base": {"layout": {"classType": "Dialog", "id": "base", "width": 300, "items": [
            {"id": "a"}, {"id": "panel", "slices": {"x": 1, "y": 2}, "items": [{"id": "icon", "asset": "coin"}, {"id": "text"}]},
            {"id": "gone"}, {"id": "progress", "layout": "bar"}]}},
        "derived": {"layout": {"id": "derived", "layout": "base", "items": [
            {"id": "new"}, {"id": "gone", "remove": true},
            {"id": "panel", "slices": {"x": 5}, "items": [{"id": "icon", "asset": "gem"}]}]}}
    })");
    Value derived = LayoutData::getLayoutData("derived")->rawData();
    EXPECT_EQ(outline(derived), "derived(a,panel(icon=gem,text),progress(fill=green),new)");
    EXPECT_EQ(toText(derived["classType"]), "Dialog");
    EXPECT_FALSE(derived["items"][1]["slices"].has("y")) << "Other records than items replace the inherited one whole.";
    EXPECT_EQ(outline(LayoutData::getLayoutData("base")->rawData()),
        "base(a,panel(icon=coin,text),gone,progress(fill=green))");
}

TEST_F(LayoutDataTest, namesTheLayoutsOfACircle)
{
    add(R"({"a": {"layout": {"id": "a", "layout": "b"}}, "b": {"layout": {"id": "b", "items": [{"id": "x", "layout": "a"}]}},
        "self": {"layout": {"id": "self", "layout": "self"}}})");
    try {
        LayoutData::getLayoutData("a");
        FAIL();
    } catch (const Error& error) {
        EXPECT_EQ(error.message(), "The layout \"a\" inherits from itself: a > b > a");
    }
    EXPECT_THROW(LayoutData::getLayoutData("self")->getSubLayouts(), Error);
    EXPECT_THROW(StaticDataManager::instance()->getStaticData<LayoutData>("self")->getSubLayouts(), Error);
}

TEST_F(LayoutDataTest, listsWhatHasToBeLoaded)
{
    add(R"({
        "base": {"layout": {"id": "base"}, "layoutArray": ["deep"]},
        "cell": {"layout": {"id": "cell"}, "layoutArray": ["inCell"]},
        "list": {"layoutArray": ["cell", "", null], "assetArray": ["ui/more.png", "sprite"], "layout": {
            "id": "list", "layout": "base", "asset": "ui/back.png", "assetArray": ["ui/ignored.png"], "items": [
                {"id": "a", "asset": "ui/icons.png:coin", "assetArray": ["ui/ignored.png"]},
                {"id": "b", "asset": "coin", "layout": "bar", "layoutArray": ["ignored"], "items": [
                    {"id": "c", "assetArray": ["ui/one.png", "ui/icons.png:gem"], "layoutArray": ["row"]}]}]}}
    })");
    auto list = StaticDataManager::instance()->getStaticData<LayoutData>("list");
    EXPECT_EQ(
        list->getAssetPaths(), (std::vector<std::string>{"ui/icons.png", "ui/one.png", "ui/back.png", "ui/more.png"}));
    EXPECT_EQ(list->getSubLayouts(), (std::vector<std::string>{"bar", "row", "base", "deep", "cell"}));
    EXPECT_EQ(list->getSubLayouts().size(), 5u);
}

TEST_F(LayoutDataTest, changesACopyWhenItIsOverridden)
{
    add(R"({"icons": {"assetArray": ["ui/icons.png"], "layout": {"id": "icons", "layout": "", "items": [
        {"id": "a", "asset": "coin", "x": 3}, {"id": "b", "asset": "gem"}, {"id": "c"}]}}})");
    auto icons = LayoutData::getLayoutData("icons");
    Value change = parseJson(R"({"layout": "other", "items": [{"id": "b", "override": true, "asset": "x.png"},
        {"id": "new"}, {"id": "a", "asset": "star"}]})");
    auto changed = icons->newLayoutWithOverride(change);
    EXPECT_EQ(outline(changed->rawData()), "icons(a=star,c,b=x.png,new)");
    EXPECT_EQ(changed->rawData()["items"][0]["x"], Value(3));
    EXPECT_EQ(toText(changed->rawData()["layout"]), "");
    EXPECT_EQ(changed->getAssetPaths(), (std::vector<std::string>{"x.png", "ui/icons.png"}));
    EXPECT_EQ(outline(icons->rawData()), "icons(a=coin,b=gem,c)");
}
