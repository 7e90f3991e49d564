#pragma once

#include "base/Hold.h"
#include "stage/Geometry.h"
#include "zezuvuro/core/dialogs/PopupDialogs.h"

#include <vector>

namespace zezuvuro {

struct AwardData;

/// Rewards from outside the usual play, with all that belongs to their grant: from messages, purchases, videos,
/// tutorials. A dialog shows them first. They are given once.
class RewardDelivery : public Object {
public:
    struct Parcel {
        std::vector<Ref<AwardData>> rewards = {};
        std::string source = {}; ///< Rewards from "credit" and "global" go to the gift box.
        std::string subSource = {};
        Ref<PurchasableItemData> product = {}; ///< Its purchase is counted with the grant.
        Callback<> onGranted = {};             ///< In the same save as the rewards.
        /// True if nobody offers the rewards again when the game ends before they are given. Until then they are
        /// promised to the player, and they are given when the last Ref goes.
        bool isEarned = false;
    };
    static Ref<RewardDelivery> of(Parcel parcel) { return make<RewardDelivery>(std::move(parcel)); }
    /// A reward that cannot be read is logged and left out. Calls `onGranted` and `onClose` with the grant.
    static Ref<RewardDelivery> ofGift(const PopupDialogs::Gift& gift);

    explicit RewardDelivery(Parcel parcel);
    ~RewardDelivery() override;

    const std::vector<Ref<AwardData>>& rewards() const { return _parcel.rewards; }
    const std::string& source() const { return _parcel.source; }
    const std::string& subSource() const { return _parcel.subSource; }

    /// Each reward flies from its own place on the stage; the last place is also that of all others.
    void give(const std::vector<stage::Point>& places = {});
    /// For a show of its own: `giveOne` grants each of the rewards.
    void giveBy(const Callback<void(const Ref<AwardData>&)>& giveOne);

private:
    void giveInOneStep(const Callback<>& grant);

    Parcel _parcel;
    Ref<Hold> _promise;
    bool _isGiven = false;
};

} // namespace zezuvuro
