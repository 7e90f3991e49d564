#include "zezuvuro/data/static/UpgradeData.h"

#include "zezuvuro/data/static/PlayerView.h"

#include <algorithm>

namespace zezuvuro {

namespace {

std::string iconOf(const DataReader& record)
{
    std::string type = record.textOrThrow("type");
    std::string artState = numberToText(record.intOr("artState", 0));
    if (type == "growLight")
        return concat({"GrowLight", artState, "Icon"});
    if (type == "waterPump")
        return concat({"WaterPump", artState, "Icon"});
    return record.textOr("icon", "");
}

} // namespace

Ref<UpgradeData> GeneratorUpgradeData::plot(int number) const
{
    if (_plots.isAbsent())
        return nullptr;
    return findDefinition<UpgradeData>(DataReader(_plots).textOr(numberToText(number), ""));
}

UpgradeData::UpgradeData(std::string key, const Value& data)
    : IUnlockData(std::move(key), data, iconOf(DataReader(data)))
{
    auto isRequired = [&](std::string_view item) {
        return std::ranges::count(requirements, item, &InputResourceData::item);
    };
    if (isRequired("coins") && isRequired("zizazuvi"))
        throw Error("requirements: A price is in coins or in zizazuvi, not in both.");
}

DataReader UpgradeData::typeData() const
{
    Value typeData = recordOrNothing("typeData");
    return DataReader(typeData.isAbsent() ? Value::record() : typeData);
}

std::string UpgradeData::getUpgradeCurrency() const
{
    for (const InputResourceData& cost : requirements)
        if (cost.item == "coins" || cost.item == "zizazuvi")
            return cost.item;
    return "";
}

int UpgradeData::getUpgradeCost() const
{
    for (const InputResourceData& cost : requirements)
        if (cost.item == "coins" || cost.item == "zizazuvi")
            return toInt32(cost.quantity);
    return 0;
}

bool UpgradeData::canUpgrade(const PlayerView& player, bool resourceCheck) const
{
    auto isHeld = [&](const InputResourceData& cost) {
        return cost.type() == "currency" ? player.hasCurrency(cost.item, cost.quantity)
                                         : player.getNumOfStorageItem(cost.item) >= cost.quantity;
    };
    return player.level() >= unlockLevel && (!resourceCheck || std::ranges::all_of(requirements, isHeld));
}

std::string UpgradeData::untranslatedName() const
{
    return concat({"UPGRADE_TYPE_", toUpperCase(type)});
}

std::string UpgradeData::translatedUnlockName() const
{
    if (type == "vehicle") // Everywhere it is shown as an upgrade of the job board, with its places for a level.
        return Localization::parse("JOB_BOARD_UNLOCK_NAME", {{"places", jobSlot}});
    bool hasOwnText = type == "busStop" || type == "plot";
    return Localization::parse(hasOwnText ? untranslatedName() : "GENERIC_BUILDING_UNLOCK_NAME",
        {{"building", translatedName()}, {"level", level}});
}

std::string UpgradeData::untranslatedUnlockName() const
{
    return concat({toUpperCase(type), " Level ", level});
}

Ref<UpgradeData> UpgradeData::getData(std::string_view type, int level)
{
    return findDefinition<UpgradeData>(concat({type, level}));
}

Ref<UpgradeData> UpgradeData::getData(std::string_view type, int level, int floor)
{
    auto matching = getAllData(type, level, floor);
    return matching.size() == 1 ? matching.front() : nullptr;
}

std::vector<Ref<UpgradeData>> UpgradeData::getAllData(std::string_view type, int level, int floor)
{
    auto all = allDefinitions<UpgradeData>([&](const UpgradeData& upgrade) { return upgrade.type == type; });
    const bool hasFloor =
        std::ranges::any_of(all, [&](const Ref<UpgradeData>& upgrade) { return upgrade->floor == floor; });
    std::erase_if(all, [&](const Ref<UpgradeData>& upgrade) {
        return (level != -1 && upgrade->level != level) || (floor != -1 && upgrade->floor != (hasFloor ? floor : 0));
    });
    return all;
}

int UpgradeData::getMaxLevelForPlayer(std::string_view type, int floor)
{
    int highest = -1;
    for (const Ref<UpgradeData>& upgrade : getAllData(type, -1, floor))
        if (upgrade->unlockLevel <= CurrentPlayer::level())
            highest = std::max(highest, upgrade->level);
    return highest;
}

int UpgradeData::getTypeCount(std::string_view type)
{
    return static_cast<int>(getAllData(type).size());
}

} // namespace zezuvuro
