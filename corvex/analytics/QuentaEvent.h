#pragma once

#include "base/Value.h"

#include <optional>
#include <string>

namespace corvex {

using namespace base;

/// Whom analytics events are about.
class IAnalyticsUser {
public:
    virtual ~IAnalyticsUser() = default;
    /// A record that goes into the "user" member of every event.
    virtual Value userStats() const = 0;
};

/// Something worth counting. Most kinds of event are a name and its members:
///
///     struct BlockEvent : QuentaEvent {
///         BlockEvent(std::string_view type, std::string_view target)
///             : QuentaEvent("block", {{"type", type}, {"target", target}})
///         {
///         }
///     };
class QuentaEvent : public Object {
public:
    enum class Audience { everyone, allButQuenta };

    explicit QuentaEvent(std::string_view eventName = "", std::initializer_list<Value::Entry> members = {},
        Audience audience = Audience::everyone);

    const std::string& name() const { return _eventName; }
    Audience audience() const { return _audience; }
    void setUser(const IAnalyticsUser* user) { _user = user; }

    /// When it happened, in Unix milliseconds, and its place in the cache: set by a logger's cache. -1 means that it is
    /// being sent, and that no cache has it.
    double timestamp = -1;
    double cacheId = -1;

    /// What the player got, or gave away for something.
    struct CurrencyEntry {
        std::string_view currency = {};
        double amount = 0;
        std::string_view source = {};
        std::string_view subSource = {};
        std::string_view itemType = {};
        std::string_view itemSubType = {};
        std::string_view itemName = {};
        int itemAmount = 0;
        int itemCount = 1;
        double balance = 1;                               ///< After the change.
        std::optional<std::string_view> displayName = {}; ///< The itemName when there is none.
    };
    void addCurrencyIn(const CurrencyEntry& entry) { addEntry("currencyIn", makeEntry(entry)); }
    void addCurrencyOut(const CurrencyEntry& entry) { addEntry("currencyOut", makeEntry(entry)); }

    /// Built at the first read and shared by all loggers. Copy it before changing it.
    Value eventData();

protected:
    /// For members that are known only when the event is sent. An override calls its base's first.
    virtual void addEventData(Value& data);
    void setMember(Name name, Value value) { _members.set(name, std::move(value)); }

    static Value makeEntry(const CurrencyEntry& entry);
    void addEntry(std::string_view list, const Value& entry);

private:
    std::string _eventName;
    Audience _audience;
    const IAnalyticsUser* _user = nullptr; // Only valid while the manager hands the event out.
    Value _currencies = Value::record();   // "currencyIn" and "currencyOut", each only with entries.
    Value _members;
    Value _eventData;
};

} // namespace corvex
