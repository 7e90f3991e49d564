#include "zezuvuro/data/static/MysteryBoxData.h"
#include "corvex/core/ObjectConstructor.h"
#include "corvex/data/condition/Condition.h"
#include "tests/zezuvuro/data/static/DefinitionsFixture.h"

#include <gmock/gmock.h>

using namespace zezuvuro;

namespace {

/// Holds for what is called "yes".
struct NamedYes : Condition {
    using Condition::Condition;
    bool isSatisfied() override { return toText(params()["id"]) == "yes"; }
};

} // namespace

TEST_F(DefinitionsTest, conditionsInPoolsLearnWhatTheyBelongTo)
{
    ObjectConstructor::instance()->add<NamedYes, Condition>("NamedYes");
    for (const char* prizes : {"yes", "no"})
        add<MysteryBoxRewardPoolData>(prizes, R"({"entries": [{"id": "coins"}]})");
    add<MysteryBoxRewardData>("coins", R"({"type": "currency", "item": "coins", "minQuantity": 1, "maxQuantity": 1})");
    auto box = make<MysteryBoxPool>(add<MysteryBoxPoolData>("box", R"({"title": "BOX", "style": "FFFFFF", "entries": [
        {"id": "yes", "icon": "yesIcon", "conditions": [{"classType": "NamedYes", "args": [{"id": "other"}]}]},
        {"id": "no", "conditions": [{"classType": "NamedYes", "args": [{"minLevel": 5}]}]}]})"));

    EXPECT_THAT(box->getAllAvailableEntryIds(), testing::ElementsAre("yes"));
    EXPECT_EQ(box->getIconForID("yes"), "yesIcon");
    EXPECT_EQ(box->getIconForID("no"), "");
    EXPECT_EQ(box->getMinLevelForId("yes"), 5);
    EXPECT_EQ(box->getAllEntriesWithMiniumLevel(4).size(), 1u);
    EXPECT_EQ(box->getAllEntriesWithMiniumLevel(5).size(), 2u);
}
