/*
 * Answers yes-or-no questions about the player's farm for script gates. A table pairs each state
 * word with a test; holds looks up the word and passes the test the current player and the
 * subject, and GateAction acts on the answer.
 */
#include "zezuvuro/ui/action/FarmStateAction.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/store/PurchasableItemManager.h"
#include "zezuvuro/data/serialization/jobs/JobList.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/rewards/GachaChestInfo.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"

#include <algorithm>

namespace zezuvuro {

namespace {

bool isOrderOnBoard(const PlayerInfo& player, const std::string& customer)
{
    // Status and customer must match on the same job; an open order from someone else does not
    // count.
    return std::ranges::any_of(player.jobList()->list(), [&](const Ref<JobInfo>& job) {
        return job->jobStatus() == JobInfo::JOB_STATUS_OPEN && job->character == customer;
    });
}

bool isOrderInVehicle(const PlayerInfo& player, const std::string& customer)
{
    const Ref<JobInfo> job = player.jobList()->currentlyDoingJob();
    return job && job->character == customer;
}

bool isUpgradeRunning(const PlayerInfo& player, const std::string& equipment)
{
    const Ref<IUpgradeIdentifier> upgrade = player.upgradeInfo()->currentUpgrade();
    return upgrade && (equipment.empty() || upgrade->subType() == equipment);
}

bool isFreeChestTaken(const PlayerInfo& player, const std::string& product)
{
    // A product key without an item counts as not taken, so the gate stays shut.
    const Ref<PurchasableItemData> chest = PurchasableItemManager::instance()->getItemByProductKey(product);
    return chest && !player.gachaChest()->canClaimFreeGachaChest(chest);
}

// Words are matched exactly. A new state needs a test of this signature and a row here.
constexpr struct {
    std::string_view name;
    bool (*holds)(const PlayerInfo& player, const std::string& subject);
} states[] = {
    {"orderOnBoard", isOrderOnBoard},
    {"orderInVehicle", isOrderInVehicle},
    {"upgradeRunning", isUpgradeRunning},
    {"freeChestTaken", isFreeChestTaken},
};

} // namespace

FarmStateAction::FarmStateAction(std::string state, std::string subject)
    : _state(std::move(state)), _subject(std::move(subject))
{
    saves("state", _state);
    saves("subject", _subject);
}

bool FarmStateAction::holds() const
{
    for (const auto& state : states)
        if (state.name == _state)
            return state.holds(*CoreEngine::playerInfo(), _subject);
    // An unknown word throws, because answering no would leave the gate waiting without a hint of
    // why.
    throw Error("Scripts cannot ask a farm for \"", _state, "\".");
}

} // namespace zezuvuro
