#include "corvex/data/StaticDataManager.h"

#include "base/Convert.h"
#include "base/Error.h"
#include "corvex/Corvex.h"
#include "corvex/data/encryption/CorvexEncryption.h"
#include "corvex/data/parser/StaticDataJSONParser.h"
#include "tests/support/LogRecorder.h"

using namespace corvex;

namespace {

struct VehicleData : StaticData {
    VehicleData(std::string key, const Value& data) : StaticData(std::move(key), data), price(intOrThrow(data, "price"))
    {
    }
    int price;
};
struct PlantData : StaticData {
    using StaticData::StaticData;
};

struct StaticDataManagerTest : testing::Test {
    std::vector<std::string> add(std::string_view text, const std::vector<StaticDataAttributes>& attributes)
    {
        return store->addStaticData(text, &StaticDataJSONParser::parse, attributes, "data/test.json");
    }
    std::string vehicleKeys() const
    {
        std::string keys;
        for (const Ref<VehicleData>& vehicle : store->getAll<VehicleData>())
            keys += vehicle->key() + " ";
        return keys;
    }

    Runtime runtime;
    LogRecorder log;
    Ref<StaticDataManager> store = StaticDataManager::instance();
};

std::string messageOf(const std::function<void()>& call)
{
    try {
        call();
    } catch (const Error& error) {
        return error.message();
    }
    return "nothing was thrown";
}

} // namespace

TEST_F(StaticDataManagerTest, filesTheSectionsOfAFileByClassAndKey)
{
    const auto keys = add("\xef\xbb\xbf"
                          R"({"vehicles": {"van": {"price": 5}, "bike": {"price": 2}}, "plants": [{}, {}]})",
        {{"vehicles", staticDataClass<VehicleData>}, {"plants", staticDataClass<PlantData>},
            {"none", staticDataClass<PlantData>}});
    EXPECT_EQ(keys, (std::vector<std::string>{"van", "bike", "0", "1"}));
    EXPECT_EQ(store->getStaticData<VehicleData>("van")->price, 5);
    EXPECT_EQ(store->getStaticData(staticDataClass<PlantData>, "1")->key(), "1");
    EXPECT_FALSE(store->hasStaticData<PlantData>("van"));
    EXPECT_EQ(log.text(),
        "[INFO][StaticDataManager] Adding static data [vehicles] for: [class VehicleData]\n"
        "[INFO][StaticDataManager] Adding static data [plants] for: [class PlantData]\n"
        "[INFO][StaticDataManager] Adding static data [none] for: [class PlantData]\n");
}

TEST_F(StaticDataManagerTest, keepsTheOrderOfFilingWhenRecordsAreReplaced)
{
    const std::vector<StaticDataAttributes> everything{{"", staticDataClass<VehicleData>}};
    add(R"({"van": {"price": 5}, "bike": {"price": 2}, "bus": {"price": 9}})", everything);
    Ref<VehicleData> oldVan = store->getStaticData<VehicleData>("van");
    add(R"({"van": {"price": 6}})", everything);
    EXPECT_EQ(vehicleKeys(), "van bike bus ");
    EXPECT_EQ(store->getStaticData<VehicleData>("van")->price, 6);
    EXPECT_EQ(oldVan->price, 5);

    store->removeStaticData(oldVan);
    EXPECT_EQ(vehicleKeys(), "bike bus ");
}

TEST_F(StaticDataManagerTest, saysWhatIsMissingOrWrong)
{
    EXPECT_EQ(messageOf([&] { store->getStaticData<VehicleData>("van"); }),
        "getStaticData(..): Failed getting static data for [class VehicleData]: van");

    const std::vector<StaticDataAttributes> everything{{"", staticDataClass<VehicleData>}};
    const std::string wrongRecord = messageOf([&] { add(R"({"van": {"price": 5}, "bike": {}})", everything); });
    EXPECT_NE(wrongRecord.find("data/test.json: [class VehicleData] bike: "), std::string::npos) << wrongRecord;
    EXPECT_TRUE(store->hasStaticData<VehicleData>("van"));

    const std::string wrongText = messageOf([&] { add("{\n oops", everything); });
    EXPECT_NE(wrongText.find("Could not parse JSON data/test.json: JSON, line 2"), std::string::npos) << wrongText;
    EXPECT_TRUE(log.has("[ERROR][StaticDataJSONParser] {\n oops"));
}

TEST_F(StaticDataManagerTest, readsEncryptedFilesWhenItHasTheirKey)
{
    const std::vector<StaticDataAttributes> everything{{"", staticDataClass<VehicleData>}};
    const std::string plain = R"({"van": {"price": 5}})";
    const std::string file = CorvexEncryption::encryptBytes(plain, "key", {.isCompressed = false});
    EXPECT_NE(messageOf([&] { add(file, everything); }).find("Could not parse JSON"), std::string::npos);
    Corvex::properties().encryptedDataFileKey = "key";
    EXPECT_EQ(add(file, everything), std::vector<std::string>{"van"});
    EXPECT_EQ(add(plain, everything), std::vector<std::string>{"van"});
    Corvex::properties().encryptedDataFileKey = "other";
    EXPECT_EQ(messageOf([&] { add(file, everything); }),
        "data/test.json: The data cannot be decrypted: it is damaged, or the key is another one.");
}
