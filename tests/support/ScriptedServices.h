#pragma once

#include "base/Json.h"
#include "device/Alert.h"
#include "device/Billing.h"
#include "device/Firebase.h"
#include "device/System.h"
#include "tests/support/StoreKeyPair.h"

#include <deque>
#include <functional>
#include <map>

// Services of phones that a desktop lacks. A test puts one in its place, `device.billing = make<ScriptedBilling>()`,
// sets what it answers, and reads what it was asked.
namespace device {

/// A store that sells the products it is given. What it is asked for happens later, in steps: first it acts, then it
/// tells. deliver() lets it do all. A test that ends the game in between, or wants silence, calls deliverNext() and
/// hangUp().
class ScriptedBilling : public Billing {
public:
    /// What setUp(), requestProducts() and purchase() answer at once.
    bool isWorking = true;
    std::vector<BillingProduct> products;
    /// What the player's account holds.
    std::vector<BillingPurchase> owned;
    /// Calls that fail, as they stand in `calls`.
    std::map<std::string, BillingFailure> failures;

    int soldCount = 0;

    /// "setUp key", "purchase pot.1 x1", "finish t1", "consume t1", …
    std::vector<std::string> calls;

    /// False when nothing is left to do.
    bool deliverNext()
    {
        if (_steps.empty())
            return false;
        const auto step = std::move(_steps.front());
        _steps.pop_front();
        step();
        return true;
    }
    void deliver()
    {
        while (deliverNext()) {
        }
    }
    void hangUp() { _steps.clear(); }

    bool setUp(const std::string& publicKey) override
    {
        return call("setUp " + publicKey, setUpFailed, {}, [this] { setUpSucceeded.send(); });
    }
    bool requestProducts(const std::vector<std::string>& ids, bool) override
    {
        std::vector<BillingProduct> found;
        for (const BillingProduct& product : products)
            if (std::find(ids.begin(), ids.end(), product.id) != ids.end())
                found.push_back(product);
        return call("requestProducts", productsFailed, {}, [this, found] { productsLoaded.send(found); });
    }
    bool purchase(const std::string& productId, int quantity) override
    {
        const std::string id = concat({"t", ++_purchaseCount});
        const std::string receipt = toJson(Value::record({{"orderId", id}, {"productId", productId}}));
        const BillingPurchase bought{
            productId, id, BillingPurchase::State::purchased, receipt, zezuvuro::StoreKeyPair::sign(receipt)};
        return call(
            concat({"purchase ", productId, " x", quantity}), purchaseFailed,
            [this, bought] {
                ++soldCount;
                owned.push_back(bought);
            },
            [this, bought] { purchasesUpdated.send({bought}); });
    }
    void finish(const BillingPurchase& purchase) override
    {
        call("finish " + purchase.transactionId, finishFailed, {},
            [this, purchase] { finishSucceeded.send({purchase}); });
    }
    void consume(const BillingPurchase& purchase) override
    {
        call(
            "consume " + purchase.transactionId, consumeFailed,
            [this, purchase] {
                std::erase_if(owned, [&](const auto& one) { return one.transactionId == purchase.transactionId; });
            },
            [this, purchase] { consumeSucceeded.send(purchase); });
    }
    bool canListOwned() const override { return true; }
    void requestOwned() override
    {
        call("requestOwned", ownedFailed, {}, [this] { ownedListed.send(std::vector(owned)); });
    }

private:
    bool call(const std::string& name, const Signal<const BillingFailure&>& failed, std::function<void()> act,
        std::function<void()> tell)
    {
        calls.push_back(name);
        if (!isWorking)
            return false;
        _steps.push_back([this, name, &failed, act, tell] {
            if (const auto failure = failures.find(name); failure != failures.end()) {
                _steps.push_back([&failed, told = failure->second] { failed.send(told); });
                return;
            }
            if (act)
                act();
            _steps.push_back(tell);
        });
        return true;
    }

