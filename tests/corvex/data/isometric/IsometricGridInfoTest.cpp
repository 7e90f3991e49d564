#include "corvex/data/isometric/IsometricGridInfo.h"
#include "base/Error.h"
#include "base/Json.h"
#include "corvex/core/ObjectConstructor.h"
#include "corvex/data/isometric/IsometricTileData.h"

#include <gtest/gtest.h>

using namespace corvex;

namespace {

struct Rock : IsometricTileInfo {};
struct Widget : Object {
    Widget() { ++made; }
    static inline int made = 0;
};

struct IsometricGridInfoTest : testing::Test {
    IsometricGridInfoTest()
    {
        ObjectConstructor::instance()->add<Rock, IsometricTileInfo>("farm::Rock");
        ObjectConstructor::instance()->add<Widget>("ui::Widget");
        Widget::made = 0;
    }
    Runtime runtime;
    IsometricGridInfo map;
};

} // namespace

TEST_F(IsometricGridInfoTest, readsBackWhatItSaved)
{
    const std::string saved = R"([{"staticDataKey":"mill","row":3,"column":-2,"flipped":true},)"
                              R"({"staticDataKey":"oak1","row":0,"column":7,"flipped":false}])";
    map.deserialize(parseJson(saved));
    EXPECT_EQ(toJson(map.serialize()), saved);
}

TEST_F(IsometricGridInfoTest, takesWhatOlderRecordsHold)
{
    map.deserialize(parseJson(R"([{"staticDataKey": "mill", "row": 4.9, "column": -4.9}, {"row": "12"}])"));
    EXPECT_EQ(toJson(map.serialize()),
        R"([{"staticDataKey":"mill","row":4,"column":-4,"flipped":false},)"
        R"({"staticDataKey":"","row":12,"column":0,"flipped":false}])");
}

TEST_F(IsometricGridInfoTest, makesPlacementsOfTheirOwnClass)
{
    map.deserialize(parseJson(R"([{"classType": "farm.Rock"}, {"classType": "farm::Rock"}, {}])"));
    EXPECT_TRUE(as<Rock>(map.tileList()[0]));
    EXPECT_TRUE(as<Rock>(map.tileList()[1]));
    EXPECT_FALSE(as<Rock>(map.tileList()[2]));
}

TEST_F(IsometricGridInfoTest, takesAllOfAListOrNothing)
{
    map.deserialize(parseJson(R"([{"staticDataKey": "mill"}])"));
    EXPECT_THROW(map.deserialize(parseJson(R"([{}, {"classType": "farm.Gone"}, {}])")), Error);
    EXPECT_EQ(map.tileList().size(), 1u);
}

/// Else a friend's backend could have the game load any file, also one without an end.
TEST_F(IsometricGridInfoTest, nothingIsMadeFromARecordThatNamesAnotherKindOfClass)
{
    const Value widget = parseJson(R"({"classType": "ui.Widget"})");
    EXPECT_THROW(map.deserialize(Value::list({widget})), TypeError);
    EXPECT_THROW(ObjectConstructor::instance()->create<IsometricTileInfo>(widget), TypeError);
    EXPECT_EQ(Widget::made, 0);
}

TEST(IsometricTileData, takesMissingKeysAsNothing)
{
    const IsometricTileData kind("fence", parseJson(R"({"rowWidth": 2.9, "movable": true})"));
    EXPECT_EQ(kind.rowWidth(), 2);
    EXPECT_EQ(kind.columnWidth(), 0);
    EXPECT_TRUE(kind.movable());
    EXPECT_FALSE(kind.testIntersection());
    EXPECT_EQ(kind.layout(), "");
}
