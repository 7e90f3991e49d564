#pragma once

#include "base/Fields.h"
#include "zezuvuro/data/serialization/Countdown.h"
#include "zezuvuro/data/serialization/RestoreContext.h"
#include "zezuvuro/data/static/WorkerData.h"

namespace zezuvuro {

struct AwardData;

/// One worker of the player. A worker is either in a building's slot or in the player's list: on the map, at the bus
/// stop or in worker storage. A worker who idles on the map is a slacker, and produces something too.
///
/// Id, key and bonus are signed. A saved worker with a wrong signature is replaced by a poor one.
class WorkerInfo : public EventDispatcher {
public:
    // States. The state of a worker inside a building has no meaning.
    static constexpr std::string_view WS_COOLDOWN = "WS_COOLDOWN"; ///< Dezo is away.
    static constexpr std::string_view WS_IN_PROGRESS = "WS_IN_PROGRESS";
    static constexpr std::string_view WS_PENDING_ASSIGNMENT = "WS_PENDING_ASSIGNMENT"; ///< Waits to be placed.
    static constexpr std::string_view WS_PENDING_UPGRADE = "WS_PENDING_UPGRADE"; ///< Waits for a building's new slot.
    static constexpr std::string_view WS_SLACKING_OFF = "WS_SLACKING_OFF";
    static constexpr std::string_view WS_INITIAL_QUEUED = "WS_INITIAL_QUEUED";
    static constexpr std::string_view WS_IN_STORAGE = "WS_IN_STORAGE";

    // Dispatched on the worker.
    static constexpr std::string_view EVENT_SLACKER_COLLECTION_READY = "EVENT_SLACKER_COLLECTION_READY";
    static constexpr std::string_view EVENT_SLACKER_CONTRAPTION_STARTED = "EVENT_SLACKER_CONTRAPTION_STARTED";
    static constexpr std::string_view EVENT_MAINTENANCE_COMPLETE = "EVENT_MAINTENANCE_COMPLETE";
    static constexpr std::string_view EVENT_SLACKER_QUEST_READY = "EVENT_SLACKER_QUEST_READY";

    static constexpr std::string_view SOURCE_SLACKER_COLLECT = "slackerCollect";
    static constexpr std::string_view SUBSOURCE_SLACKER = "slacker";
    static constexpr std::string_view SUBSOURCE_CRATE = "crate";
    static constexpr std::string_view ACTION_EVENT_COLLECT_FROM_REPEATER = "collectFromRepeater";

    static constexpr int noId = -1;

    /// Without a key it is empty until deserialize().
    explicit WorkerInfo(std::string_view dataId = "", int id = noId);

    int id() const { return _id; }
    /// Null if the worker has no definition any more.
    const Ref<WorkerData>& data() const { return _data; }
    virtual int unlockLevel() const { return _data->unlockLevel; }
    /// Extra experience for each product of the worker's building.
    int bonusValue() const { return _bonusValue; }
    std::string subSourceId() const;

    const std::string& state() const { return _state; }
    void setState(std::string_view state) { _state = state; }
    /// Where the worker is or came from: a building's key, "slacker", "initial", …
    const std::string& source() const { return _source; }
    void setSource(std::string_view source) { _source = source; }
    /// True while the player chooses the worker's first place on the map. Until then the worker is saved where they
    /// came from, and not in the player's list.
    bool isOnTrial = false;

    // Slackers
    void setAsSlacker(double timeRemainingMillis = -1);
    void stopSlacking();
    void putInStorage();
    /// Milliseconds left when the worker went into storage; -1 for none.
    double storedTimeRemainingMillis() const { return _storedTimeRemainingMillis; }
    const Ref<Countdown>& slackerTime() const { return _slackerTime; }
    bool isSlackerCollectReady() const { return _isSlackerCollectReady; }
    /// Starts the run. The caller has taken these inputs.
    void startContraption(const std::vector<InputResourceData>& inputs);
    /// A mystery box is not granted here: the caller opens it.
    Ref<AwardData> collectSlackerItem();
    std::string slackerQuestKey() const;
    void completeSlackerQuest();
    /// Offers another job if the slacker neither has one nor rests. Call once all jobs are loaded.
    void renewLostSlackerQuest();
    void reduceSlackerWorkingTime(double percentReduction, int minimumReduction, int maximumReduction = -1);

    // Resupply
    int useCount() const { return _useCount; }
    void setUseCount(int count) { _useCount = count; }
    bool isMaintenanceRequired() const;
    /// What a resupply takes.
    std::vector<InputResourceData> getMaintenanceInputResources() const;
    /// The caller has taken the materials.
    void doMaintenance();

    const std::string& hash() const { return _hash; }
    std::string createSignature() const;
    virtual Value serialize() const;
    /// Leaves data() null if the worker has no definition any more.
    virtual void deserialize(const Value& saved, RestoreContext& context);

    /// Beside these, the key of the worker's definition is saved.
    static void eachField(auto& self, auto&& field)
    {
        field("id", self._id);
        field("bonusValue", self._bonusValue);
        field("state", self._state);
        field("slackerCollectionTime", *self._slackerTime);
        field("remainingTime", self._storedTimeRemainingMillis);
        field("isSlackerCollectReady", self._isSlackerCollectReady);
        field("useCount", self._useCount);
        field("hash", self._hash);
    }

protected:
    void setData(Ref<WorkerData> data) { _data = std::move(data); }

private:
    bool isSlackerType(std::string_view type) const { return _data->slackerData.slackerType == type; }
    int rollBonusValue() const;
    void startCooldown();
    void offerSlackerQuest();
    void onSlackerTimeFinished();
    void verify(const RestoreContext& context);

    std::string _state{WS_IN_PROGRESS};
    std::string _source;
    Ref<WorkerData> _data;
    int _id;
    int _bonusValue = -1;
    double _storedTimeRemainingMillis = -1;
    bool _isSlackerCollectReady = false;
    int _useCount = 0;
    std::string _hash;
    Ref<Countdown> _slackerTime;
};

} // namespace zezuvuro
