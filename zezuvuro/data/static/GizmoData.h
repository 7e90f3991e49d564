#pragma once

#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/data/static/InputResourceData.h"
#include "zezuvuro/data/static/IUnlockData.h"

#include <optional>

namespace zezuvuro {

/// One line of what a better card level changes: "Takes 1h 20m, then 1h 10m".
struct LevelDataStatChange {
    std::string title;
    std::string icon;
    std::string valueCurrent;
    std::string valueNext;
};

/// What a gizmo does at one card level.
struct GizmoLevelData : Object, DataReader {
    explicit GizmoLevelData(const Value& record);

    /// Seconds until its output is ready.
    const int collectDelay = intOrThrow("collectDelay");
    const std::vector<InputResourceData> inputs = readPrice("inputs", "feed");
    /// Runs between two resupplies; 0 for none.
    const int useLimit = intOr("maintenanceCount", 0);
    /// Seconds of a resupply.
    const int maintanceTime = intOr("maintenanceTime", 0);
    const std::vector<InputResourceData> maintenanceInputResources = readPrice("maintRequirements", "maintenance");
    /// Zizazuvi for each second left.
    const double speedUp = numberOr("speedUp", 0);

    /// A new award at each call, to be granted.
    Ref<AwardData> output() const;

    bool hasUseLimit() const { return useLimit > 0; }

    /// What the next level changes, for the upgrade dialog; nothing for none, or for the same level.
    std::vector<LevelDataStatChange> getUpgradeStatChangeList(const Ref<GizmoLevelData>& next) const;

private:
    std::vector<InputResourceData> readPrice(std::string_view key, std::string_view source) const;
};

/// What lifts a gizmo from one card level to the next.
struct RarityCostData : DataReader {
    explicit RarityCostData(const Value& record);

    int cards = intOrThrow("cards");
    /// Coins, or else zizazuvi, or nothing.
    std::optional<InputResourceData> currency;
};

/// The card levels of all gizmos of one rarity, whose number is the key. Step 0 unlocks the gizmo.
struct GizmoRarityData : Definition {
    using Definition::Definition;

    const std::vector<RarityCostData> steps = listOf<RarityCostData>("steps");
};

/// A collectible that stands on the farm and makes something. Cards unlock it and lift its level.
struct GizmoData : IUnlockData {
    GizmoData(std::string key, const Value& data) : IUnlockData(std::move(key), data, "") {}

    /// "contraption" runs when it is fed, "repeater" by itself; or "none".
    const std::string gizmoType = textOr("gizmoType", "none");
    /// From 0, common, to 4, legendary.
    const int rarity = intOr("rarity", 0);
    /// Kept out of lists until the player has a card of it.
    const bool hidden = flagOr("hidden", false);
    const std::string puppetSuffix = textOr("puppetSuffix", "");
    // Coins and experience for selling one.
    const int sellValue = intOr("sellValue", 0);
    const int sellExperience = intOr("sellExperience", 0);

    const std::string& gizmoId() const { return key(); }
    std::string getPuppetName() const;
    std::string getAnimationName() const;
    std::string translatedName() const { return Localization::translate(nameId()); }
    std::string translatedUnlockName() const override { return translatedName(); }
    std::string nameId() const { return concat({"GIZMO_", key(), "_NAME"}); }
    std::string descriptionTextId() const { return concat({"GIZMO_", key(), "_DESCRIPTION"}); }
    std::string unlockSubsource() const { return concat({"gizmo_", key(), "_0"}); }

    /// Levels count from 1, and 0 is the first as well; empty past the last.
    Ref<GizmoLevelData> getLevelData(int level) const;
    /// What a gizmo of this level does. One whose level was withdrawn works like the highest one that there is.
    Ref<GizmoLevelData> getServingLevel(int level) const;
    Ref<AwardData> baseOutput() const;
    /// What it takes to leave this level; nothing at the highest.
    std::optional<RarityCostData> getUpgradeRequirementsForLevel(int level) const;
    int getMaxLevel() const;

    // What the player can do with it.
    bool isInPlayerLevelRange() const;
    /// With the cards for it; the price is a matter of its own.
    bool canUnlock() const;
    bool canUpgrade(int level) const;
    bool hasCurrencyToUnlock() const { return hasCurrencyToUpgrade(0); }
    bool hasCurrencyToUpgrade(int level) const;

    static Ref<GizmoData> getGizmoById(std::string_view id) { return findDefinition<GizmoData>(id); }
    /// All but the hidden ones of which the player has nothing.
    static std::vector<Ref<GizmoData>> getAvailableGizmos();
    static int getLowestGizmoUnlockLevel();
    static std::string getGizmoTypeIcon(std::string_view type);

    // Orders of the card collection, for std::ranges::sort. What the player has comes first in each group, then what
    // their level allows. The output's place is the one in getCollectionCardsOutputPriority().
    /// What the player has, by output and rarity.
    static bool gizmoSort(const Ref<GizmoData>& a, const Ref<GizmoData>& b);
    static bool rarityGizmoSort(const Ref<GizmoData>& a, const Ref<GizmoData>& b);
    static bool outputGizmoSort(const Ref<GizmoData>& a, const Ref<GizmoData>& b);

private:
    struct Standing;

    DataReader art() const;
    Standing standing() const;

    const std::vector<Ref<GizmoLevelData>> _levels = listOf<GizmoLevelData>("levels");
};

} // namespace zezuvuro
