#include "zezuvuro/data/static/LandSegmentData.h"
#include "tests/zezuvuro/data/static/DefinitionsFixture.h"

using namespace zezuvuro;

TEST_F(DefinitionsTest, landHasItsAreaItemsAndSign)
{
    Ref<LandSegmentData> land = add<LandSegmentData>("1", R"({"name": "segment2", "coords": [[1, 2, 3, 4]],
        "items": [{"staticDataKey": "rock", "row": 2, "column": 3}], "unlockSignCoords": "12, 40"})");
    EXPECT_EQ(land->coordinates.front().columns, 4);
    EXPECT_EQ(land->mapItems.front().staticDataKey, "rock");
    EXPECT_EQ(land->unlockLandSignCoords->row, 12);
    EXPECT_EQ(land->unlockLandSignCoords->column, 40);
    EXPECT_FALSE(add<LandSegmentData>("2", R"({"name": "segment3", "unlockSignCoords": "12"})")->unlockLandSignCoords);
}
