#pragma once

#include "corvex/analytics/QuentaEvent.h"

namespace zezuvuro {

using namespace corvex;

// The game's own events for analytics, beside the framework's in QuentaEvent.h.

/// `type` is "block" or "unblock", `target` the other player's id.
struct BlockEvent : QuentaEvent {
    BlockEvent(std::string_view type, std::string_view target)
        : QuentaEvent("block", {{"type", type}, {"target", target}})
    {
    }
};

/// `type` is "follow" or "unfollow".
struct FollowEvent : QuentaEvent {
    FollowEvent(std::string_view type, std::string_view target)
        : QuentaEvent("follow", {{"type", type}, {"target", target}})
    {
    }
};

/// Something went into a production building, a slacker or a gizmo ("feed"), or came out of it ("collect").
struct ContraptionEvent : QuentaEvent {
    ContraptionEvent(std::string_view source, std::string_view type, std::string_view itemName, int itemAmount,
        int level, std::string_view hashId = "")
        : QuentaEvent("contraption",
              {{"name", source}, {"type", type}, {"itemName", itemName}, {"itemAmount", itemAmount}, {"hashId", hashId},
                  {"level", level}})
    {
    }
    /// The same for all inputs of one start, so that they can be put together again.
    void setHashId(std::string_view hashId) { setMember("hashId", hashId); }
};

struct CrateRewardEvent : QuentaEvent {
    CrateRewardEvent(std::string_view crateName, std::string_view source, std::string_view itemType,
        std::string_view itemName, int amount)
        : QuentaEvent("crateReward",
              {{"crateName", crateName}, {"source", source}, {"itemType", itemType}, {"itemName", itemName},
                  {"amount", amount}})
    {
    }
};

struct DecorationStorageEvent : QuentaEvent {
    DecorationStorageEvent(std::string_view itemName, bool isIntoStorage)
        : QuentaEvent(
              "decorationStorage", {{"toStorage", isIntoStorage}, {"itemName", itemName}}, Audience::allButQuenta)
    {
    }
};

/// Its entries carry the content: addCurrencyIn() and addCurrencyOut().
struct MaterialEvent : QuentaEvent {
    MaterialEvent() : QuentaEvent("materials") {}
};

/// `type` is "helpRequest", "helpOffer", "helpReceive" or "guano".
struct NurtureEvent : QuentaEvent {
    NurtureEvent(std::string_view type, int plotIndex, int floorIndex, std::string_view plantId, int masteryLevel,
        int waterPumpLevel, int growLightLevel, int tendNumber, int tendMax)
        : QuentaEvent("nurture",
              {{"type", type}, {"plotIndex", plotIndex}, {"floorIndex", floorIndex}, {"plantId", plantId},
                  {"masteryLevel", masteryLevel}, {"waterPumpLevel", waterPumpLevel},
                  {"growLightLevel", growLightLevel}, {"tendNumber", tendNumber}, {"tendMax", tendMax}})
    {
    }
};

struct PlantEvent : QuentaEvent {
    static constexpr int noYield = -1;

    /// A yield makes it the event of a harvest.
    PlantEvent(int plotIndex, int floorIndex, std::string_view plantId, int masteryLevel, int waterPumpLevel,
        int growLightLevel, int yield = noYield)
        : QuentaEvent(yield == noYield ? "plant" : "harvest",
              {{"plotIndex", plotIndex}, {"floorIndex", floorIndex}, {"plantId", plantId},
                  {"masteryLevel", masteryLevel}, {"waterPumpLevel", waterPumpLevel},
                  {"growLightLevel", growLightLevel}})
    {
        if (yield != noYield)
            setMember("yield", yield);
    }
};

struct QuentaGiftBoxEvent : QuentaEvent {
    QuentaGiftBoxEvent() : QuentaEvent("giftbox") {}

    struct Gift {
        std::string_view item = {};
        std::string_view type = {};
        int quantity = 0;
        std::string_view source = {};
        std::string_view subSource = {};
        std::string_view signature = {};
        double balance = 0;
    };
    void addGiftIn(const Gift& gift, double expiry) { addGift("currencyIn", gift, "expiry", expiry); }
    /// `status` is "claimed", "expired" or "trashed".
    void addGiftOut(const Gift& gift, std::string_view status) { addGift("currencyOut", gift, "status", status); }

private:
    void addGift(std::string_view list, const Gift& gift, std::string_view key, const Value& value)
    {
        Value entry = makeEntry({.currency = "giftbox",
            .amount = static_cast<double>(gift.quantity),
            .source = gift.source,
            .subSource = gift.subSource,
            .itemType = gift.type,
            .itemName = gift.item,
            .balance = gift.balance});
        entry.set("signature", gift.signature);
        entry.set(key, value);
        addEntry(list, entry);
    }
};

struct QuentaJobCompletedEvent : QuentaEvent {
    QuentaJobCompletedEvent(int jobSlot, std::string_view productsSold, int zizazuviSpent,
        std::string_view missingProductsPurchased, int coinsEarned, int xpEarned, std::string_view vehicle)
        : QuentaEvent("jobCompleted",
              {{"jobSlot", jobSlot}, {"productsSold", productsSold}, {"zizazuviSpent", zizazuviSpent},
                  {"missingProductsPurchased", missingProductsPurchased}, {"coinsEarned", coinsEarned},
                  {"xpEarned", xpEarned}, {"vehicle", vehicle}})
    {
    }
};

struct UiEvent : QuentaEvent {
    UiEvent(std::string_view element, std::string_view source)
        : QuentaEvent("ui", {{"name", element}, {"source", source}})
    {
    }
};

struct UpgradeEvent : QuentaEvent {
    UpgradeEvent(std::string_view type, int newLevel, int floorIndex = -1, int plotIndex = -1)
        : QuentaEvent("upgrade", {{"type", type}, {"floor", floorIndex}, {"plot", plotIndex}, {"newLevel", newLevel}})
    {
    }
};

/// A worker came from `source` to `destination`, and took the place of one with `replacedBonus`.
struct WorkerEvent : QuentaEvent {
    WorkerEvent(std::string_view workerId, std::string_view bonus, std::string_view destination,
        std::string_view replacedBonus = "", std::string_view source = "", int rarity = 0)
        : QuentaEvent("worker",
              {{"worker", workerId}, {"bonus", bonus}, {"destination", destination}, {"replaced", replacedBonus},
                  {"source", source}, {"rarity", rarity}},
              Audience::allButQuenta)
    {
    }
};

struct WorkerStorageEvent : QuentaEvent {
    WorkerStorageEvent(std::string_view workerId, bool isIntoStorage, std::string_view place)
        : QuentaEvent("workerStorage",
              {{"toStorage", isIntoStorage}, {"workerId", workerId},
                  {"source", isIntoStorage ? place : "workerStorage"},
                  {"destination", isIntoStorage ? "workerStorage" : place}},
              Audience::allButQuenta)
    {
    }
};

} // namespace zezuvuro
