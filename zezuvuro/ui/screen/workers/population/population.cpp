#include "zezuvuro/ui/screen/workers/population/population.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaEvents.h"
#include "stage/Tween.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/SlackerCapacityData.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/data/static/WorkerTaskData.h"
#include "zezuvuro/rules/tryPay.h"
#include "zezuvuro/ui/dialog/speedBuy/SpeedBuyDialog.h"

namespace zezuvuro {

namespace {

constexpr std::size_t maxOneLineLength = 12;

PopulationGrowth grow(int people)
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    const PopulationGrowth growth{.from = player->population(), .to = player->population() + people};
    sendAnalytic(make<QuentaActionEvent>("populationGrowth", numberToText(people)));
    player->setPopulation(growth.to);
    return growth;
}

} // namespace

bool PopulationGrowth::opensSlackerSlot() const
{
    const int missing = SlackerCapacityData::getNumPopulationUntilNextSlacker(from);
    return missing > 0 && to >= from + missing;
}

PopulationGrowth addToPopulation(const WorkerData& worker)
{
    SaveManager::Operation operation;
    PopulationGrowth growth = grow(1);
    growth.xpReward = WorkerTaskData::getData()->generateRandomBootXpReward(worker.rarity);
    CoreEngine::playerInfo()->addExperience(growth.xpReward, PlayerInfo::SOURCE_POPULATION_INCREASE);
    return growth;
}

int populationPrice()
{
    return SlackerCapacityData::getCostForNextCapacity(CoreEngine::playerInfo()->population());
}

std::optional<PopulationGrowth> buyPopulation(int price)
{
    const int population = CoreEngine::playerInfo()->population();
    const int people = SlackerCapacityData::getNumPopulationUntilNextSlacker(population);
    const std::string nextCapacity =
        numberToText(SlackerCapacityData::getSlackerCapacityForPopulation(population + people));
    const Reason reason{.source = "purchasePopulation",
        .subSource = nextCapacity,
        .itemType = " ",
        .itemName = " ",
        .itemAmount = people};
    SaveManager::Operation operation;
    if (people == 0 || !tryPay(Price::zizazuvi(price), reason))
        return {};
    return grow(people);
}

void offerPopulation(WeakCallback<void(PopulationGrowth)> onBought)
{
    const int price = populationPrice();
    const auto buy = [price, onBought] {
        if (const std::optional<PopulationGrowth> growth = buyPopulation(price))
            onBought(*growth);
    };
    SpeedBuyDialog::openPopulationPurchase({.title = "BUY_MISSING_RESOURCES_TITLE",
        .content = "PURCHASE_POPULATION_CONTENT",
        .button = "PURCHASE_POPULATION_INSTANT",
        .cost = price,
        .onAccept = unowned(buy)});
}

void addPurchaseGlow(SpriteBase& button)
{
    const auto glow = make<Tween>(&button, 0.75, "easeInOut");
    glow->addColorTo(80);
    glow->setRepeat(Tween::Repeat::backAndForth);
    button.addAnimatable(glow);
}

std::string farmNameForSign(const std::string& farmName)
{
    if (TweakableData::getDisableTownName())
        return Localization::translate("DEFAULT_FARM_NAME");
    std::u32string name = toUtf32(Localization::filter(farmName));
    if (name.size() > maxOneLineLength && name.find(U' ') == name.npos)
        name.insert(name.size() / 2, 1, U'\n');
    return Localization::filter(fromUtf32(name)); // The break may leave a banned word standing alone.
}

std::string farmNameForSign(const PlayerInfo& farm)
{
    return farmNameForSign(farm.isZodav() ? Localization::translate("ZODAV_FARM_NAME") : farm.farmName());
}

} // namespace zezuvuro
