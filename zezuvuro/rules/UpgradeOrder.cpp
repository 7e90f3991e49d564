#include "zezuvuro/rules/UpgradeOrder.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/rules/plots.h"

namespace zezuvuro {

namespace {

void charge(int zizazuvi, const Reason& reason)
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    if (!player->hasCurrency(PlayerInfo::CURRENCY_ZIZAZUVI, zizazuvi))
        throw Error("The player does not have ", zizazuvi, " zizazuvi for ", reason.subSource, ".");
    player->removeCurrency(PlayerInfo::CURRENCY_ZIZAZUVI, zizazuvi, reason);
}

} // namespace

bool UpgradeOrder::isOpen() const
{
    const Ref<IUpgradeIdentifier> present =
        restoreUpgradeIdentifier(identifier->serialize()); // It reads the levels anew.
    return present->nextLevelData() == identifier->nextLevelData() && present->canUpgrade(false);
}

void UpgradeOrder::requireOpen() const
{
    if (!isOpen())
        throw Error(identifier->untranslatedName(), " is not what comes next.");
}

void UpgradeOrder::start() const
{
    requireOpen();
    if (costs().buyOutPrice() > 0)
        throw Error("The player lacks something for ", identifier->untranslatedName(), ".");
    SaveManager::Operation operation;
    payAndStart();
}

void UpgradeOrder::buyMissingAndStart(int zizazuvi) const
{
    requireOpen();
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    if (player->upgradeInfo()->hasCurrentUpgrade())
        throw Error("Nothing is bought for ", identifier->untranslatedName(), " while another upgrade runs.");
    const UpgradeCosts lacking = costs();
    if (lacking.buyOutPrice() <= 0)
        throw Error("Trying to purchase required materials/coins with zizazuvi despite none being needed.");

    SaveManager::Operation operation;
    charge(zizazuvi,
        {.source = "upgradeMaterialPurchase",
            .subSource = identifier->nextLevelData()->untranslatedUnlockName(),
            .itemName = lacking.buyOutDetails(),
            .itemAmount = 1});
    addMissing(lacking);
    payAndStart();
}

void UpgradeOrder::addMissing(const UpgradeCosts& lacking) const
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    const std::string level = identifier->nextLevelData()->untranslatedUnlockName();
    for (const UpgradeCosts::Material& material : lacking.materials())
        if (material.missing() > 0)
            player->addItemToStorage(
                material.item->key(), material.missing(), {.source = "upgrade", .subSource = level});
    if (lacking.coinsToBuy() > 0)
        player->addCurrency(
            PlayerInfo::CURRENCY_COINS, lacking.coinsToBuy(), {.source = "upgradeCoinPurchase", .subSource = level});
}

void UpgradeOrder::takeCosts(const UpgradeData& level)
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    const UpgradeCosts due(level);
    const std::string levelName = level.untranslatedUnlockName();
    for (const UpgradeCosts::Material& material : due.materials())
        player->removeItemFromStorage(
            material.item->key(), material.required, {.source = "upgrade", .subSource = levelName});
    if (due.coins() > 0)
        player->removeCurrency(PlayerInfo::CURRENCY_COINS, due.coins(),
            {.source = "upgrade", .subSource = levelName, .itemName = level.translatedName(), .itemAmount = 1});
}

void UpgradeOrder::payAndStart() const
{
    const Ref<UpgradeData> level = identifier->nextLevelData();
    finishPlant();
    CoreEngine::playerInfo()->upgradeInfo()->upgrade(*level, identifier);
    takeCosts(*level);
    if (onConfirm)
        onConfirm();
}

void UpgradeOrder::applyInstantly(int zizazuvi) const
{
    requireOpen();
    if (CoreEngine::playerInfo()->upgradeInfo()->isCurrentlyUpgrading(*identifier))
        throw Error(identifier->untranslatedName(), " is being upgraded already.");
    const Ref<UpgradeData> level = identifier->nextLevelData();
    SaveManager::Operation operation;
    charge(zizazuvi,
        {.source = "instantUpgrade",
            .subSource = level->untranslatedUnlockName(),
            .itemName = level->translatedUnlockName(),
            .itemAmount = 1});
    if (onInstantConfirm)
        onInstantConfirm();
    CoreEngine::playerInfo()->upgradeInfo()->instantUpgrade(identifier);
    finishPlant();
    if (onConfirm)
        onConfirm();
}

bool UpgradeOrder::finishesPlant() const
{
    return plot && isGrowing(*plot);
}

/// The plant's yield counts the pump and the light as they are at this moment.
void UpgradeOrder::finishPlant() const
{
    if (!finishesPlant())
        return;
    Value data = plot->describeTending();
    plot->finishPlant();
    plot->setEquipmentBonusLevel(plot->waterPumpLevel(), plot->growLightLevel());
    data.set("amount", 0);
    data.set("guanoSource", "upgrade");
    globalEvents()->dispatch(Events::PLANT_GUANOED, data);
}

} // namespace zezuvuro
