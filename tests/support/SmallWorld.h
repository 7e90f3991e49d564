#pragma once

#include "base/Json.h"
#include "corvex/analytics/AnalyticsManager.h"
#include "tests/support/TestDevice.h"
#include "zezuvuro/core/backend/Backend.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/messages/MessageManager.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/rewards/ConsolidatedAwards.h"
#include "zezuvuro/data/static/GachaChestData.h"
#include "zezuvuro/data/static/VehicleData.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"
#include "zezuvuro/ui/flow/GamePopupDialogs.h"

namespace zezuvuro {

/// Requests to the backend, kept until the test answers them.
class RecordedBackend : public Backend {
public:
    struct Call {
        std::string service;
        Value params;
        Reply onSuccess;
        Reply onFailure;
        double timestamp;

        void answer(const Value& reply) const
        {
            JSONResponse response;
            response.setParams(toJson(reply));
            onSuccess(response);
        }
        void fail(std::string error = "no network") const
        {
            JSONResponse response;
            response.setError(std::move(error));
            onFailure(response);
        }
    };

    Ref<Request> request(
        std::string_view service, const Value& params, Reply onSuccess, Reply onFailure, double timestamp) override
    {
        requests.push_back({std::string(service), params.copy(), onSuccess, onFailure, timestamp});
        return make<Request>(std::string(service), params, make<JSONResponse>());
    }
    /// Stands among the others with its address.
    Ref<Request> requestVerify(
        const std::string& url, const Value& params, Reply onSuccess, Reply onFailure, double timestamp) override
    {
        return request(url, params, onSuccess, onFailure, timestamp);
    }
    void reset() override { requests.clear(); }

    std::vector<Call> requests;
};

/// Dialogs that would have opened, by the id of their text or error.
class RecordedDialogs : public DialogUtil {
public:
    struct Dialog {
        std::string text;
        Value inserts;
        Callback<> onDone;
    };

    Callback<> open(std::string_view, const std::string&, DialogBase::Setup setup, const DialogOptions&) override
    {
        dialogs.push_back({setup.contentStringId, setup.contentData, setup.yesCallback});
        return {};
    }
    void errorDialog(std::string_view code, Purpose = Purpose::real) override
    {
        dialogs.push_back({std::string(code), {}, {}});
    }
    void fatalSaveErrorDialog(const SaveError& error) override { errorDialog(error.message); }
    void newVersionDialog() override { errorDialog("newVersion"); }
    void maintenanceDialog() override { errorDialog("maintenance"); }
    void serverErrorDialog(std::string_view message) override { errorDialog(message); }
    void showGiftBoxOverflowDialog(RewardType store) override { errorDialog(store); }

    std::vector<Dialog> dialogs;
};

/// Dialogs that would have come by themselves, by their layouts.
class RecordedPopups : public GamePopupDialogs {
public:
    struct Popup {
        std::string layout;
        Gift gift;
    };

    bool isHomeScreenOpen() override { return isAtHome; }
    void rewardDialog(const Gift& gift) override { popups.push_back({"rewardDialog", gift}); }
    void suitcaseDialog(const Gift& gift) override { popups.push_back({"suitcaseDialog", gift}); }
    void open(std::string_view layout, Callback<> onClose) override
    {
        popups.push_back({std::string(layout), {.onClose = onClose}});
    }
    void ratingsDialog(std::string_view message, Callback<> onShown) override
    {
        popups.push_back({"ratingsDialog", {.message = std::string(message)}});
        onShown();
    }
    void starterPackPopup(const Ref<PurchasableItemData>&, Callback<void(bool)> onClosed) override
    {
        open("starterPackPopup", {this, [onClosed] { onClosed(false); }});
    }
    void purchaseFlow(const Ref<PurchasableItemData>&, Callback<void(bool)> onEnd) override
    {
        open("purchaseScreen", {this, [onEnd] { onEnd(false); }});
    }
    void openStore(std::string_view element) override { open(element, {}); }
    void showUpgradeDialog(std::string_view building) override { open(building, {}); }
    void reconnectDialog() override { popups.push_back({"reconnectDialog", {}}); }
    bool canShowChest() override { return canShowChests; }
    void gachaChestAwardDialog(const OpenedChest& opened, Callback<void(bool)> onReady) override
    {
        chests.push_back({opened, onReady});
    }
    void vehicleExpiryDialog(const Ref<VehicleData>& vehicle, int coins, int experience) override
    {
        expiredRentals.push_back(Value::list({vehicle->assetName, coins, experience}));
    }

    struct Chest {
        OpenedChest opened;
        Callback<void(bool isShown)> onReady;
    };

    bool isAtHome = true;
    bool canShowChests = true;
    std::vector<Popup> popups;
    std::vector<Chest> chests;
    std::vector<Value> expiredRentals;
};

/// Messages that would wait to be shown, in their order.
class RecordedMessages : public MessageManager {
public:
    void appendMessages(const Value& messages, bool, bool) override
    {
        for (const auto& [id, message] : messages.entries())
            queued.push_back(message);
    }

    std::vector<Value> queued;
};

/// The smallest game in which a player lives: a few definitions of each kind, a clock that is moved by hand, and a
/// record of all that leaves the state. The player plays, is at level 1 and has nothing but a grow room with one plot:
///
///     SmallWorld world;
///     world.player->addBudToStash("mint", 3);
///     world.pass(60);
///
/// A failure that would be reported in the game fails the test.
class SmallWorld {
public:
    /// With its own few definitions, or with those of a settings reply.
    explicit SmallWorld(const Value& settings = {});
    ~SmallWorld();

    /// The player as the next start of the game brings them, from a saved record.
    void load(const Value& record);
    /// Saves and loads.
    void restart() { load(parseJson(toJson(player->serialize()))); }

    /// Moves the game clock, then ticks once. What ended meanwhile ends now.
    void pass(double seconds);
    /// A tick in which no time passes on the game clock.
    void tick();

    /// More definitions, or others in place of those with the same key: define(R"({"Pot": {"silver": {}}})")
    void define(std::string_view json);

    // What happened since the start, or since forget().
    /// Sent for analytics: all events of this name.
    std::vector<Value> sent(std::string_view eventName) const;
    /// Announced as "PLAYER_INFO_UPDATED".
    std::vector<Ref<PlayerInfoUpdateEventData>> updates;
    /// Times that another global event was dispatched, from the first question on.
    int count(std::string_view globalEvent);
    void forget();

    /// What the game runs on. Its files are empty.
    device::TestDevice& machine() { return _device; }

    static const std::string_view content;

private:
    struct Recorder;

    device::TestDevice _device;
    Runtime _runtime{&_device};
    std::unique_ptr<FailureReporter> _failures;
    Ref<Recorder> _recorder;

public:
    const Ref<RecordedBackend> backend = make<RecordedBackend>();
    const Ref<RecordedDialogs> dialogs = make<RecordedDialogs>();
    const Ref<RecordedPopups> popups = make<RecordedPopups>();
    const Ref<RecordedMessages> messages = make<RecordedMessages>();
    Ref<PlayerInfo> player;
};

} // namespace zezuvuro
