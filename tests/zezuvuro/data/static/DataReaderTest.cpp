#include "tests/zezuvuro/data/static/DefinitionsFixture.h"
#include "zezuvuro/data/static/PlantData.h"

using namespace zezuvuro;

namespace {

struct FaultyPlant {
    std::string name;
    std::string json;
    std::string message;
};

class DefinitionFaults : public DefinitionsTest, public testing::WithParamInterface<FaultyPlant> {};

} // namespace

TEST_P(DefinitionFaults, nameTheKey)
{
    try {
        add<PlantData>("mint", GetParam().json);
        FAIL() << "The record was read.";
    } catch (const Error& error) {
        EXPECT_EQ(error.message(), GetParam().message);
    }
}

INSTANTIATE_TEST_SUITE_P(Plants, DefinitionFaults,
    testing::Values(
        FaultyPlant{"missingKey", R"({"mastery": [{"tendingTarget": 3}]})", "mastery: 0: growTime is missing."},
        FaultyPlant{"textForNumber", R"({"unlockLevel": "2"})", "unlockLevel: A number is needed here, not text."},
        FaultyPlant{"recordForList", R"({"mastery": {}})", "mastery: A list is needed here, not record."},
        FaultyPlant{"nothingInTheList", R"({"mastery": []})", "mastery: At least one entry is needed."},
        FaultyPlant{"noRecord", "7", "A record is needed here, not number."}),
    [](const auto& fault) { return fault.param.name; });
