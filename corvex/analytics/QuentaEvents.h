#pragma once

#include "corvex/analytics/QuentaEvent.h"

namespace corvex {

// What every game may want counted. Errors have a header of their own.

struct QuentaActionEvent : QuentaEvent {
    explicit QuentaActionEvent(std::string_view action, std::string_view source = "")
        : QuentaEvent("action", {{"name", action}, {"source", source}})
    {
    }
};

struct QuentaAwardEvent : QuentaEvent {
    QuentaAwardEvent(std::string_view itemType, std::string_view itemSubType, std::string_view itemName,
        std::string_view itemDisplayName, int itemAmount, int itemCount, std::string_view source,
        std::string_view subSource = "")
        : QuentaEvent("award",
              {{"itemType", itemType}, {"itemSubtype", itemSubType}, {"itemName", itemName},
                  {"itemDisplayName", itemDisplayName}, {"itemAmount", itemAmount}, {"itemCount", itemCount},
                  {"source", source}, {"subsource", subSource}})
    {
    }
};

/// All its data is in the entries of addCurrencyIn() and addCurrencyOut().
struct QuentaCurrencyEvent : QuentaEvent {
    QuentaCurrencyEvent() : QuentaEvent("currency") {}
};

/// Something in a saved record that the player cannot have earned.
struct QuentaFalseEarningsEvent : QuentaEvent {
    QuentaFalseEarningsEvent(std::string_view type, int amount)
        : QuentaEvent("falseEarnings", {{"type", type}, {"amount", amount}})
    {
    }
};

struct QuentaInstallEvent : QuentaEvent {
    static constexpr std::string_view INSTALL_TYPE_NEW = "new";
    static constexpr std::string_view INSTALL_TYPE_REACTIVATE = "reactivate";
    static constexpr std::string_view INSTALL_TYPE_APP_INVITE = "app_invite";

    explicit QuentaInstallEvent(
        std::string_view type = INSTALL_TYPE_NEW, std::string_view source = "", std::string_view subSource = "")
        : QuentaEvent("install", {{"type", type}, {"source", source}, {"subsource", subSource}})
    {
    }
};

/// An event of any name with any members.
struct SimpleQuentaEvent : QuentaEvent {
    explicit SimpleQuentaEvent(std::string_view eventName, const Value& members = Value::record())
        : QuentaEvent(eventName, {}, Audience::allButQuenta)
    {
        for (const auto& [key, value] : members.entries())
            setMember(key, value);
    }
};

struct QuentaSoftCurrencySpendEvent : SimpleQuentaEvent {
    QuentaSoftCurrencySpendEvent(int amount, std::string_view origin, std::string_view subSource = "")
        : SimpleQuentaEvent("spend_virtual_currency",
              Value::record({{"amount", amount}, {"origin", origin}, {"subsource", subSource}}))
    {
    }
};

// Sessions: from the moment that the player is there until the game goes to the background.

/// Sending it starts the session.
struct QuentaSessionBeginEvent : QuentaEvent {
    QuentaSessionBeginEvent() : QuentaEvent("sessionBegin") {}

protected:
    void addEventData(Value& data) override;
};

struct QuentaSessionEndEvent : QuentaEvent {
    explicit QuentaSessionEndEvent(
        std::string_view callStack = "", std::string_view exception = "", std::string_view reason = "");

protected:
    void addEventData(Value& data) override;
};

/// Who the player is and what they play on. The caller sets what it knows; what stays empty is left out.
struct QuentaUserUpdateEvent : QuentaEvent {
    QuentaUserUpdateEvent() : QuentaEvent("userUpdate") {}

    std::string realName;
    std::string playerAlias;
    std::string gender;
    std::string locale; ///< The device's language when empty.
    std::string advertisingId;
    std::string email;
    /// "18-24", or "18+" without an end.
    void setAge(int minAge = 0, int maxAge = 0);

protected:
    void addEventData(Value& data) override;

private:
    std::string _age;
};

// Quests

struct QuentaQuestEvent : QuentaEvent {
    QuentaQuestEvent(std::string_view eventName, std::string_view questName, std::string_view chainName = "",
        int chainStepNumber = 0, int chainTotalSteps = 0)
        : QuentaEvent(eventName,
              {{"name", questName}, {"chainName", chainName}, {"chainStepNumber", chainStepNumber},
                  {"chainTotalSteps", chainTotalSteps}},
              Audience::allButQuenta)
    {
    }
};

struct QuentaQuestBeginEvent : QuentaQuestEvent {
    explicit QuentaQuestBeginEvent(
        std::string_view questName, std::string_view chainName = "", int chainStepNumber = 0, int chainTotalSteps = 0)
        : QuentaQuestEvent("questBegin", questName, chainName, chainStepNumber, chainTotalSteps)
    {
    }
};

struct QuentaQuestEndEvent : QuentaQuestEvent {
    explicit QuentaQuestEndEvent(
        std::string_view questName, std::string_view chainName = "", int chainStepNumber = 0, int chainTotalSteps = 0)
        : QuentaQuestEvent("questEnd", questName, chainName, chainStepNumber, chainTotalSteps)
    {
    }
};

struct QuentaQuestFailEvent : QuentaQuestEvent {
    explicit QuentaQuestFailEvent(std::string_view questName, std::string_view chainName = "", int chainStepNumber = 0,
        int chainTotalSteps = 0, double chainProgress = 0)
        : QuentaQuestEvent("questFail", questName, chainName, chainStepNumber, chainTotalSteps)
    {
        setMember("chainProgress", chainProgress);
    }
};

// The store

struct QuentaPurchaseAttemptEvent : QuentaEvent {
    explicit QuentaPurchaseAttemptEvent(
        std::string_view itemType = "", std::string_view itemSubType = "", std::string_view itemName = "")
        : QuentaEvent("purchaseAttempt", {{"itemType", itemType}, {"itemSubtype", itemSubType}, {"itemName", itemName}})
    {
    }
};

/// Something was paid for with real money.
struct QuentaPurchaseEvent : QuentaEvent {
    QuentaPurchaseEvent(std::string_view currencyCode, double cost, double revenue, std::string_view transactionId)
        : QuentaEvent("purchase")
    {
        setPurchasedItem("", "", "");
        setMember("currency", currencyCode);
        setMember("cost", cost);
        setMember("revenue", revenue);
        setMember("transactionId", transactionId);
    }
    void setPurchasedItem(std::string_view itemType, std::string_view itemSubType, std::string_view itemName,
        int itemAmount = 0, int itemCount = 1, std::optional<std::string_view> displayName = {})
    {
        setMember("itemType", itemType);
        setMember("itemSubtype", itemSubType);
        setMember("itemName", itemName);
        setMember("itemAmount", itemAmount);
        setMember("itemCount", itemCount);
        setMember("itemDisplayName", displayName.value_or(itemName));
    }
};

/// Something was paid for with what the game gives.
struct QuentaSoftCurrencyPurchaseEvent : SimpleQuentaEvent {
    QuentaSoftCurrencyPurchaseEvent(std::string_view productId, int cost, std::string_view currency,
        std::string_view itemType, std::string_view itemId, double quantity, bool isBundle, bool isGachaChest)
        : SimpleQuentaEvent("purchase_soft",
              Value::record({{"productId", productId}, {"cost", cost}, {"currency", currency}, {"itemType", itemType},
                  {"itemId", itemId}, {"quantity", quantity}, {"isBundle", isBundle}, {"isGachaChest", isGachaChest}}))
    {
    }
};

} // namespace corvex
