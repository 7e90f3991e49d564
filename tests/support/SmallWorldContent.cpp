#include "tests/support/SmallWorld.h"

namespace zezuvuro {

// Few things of each kind, with round numbers. Tests rely on them: add another thing rather than change one.
const std::string_view SmallWorld::content = R"JSON({
"tweakables": {
    "busStopWorkerCooldownSeconds": 3600, "dailyRewardResetSeconds": 36000, "dezoCooldownSeconds": 7200,
    "dezoUnlockLevel": 4, "emeraldPotsEnabled": true, "mailListEnabled": true, "mailListMinLevel": 3,
    "mailListCooldown": 7, "showDailyRewards": true, "spidermitesActive": true, "starterPackDailyEnabled": 0,
    "zodavDispensaryMaterialChance": 0
},
"PlayerLevel": {
    "1": {"xp": 0}, "2": {"xp": 50, "rewards": [{"item": "coins", "quantity": 20}]},
    "3": {"xp": 80, "rewards": [{"item": "wood", "quantity": 2}, {"item": "zizazuvi", "quantity": 1}]},
    "4": {"xp": 100}, "5": {"xp": 150}
},
"Item": {
    "mint": {"type": "stash", "jobBoardWeight": 1, "sellPrice": 3, "potbuckPurchaseValue": 1},
    "lotus": {"type": "stash", "unlockLevel": 3, "jobBoardWeight": 1, "sellPrice": 8, "potbuckPurchaseValue": 2},
    "coinflower": {"type": "stash"},
    "flour": {"type": "stash", "subtype": 1, "jobBoardWeight": 1, "sellPrice": 10, "potbuckPurchaseValue": 2},
    "wood": {"type": "storage", "sellPrice": 5, "potbuckPurchaseValue": 2},
    "nail": {"type": "storage", "sellPrice": 5, "potbuckPurchaseValue": 2},
    "surprise": {"type": "mysteryBox"}
},
"Plant": {
    "mint": {"xp": 2, "mastery": [
        {"growTime": 900, "initialOffsetTime": 60, "waterTime": 120, "finalOffsetTime": 30, "tendingTarget": 6,
            "minBaseYield": 1, "maxBaseYield": 4, "xpBonus": 5, "cost": 10, "targetYield": 8, "targetThreshold": 2},
        {"growTime": 800, "initialOffsetTime": 50, "waterTime": 100, "finalOffsetTime": 20, "tendingTarget": 6,
            "minBaseYield": 2, "maxBaseYield": 5, "xpBonus": 6, "cost": 10, "targetYield": 10, "targetThreshold": 3}]},
    "lotus": {"unlockLevel": 3, "xp": 4, "mastery": [
        {"growTime": 3600, "initialOffsetTime": 300, "waterTime": 600, "finalOffsetTime": 60, "tendingTarget": 5,
            "minBaseYield": 2, "maxBaseYield": 2, "xpBonus": 20, "cost": 40}]},
    "coinflower": {"yieldType": "coins", "yieldQuantityPerType": 15, "xp": 1, "mastery": [
        {"growTime": 600, "tendingTarget": 2, "minBaseYield": 1, "maxBaseYield": 1}]},
    "mystery_seed": {"isMysterySeed": true, "mastery": [
        {"growTime": 1200, "initialOffsetTime": 60, "waterTime": 60, "tendingTarget": 4, "minBaseYield": 1,
            "maxBaseYield": 1}]}
},
"Pot": {"clay": {}, "gold": {"growTimeMultiplier": 0.5}},
"MysterySeed": {
    "lotus": {"plant": "lotus", "weight": 1, "minLevel": 1, "maxLevel": 3},
    "coinflower": {"plant": "coinflower", "weight": 3, "minLevel": 4, "maxLevel": 10}
},
"Upgrade": {
    "stash1": {"type": "stash", "level": 1, "typeData": {"capacity": 20}},
    "stash2": {"type": "stash", "level": 2, "unlockLevel": 2, "buildUpgradeTime": 600,
        "requirements": {"coins": 100, "wood": 2}, "typeData": {"capacity": 30}},
    "storage1": {"type": "storage", "level": 1, "typeData": {"capacity": 10}},
    "storage2": {"type": "storage", "level": 2, "buildUpgradeTime": 600, "requirements": {"coins": 100, "wood": 2},
        "typeData": {"capacity": 15}},
    "decorationStorage1": {"type": "decorationStorage", "level": 1, "typeData": {"capacity": 5}},
    "workerStorage1": {"type": "workerStorage", "level": 1, "typeData": {"capacity": 2}},
    "generator1": {"type": "generator", "level": 1, "floor": 1,
        "typeData": {"plotStart": 1, "plotEnd": 2, "plots": {"2": "plot1"}}},
    "generator2": {"type": "generator", "level": 2, "floor": 1, "unlockLevel": 2, "buildUpgradeTime": 1200,
        "requirements": {"coins": 200}, "typeData": {"plotStart": 3, "plotEnd": 4, "plots": {"3": "plot2", "4": "plot3"}}},
    "generator1_floor2": {"type": "generator", "level": 1, "floor": 2,
        "typeData": {"plotStart": 1, "plotEnd": 2, "plots": {"1": "plot4", "2": "plot5"}}},
    "plot1": {"type": "plot", "level": 1, "floor": 1, "requirements": {"coins": 50}},
    "plot2": {"type": "plot", "level": 2, "floor": 1, "requirements": {"coins": 100}},
    "plot3": {"type": "plot", "level": 3, "floor": 1, "requirements": {"coins": 150}},
    "plot4": {"type": "plot", "level": 4, "floor": 2, "requirements": {"coins": 200}},
    "plot5": {"type": "plot", "level": 5, "floor": 2, "requirements": {"coins": 250}},
    "growLight1": {"type": "growLight", "level": 1},
    "growLight2": {"type": "growLight", "level": 2, "buildUpgradeTime": 300, "requirements": {"coins": 60}},
    "waterPump1": {"type": "waterPump", "level": 1},
    "waterPump2": {"type": "waterPump", "level": 2, "buildUpgradeTime": 300, "requirements": {"coins": 60}},
    "waterPump3": {"type": "waterPump", "level": 3, "unlockLevel": 4, "buildUpgradeTime": 600},
    "dispensary0": {"type": "dispensary", "level": 0},
    "dispensary1": {"type": "dispensary", "level": 1, "buildUpgradeTime": 60, "typeData": {"sellMultiplier": 1}},
    "dispensary2": {"type": "dispensary", "level": 2, "buildUpgradeTime": 600, "typeData": {"sellMultiplier": 1.1}},
    "busStop0": {"type": "busStop", "level": 0}, "busStop1": {"type": "busStop", "level": 1},
    "busStop2": {"type": "busStop", "level": 2, "buildUpgradeTime": 600},
    "vehicle1": {"type": "vehicle", "level": 1, "typeData": {"jobSlot": 3}},
    "vehicle2": {"type": "vehicle", "level": 2, "buildUpgradeTime": 600, "typeData": {"jobSlot": 4}},
    "mill1": {"type": "mill", "level": 1, "buildUpgradeTime": 300, "requirements": {"coins": 100},
        "typeData": {"inputs": [{"id": "mint", "quantity": 3}], "output": {"id": "flour", "quantity": 2},
            "runTime": 120, "xp": 4, "maintInt": 2, "maintTime": 60, "maintRequirements": {"wood": 1}}},
    "mill2": {"type": "mill", "level": 2, "unlockLevel": 3, "buildUpgradeTime": 600, "requirements": {"coins": 200},
        "typeData": {"inputs": [{"id": "lotus", "quantity": 1}, {"id": "coins", "quantity": 5}],
            "output": {"id": ["flour", "nail"], "min": 1, "max": 3}, "runTime": 240, "xp": 8, "maintInt": 3}},
    "raccoon1": {"type": "raccoon", "level": 1,
        "typeData": {"inputs": [{"id": "coins", "quantity": 10}], "output": {"id": "wood", "quantity": 1}, "runTime": 600}}
},
"Contraption": {"mill": {"initialWorkerId": "1"}, "raccoon": {}},
"Worker": {
    "1": {"contraption": "mill", "busStopWeight": 5, "busStopActiveTime": 1800,
        "slacker": {"type": "repeater", "itemType": "stash", "itemId": "mint", "itemAmount": 1, "cooldown": 300,
            "maintenanceCount": 3, "maintRequirements": {"wood": 1}}},
    "2": {"contraption": "mill", "rarity": 1, "unlockLevel": 2, "busStopWeight": 5, "busStopActiveTime": 1800,
        "slacker": {"type": "contraption", "itemType": "storage", "itemId": "nail", "itemAmount": 1, "runTime": 600,
            "inputs": [{"id": "mint", "quantity": 2}]}},
    "3": {"rarity": 2, "slacker": {"type": "quest", "itemType": "currency", "itemId": "coins", "itemAmount": 30,
        "cooldown": 900}},
    "22": {"contraption": "mill"}, "30": {"busStopActiveTime": 3600}, "31": {"contraption": "raccoon"}
},
"WorkerTask": {"task": {"baseXp": 10, "variationMod": 0.5, "levelMod": 0.1, "xpModifiers": [1, 2, 3, 4, 5],
    "rarityWeights": [10, 5, 1, 0, 0], "populationRewardBaseXp": 10,
    "populationRewardXpModifiers": [1, 1, 1, 1, 1]}},
"SlackerCapacity": {"1": {"minPopulationNum": 1, "maxPopulationNum": 5, "capacity": 1},
    "2": {"minPopulationNum": 6, "maxPopulationNum": 99, "capacity": 3}},
"GizmoRarity": {"0": {"steps": [{"cards": 1}, {"cards": 3, "coins": 50}, {"cards": 5}]}},
"Gizmo": {
    "sprinkler": {"gizmoType": "repeater", "unlockLevel": 2, "levels": [
        {"collectDelay": 600, "output": {"item": "coins", "quantity": 10}, "maintenanceCount": 2, "maintenanceTime": 60,
            "maintRequirements": {"wood": 1}},
        {"collectDelay": 300, "output": {"item": "coins", "quantity": 20}}]},
    "press": {"gizmoType": "contraption", "hidden": true, "levels": [
        {"collectDelay": 100, "inputs": {"mint": 2}, "output": {"item": "wood", "quantity": 1}}]},
    "brochizmo": {"levels": [{"collectDelay": 60, "output": {"item": "coins", "quantity": 1}}]}
},
"MapItem": {
    "growOp": {"type": "building"}, "mill": {"type": "building"}, "busStop": {"type": "building"},
    "bench": {"type": "decoration", "movable": true}, "bush": {"type": "obstacle"},
    "slacker": {"type": "slacker", "movable": true}, "worker_3": {"type": "slacker", "movable": true},
    "1": {"type": "worker"}, "sprinkler": {"type": "gizmo", "movable": true}, "press": {"type": "gizmo", "movable": true}
},
"Obstacle": {"bush": {"obstacleId": "bush", "removalTime": 60, "requirements": {"coins": 10}, "reward": "wood",
    "minRewardQuantity": 2, "maxRewardQuantity": 5}},
"LandSegment": {
    "0": {"name": "home", "coords": [[0, 0, 10, 10]], "items": [{"staticDataKey": "growOp", "row": 1, "column": 1},
        {"staticDataKey": "mill", "row": 4, "column": 4}, {"staticDataKey": "bush", "row": 8, "column": 2}]},
    "1": {"name": "meadow", "unlockLevel": 2, "unlockCurrency1": "coins", "unlockCost1": 500, "unlockCurrency2": "wood",
        "unlockCost2": 3, "unlockLandSegments": ["0"], "coords": [[10, 0, 10, 10]],
        "items": [{"staticDataKey": "bush", "row": 12, "column": 3}]}
},
"Vehicle": {"1": {"type": "van", "assetName": "van", "jobTime": 60},
    "2": {"type": "rental", "assetName": "scooter", "jobTime": 30, "rentalTime": 3600, "coinMultiplier": 2}},
"MysteryBoxPool": {
    "surprise": {"title": "surprise", "style": "FFFFFF", "entries": [{"id": "money"}]},
    "dailyReward_1-6": {"title": "daily", "style": "FFFFFF", "entries": [{"id": "money"}]},
    "dailyReward_7": {"title": "daily", "style": "FFFFFF", "entries": [{"id": "treasure"}]}
},
"MysteryBoxRewardPool": {"money": {"jackpot": "coins", "entries": [{"id": "coins"}]},
    "treasure": {"entries": [{"id": "zizazuvi"}]}},
"MysteryBoxReward": {
    "coins": {"type": "currency", "item": "coins", "minQuantity": 2, "maxQuantity": 2, "levelModifier": 1},
    "zizazuvi": {"type": "currency", "item": "zizazuvi", "minQuantity": 5, "maxQuantity": 5}},
"GachaChest": {"trunk": {"art": "trunk", "unlockLevel": 2}},
"GachaChestTeaserCategory": {"card": {"type": "card_0", "order": 2, "layout": "cards"},
    "coins": {"type": "coins", "order": 1, "layout": "items"}, "stash": {"type": "stash", "order": 3, "layout": "items"},
    "storage": {"type": "storage", "order": 4, "layout": "items"}},
"PurchasableHardCurrency": {
    "plantpot.gold": {"category": "goldenPot"}, "plantpot.gold.1": {"category": "goldenPot", "productId": "gold2"}},
"PurchasableSoftCurrency": {
    "trunks": {"category": "gachaChest", "itemId": "trunk", "quantity": 3, "cost": 5, "currency": "zizazuvi",
        "contents": [{"type": "gachaChest", "item": "trunk", "quantity": 1}]},
    "freeTrunk": {"category": "gachaChest", "itemId": "trunk", "cost": 0, "currency": "coins",
        "contents": [{"type": "gachaChest", "item": "trunk", "quantity": 1}],
        "additionalData": {"freeClaimInterval": 3600, "freeClaimTimerKey": "free", "maxLevel": 4}},
    "otherFreeTrunk": {"category": "", "itemId": "trunk", "cost": 0, "currency": "coins",
        "additionalData": {"freeClaimInterval": 3600, "freeClaimTimerKey": "free"}}
},
"DispensarySettings": {"1": {"minLevel": 1, "maxLevel": 99, "npcTime": 3600}},
"SpiderMiteRule": {
    "home": {"intervalMin": 60, "intervalMax": 60, "intervalThreshold": 3, "intervalGainMin": 30, "intervalGainMax": 30,
        "intervalCap": 300, "intervalReset": 86400},
    "visitor": {"intervalMin": 60, "intervalMax": 60, "intervalCap": 300}
},
"SpiderMiteReward": {"coins": {"type": "currency", "item": "coins", "minQuantity": 5, "maxQuantity": 5},
    "wood": {"type": "storage", "item": "wood", "minQuantity": 1, "maxQuantity": 3}}
})JSON";

} // namespace zezuvuro