    std::deque<std::function<void()>> _steps;
    int _purchaseCount = 0;
};

class ScriptedFirebase : public Firebase {
public:
    struct Event {
        std::string name;
        Value parameters;
    };
    std::vector<Event> events;
    std::map<std::string, std::string> userProperties;
    /// The running traces with their counters.
    std::map<std::string, std::map<std::string, int>> traces;
    /// Set once the game has asked: calling it lets the remote texts arrive.
    Callback<void(const Value&)> deliverRemoteTexts;

    bool isSupported() const override { return true; }
    void logEvent(const std::string& name, const Value& parameters) override
    {
        events.push_back({name, parameters.copy()});
    }
    void setUserProperty(const std::string& name, const std::string& value) override { userProperties[name] = value; }
    void startTrace(const std::string& name) override { traces[name] = {}; }
    void stopTrace(const std::string& name) override { traces.erase(name); }
    bool isTraceRunning(const std::string& name) const override { return traces.contains(name); }
    void count(const std::string& trace, const std::string& counter, int by) override
    {
        if (isTraceRunning(trace))
            traces[trace][counter] += by;
    }
    void fetchRemoteTexts(Callback<void(const Value&)> onFetched) override { deliverRemoteTexts = onFetched; }
};

class ScriptedAlert : public Alert {
public:
    std::vector<Texts> shown;
    Callback<> close; ///< As the player does with the last one.

    bool isSupported() const override { return true; }
    void show(const Texts& texts, Callback<> onClosed) override
    {
        shown.push_back(texts);
        close = onClosed;
    }
};

class ScriptedNetwork : public Network {
public:
    bool reachable = true;
    bool mobileData = false;
    std::vector<std::string> ipv4Addresses;

    bool isReachable() const override { return reachable; }
    bool isMobileData() const override { return mobileData; }
    std::vector<std::string> addresses() const override { return ipv4Addresses; }
};

class ScriptedKeychain : public Keychain {
public:
    std::map<std::string, std::string> entries;
    bool isLocked = false;

    bool isSupported() const override { return true; }
    std::optional<std::string> read(const std::string& key) const override
    {
        needUnlocked();
        const auto place = entries.find(key);
        return place != entries.end() ? std::optional(place->second) : std::nullopt;
    }
    void store(const std::string& key, const std::string& text) override
    {
        needUnlocked();
        entries[key] = text;
    }

private:
    void needUnlocked() const
    {
        if (isLocked)
            throw Error("The keychain is locked.");
    }
};

class ScriptedIds : public DeviceIds {
public:
    std::string vendor;
    AdvertisingId advertising;
    /// Waits here until the test calls it.
    Callback<void(const AdvertisingId&)> onAdvertisingId;

    std::string vendorId() const override { return vendor; }
    bool requestAdvertisingId(Callback<void(const AdvertisingId&)> onEnd) override
    {
        onAdvertisingId = std::move(onEnd);
        return true;
    }
};

class ScriptedRatingPrompt : public RatingPrompt {
public:
    std::string prepared;
    int openedCount = 0;

    bool isSupported() const override { return true; }
    void prepare(const std::string& appId, const std::string& system) override { prepared = appId + " " + system; }
    void open() override { ++openedCount; }
};

/// A phone that remembers what was copied and opened.
class ScriptedSystem : public System {
public:
    bool phone = true;
    std::string brandName = "Acme", modelName = "One", languageCode = "en";
    std::string clipboard;
    std::vector<std::string> openedLinks;

    bool isPhone() const override { return phone; }
    std::string maker() const override { return brandName; }
    std::string brand() const override { return brandName; }
    std::string model() const override { return modelName; }
    std::string language() const override { return languageCode; }
    void copyText(const std::string& text) override { clipboard = text; }
    std::string copiedText() const override { return clipboard; }

protected:
    void openAllowedLink(const std::string& address) override { openedLinks.push_back(address); }
};

} // namespace device
