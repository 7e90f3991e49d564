#include "zezuvuro/rules/UpgradeOrder.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/rules/plots.h"
#include "zezuvuro/rules/tryPay.h"

namespace zezuvuro {

bool UpgradeOrder::isOpen() const
{
    const Ref<IUpgradeIdentifier> present =
        restoreUpgradeIdentifier(identifier->serialize()); // It reads the levels anew.
    return present->nextLevelData() == identifier->nextLevelData() && present->canUpgrade(false)
        && !CoreEngine::playerInfo()->upgradeInfo()->isCurrentlyUpgrading(*identifier);
}

void UpgradeOrder::start() const
{
    const UpgradeCosts due = costs();
    const SaveManager::Operation operation;
    if (!buyMissing(due))
        return;
    finishPlant();
    CoreEngine::playerInfo()->upgradeInfo()->upgrade(*identifier->nextLevelData(), identifier);
    take(due);
    if (onConfirm)
        onConfirm();
}

bool UpgradeOrder::buyMissing(const UpgradeCosts& costs) const
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    const std::string level = identifier->nextLevelData()->untranslatedUnlockName();
    if (!tryPay(Price::zizazuvi(costs.buyOutPrice()),
            {.source = "upgradeMaterialPurchase",
                .subSource = level,
                .itemName = costs.buyOutDetails(),
                .itemAmount = 1}))
        return false;
    for (const UpgradeCosts::Material& material : costs.materials())
        if (material.missing() > 0)
            player->addItemToStorage(
                material.item->key(), material.missing(), {.source = "upgrade", .subSource = level});
    if (costs.coinsToBuy() > 0)
        player->addCurrency(
            PlayerInfo::CURRENCY_COINS, costs.coinsToBuy(), {.source = "upgradeCoinPurchase", .subSource = level});
    return true;
}

void UpgradeOrder::take(const UpgradeCosts& costs) const
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    const Ref<UpgradeData> level = identifier->nextLevelData();
    const std::string levelName = level->untranslatedUnlockName();
    for (const UpgradeCosts::Material& material : costs.materials())
        player->removeItemFromStorage(
            material.item->key(), material.required, {.source = "upgrade", .subSource = levelName});
    if (costs.coins() > 0)
        player->removeCurrency(PlayerInfo::CURRENCY_COINS, costs.coins(),
            {.source = "upgrade", .subSource = levelName, .itemName = level->translatedName(), .itemAmount = 1});
}

void UpgradeOrder::applyInstantly() const
{
    const Ref<UpgradeData> level = identifier->nextLevelData();
    const SaveManager::Operation operation;
    if (!tryPay(Price::zizazuvi(costs().instantPrice()),
            {.source = "instantUpgrade",
                .subSource = level->untranslatedUnlockName(),
                .itemName = level->translatedUnlockName(),
                .itemAmount = 1}))
        return;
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
