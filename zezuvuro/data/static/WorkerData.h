#pragma once

#include "zezuvuro/data/static/ContraptionItemData.h"
#include "zezuvuro/data/static/Definition.h"
#include "zezuvuro/data/static/InputResourceData.h"

namespace zezuvuro {

/// What a worker does who idles on the farm. Without any, the type is "none".
struct SlackerData : DataReader {
    explicit SlackerData(const Value& record);

    /// "contraption" runs when it is fed, "repeater" by itself, "quest" after a job; or "none".
    std::string slackerType = textOr("type", "none");
    // What a run gives, as in an award.
    RewardType itemType = textOr("itemType", "");
    std::string itemId = textOr("itemId", "");
    int itemAmount = intOr("itemAmount", 0);
    // Seconds of a run, and of the wait after it.
    int runTime = intOr("runTime", 0);
    int cooldown = intOr("cooldown", 0);
    /// Zizazuvi for each second left.
    double speedUp = numberOr("speedUp", 0);
    /// Runs between two resupplies; 0 for none.
    int maintenanceCount = intOr("maintenanceCount", 0);
    std::vector<InputResourceData> maintenanceInputResources = read("maintRequirements", readPrice);
    std::vector<ContraptionItemData> inputs = listOf<ContraptionItemData>("inputs");

    bool hasUseLimit() const { return maintenanceCount > 0; }
    /// "" for types without one.
    static std::string getSlackerTypeIcon(std::string_view type);
};

/// Everyone who can work on a farm. The key is a whole number; the raccoon is known as "31" and as "raccoon".
struct WorkerData : Definition {
    /// How the figure is drawn: from parts of its own, or put together from an avatar map.
    enum ArtSystem { undefinedArt = -1, classicArt = 0, avatarArt = 1 };

    // Workers with a part of their own in the game.
    static constexpr std::string_view dezoId = "30";
    static constexpr std::string_view raccoonId = "31";

    using Definition::Definition;

    /// May arrive on the farm.
    const bool active = flagOr("active", true);
    /// From 0, regular, to 4, premium.
    const int rarity = intOr("rarity", 0);
    const int unlockLevel = intOr("unlockLevel", 0);
    /// Chance to come by bus; workers with one come no other way.
    const int busStopWeight = intOr("busStopWeight", 0);
    /// Seconds of waiting at the bus stop.
    const int busStopActiveTime = intOr("busStopActiveTime", 0);
    /// Key of the building they staff; "" for none.
    const std::string contraption = textOr("contraption", "");
    const SlackerData slackerData = read("slacker", [](const Value& slacker) { return SlackerData(slacker); });
    const int artSystem = art().intOr("artSystem", undefinedArt);
    /// Start of the names of the figure's animations, or its avatar map.
    const std::string artData = art().textOr(artSystem == classicArt ? "icon" : "avatarMap", "");
    const std::string puppetSuffix = textOr("puppetSuffix", "");
    const double scale = numberOr("scale", 1);

    const std::string& workerId() const { return key(); }
    bool busStopOnly() const { return busStopWeight > 0; }

    std::string translatedName() const { return Localization::translate(nameId()); }
    /// What a worker who is sent away writes: another letter at each call.
    static std::string constructLetter();
    std::string nameId() const { return concat({"worker_", key(), "_name"}); }
    std::string personalityTextId() const { return concat({"worker_", key(), "_personality_text"}); }
    std::string descriptionTextId() const { return concat({"worker_", key(), "_description_text"}); }

    static Ref<WorkerData> getWorkerById(std::string_view id) { return findDefinition<WorkerData>(id); }

private:
    DataReader art() const;
};

} // namespace zezuvuro
