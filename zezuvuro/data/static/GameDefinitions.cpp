#include "zezuvuro/data/static/GameDefinitions.h"

#include "corvex/data/FontData.h"
#include "zezuvuro/data/static/AchievementData.h"
#include "zezuvuro/data/static/CharacterData.h"
#include "zezuvuro/data/static/ContraptionData.h"
#include "zezuvuro/data/static/DecorationData.h"
#include "zezuvuro/data/static/DispensarySettingsData.h"
#include "zezuvuro/data/static/GachaChestData.h"
#include "zezuvuro/data/static/GizmoData.h"
#include "zezuvuro/data/static/ItemData.h"
#include "zezuvuro/data/static/JobData.h"
#include "zezuvuro/data/static/LandSegmentData.h"
#include "zezuvuro/data/static/MapItemData.h"
#include "zezuvuro/data/static/MysteryBoxData.h"
#include "zezuvuro/data/static/MysterySeedData.h"
#include "zezuvuro/data/static/ObstacleData.h"
#include "zezuvuro/data/static/PlantData.h"
#include "zezuvuro/data/static/PlayerLevelData.h"
#include "zezuvuro/data/static/PotData.h"
#include "zezuvuro/data/static/PurchasableData.h"
#include "zezuvuro/data/static/QuestData.h"
#include "zezuvuro/data/static/SlackerCapacityData.h"
#include "zezuvuro/data/static/SpiderMiteData.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/data/static/UpgradeData.h"
#include "zezuvuro/data/static/VehicleData.h"
#include "zezuvuro/data/static/WorkerData.h"
#include "zezuvuro/data/static/WorkerTaskData.h"

#include <algorithm>
#include <functional>

namespace zezuvuro {

const std::vector<StaticDataAttributes>& GameDefinitions::sections()
{
    static const std::vector<StaticDataAttributes> all = {
        {"tweakables", staticDataClass<TweakableData>},
        {"fonts", staticDataClass<FontData>},
        {"Item", staticDataClass<ItemData>},
        {"Job", staticDataClass<JobData>},
        {"JobItemSettings", staticDataClass<JobItemSettingsData>},
        {"Character", staticDataClass<CharacterData>},
        {"Plant", staticDataClass<PlantData>},
        {"Pot", staticDataClass<PotData>},
        {"MysterySeed", staticDataClass<MysterySeedData>},
        {"MysterySeedSettings", staticDataClass<MysterySeedSettingsData>},
        {"Upgrade", staticDataClass<UpgradeData>},
        {"Obstacle", staticDataClass<ObstacleData>},
        {"Contraption", staticDataClass<ContraptionData>},
        {"Worker", staticDataClass<WorkerData>},
        {"WorkerTask", staticDataClass<WorkerTaskData>},
        {"SlackerCapacity", staticDataClass<SlackerCapacityData>},
        {"Gizmo", staticDataClass<GizmoData>},
        {"GizmoRarity", staticDataClass<GizmoRarityData>},
        {"MapItem", staticDataClass<MapItemData>},
        {"Decoration", staticDataClass<DecorationData>},
        {"LandSegment", staticDataClass<LandSegmentData>},
        {"Vehicle", staticDataClass<VehicleData>},
        {"DispensarySettings", staticDataClass<DispensarySettingsData>},
        {"PlayerLevel", staticDataClass<PlayerLevelData>},
        {"Quest", staticDataClass<QuestData>},
        {"Achievement", staticDataClass<AchievementData>},
        {"MysteryBoxPool", staticDataClass<MysteryBoxPoolData>},
        {"MysteryBoxRewardPool", staticDataClass<MysteryBoxRewardPoolData>},
        {"MysteryBoxReward", staticDataClass<MysteryBoxRewardData>},
        {"SpiderMiteRule", staticDataClass<SpiderMiteRuleData>},
        {"SpiderMiteRewardPool", staticDataClass<SpiderMiteRewardPoolData>},
        {"SpiderMiteReward", staticDataClass<SpiderMiteRewardData>},
        {"GachaChest", staticDataClass<GachaChestData>},
        {"GachaChestTeaserCategory", staticDataClass<GachaChestTeaserCategoryData>},
        {"PurchasableHardCurrency", staticDataClass<PurchasableHardCurrencyData>},
        {"PurchasableSoftCurrency", staticDataClass<PurchasableSoftCurrencyData>},
    };
    return all;
}

namespace {

struct Faults : FailureReporter {
    void onFailure(const Error& error) override { all.push_back(error); }
    std::vector<Error> all;
};

using Add = std::function<bool(const Value& data)>;

/// Leaves out one text, number or flag after the other, wherever it stands, until the data can be added.
bool addWithoutOneValue(const Value& data, const Add& add)
{
    for (const auto& [name, value] : data.entries()) {
        const auto addWith = [&](const Value& other) {
            Value changed = Value::record();
            for (const auto& [key, member] : data.entries())
                if (const Value chosen = key == name ? other : member; !chosen.isAbsent())
                    changed.set(key, chosen);
            return add(changed);
        };
        const bool isPlain = !value.isRecord() && !value.isList();
        if (isPlain ? addWith({}) : addWithoutOneValue(value, addWith))
            return true;
    }
    for (std::size_t place = 0; data.isList() && place < data.size(); ++place) {
        const auto addWith = [&](const Value& item) {
            Value changed = data.copy();
            changed.replace(place, item);
            return add(changed);
        };
        if (addWithoutOneValue(data[place], addWith))
            return true;
    }
    return false;
}

/// A gizmo without levels does nothing, and no screen could show it.
void requireLevels(const Ref<StaticData>& record)
{
    if (const Ref<GizmoData> gizmo = as<GizmoData>(record); gizmo && !gizmo->getLevelData(1))
        throw Error("A gizmo needs levels.");
}

/// Returns the faults of the record, or of the parts that it leaves out.
std::vector<Error> addRecord(const StaticDataClass& type, const std::string& key, const Value& data)
{
    const Add add = [&](const Value& readable) {
        return guard([&] {
            const Ref<StaticData> record = type.create(key, readable);
            requireLevels(record);
            StaticDataManager::instance()->addParsedStaticData(type, record);
        });
    };
    Faults faults;
    const bool isAdded = add(data);
    if (!isAdded && faults.all.back().kind() == std::string_view("TypeError")) {
        const Faults ofAttempts;
        addWithoutOneValue(data, add);
    }
    return faults.all;
}

} // namespace

void GameDefinitions::addRecords(const StaticDataAttributes& section, const Value& records)
{
    for (auto [key, data] : records.entries())
        for (Error& fault : addRecord(section.type, std::string(key), data))
            guard([&] {
                fault.prepend(concat({section.key, ": ", key.text()}));
                throw fault;
            });
}

void GameDefinitions::addSettings(const Value& reply)
{
    const Value definitions = reply.has("staticData") ? reply["staticData"] : Value::record();
    for (const StaticDataAttributes& section : sections()) // In this order: prices look up the items that they name.
        addRecords(section, definitions[section.key]);
    for (const auto& [name, records] : definitions.entries())
        guard([&] {
            if (!std::ranges::count(sections(), name.text(), &StaticDataAttributes::key))
                throw Error(name.text(), ": The game knows no such section.");
        });

    if (reply.has("localization")) {
        auto record = make<LocalizationData>("localization", reply["localization"]["localization"]);
        StaticDataManager::instance()->addParsedStaticData(record);
        Localization::setDictionary(record);
    }

    if (flagOr(reply, "silenced", false))
        StaticDataManager::instance()->addParsedStaticData(make<TweakableData>("disableRedorovMessaging", true));
}

} // namespace zezuvuro
