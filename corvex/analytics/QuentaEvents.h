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

/// Its entries tell all: addCurrencyIn() and addCurrencyOut().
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
    explicit SimpleQuentaEvent(std::string_view eventName, std::initializer_list<Value::Entry> members = {})
        : QuentaEvent(eventName, members, Audience::allButQuenta)
    {
    }
};

struct QuentaSoftCurrencySpendEvent : SimpleQuentaEvent {
    QuentaSoftCurrencySpendEvent(int amount, std::string_view origin, std::string_view subSource = "")
        : SimpleQuentaEvent(
            "spend_virtual_currency", {{"amount", amount}, {"origin", origin}, {"subsource", subSource}})
    {
    }
};

} // namespace corvex
