#pragma once

#include "zezuvuro/ui/dialog/DialogRows.h"
#include "zezuvuro/ui/screen/workers/JobCard.h"

namespace zezuvuro {

class Countdown;
class WorkerInfo;
class WorkerProfile;

/// The base of the job cards that open on the map: the worker's profile, the task, and its reward. The card is as high
/// as its rows need.
///
/// Layouts start from "workerCard". Items: "profile", and in "reward" the "awardDisplay", its "awardName" and
/// "rewardButton", and the "countdownTimer".
class WorkerCard : public JobCard {
public:
    struct Request {
        Ref<WorkerInfo> worker;
        Ref<SpriteBase> opener = {}; ///< The worker's tile.
    };

    void init() override;
    void onUpdateBeforeChildren(double millis) override;

protected:
    /// Opens the card, and calls its setup() once `_workerInfo` is set.
    static void openCard(const std::string& layout, const Request& request);
    virtual void setup() = 0;

    /// The whole profile, with the rarity.
    void setupWorkerData();
    void setupAward(const AwardData& award);
    /// Has the worker praise the award, if there is a text for it.
    void sayAboutAward(const AwardData& award);
    /// Shows the time until the worker leaves, and closes the card at the global event that announces it.
    void setupCountdownTimer(const Ref<Countdown>& countdown, std::string_view statusEvent);
    /// Shows the trash button, which asks first. The texts take the worker's {name}.
    void offerTrash(std::string title, std::string message, WeakCallback<> onConfirmed);
    /// Closes the card and opens the placement screen. If the player backs out of that, `reopen` is called.
    void goToPlacement(void (*reopen)(const Request&));
    /// Dispatches JOB_QUEST_COMPLETE.
    static void announceJobDone(const WorkerInfo& worker);

    Ref<WorkerInfo> _workerInfo;
    Ref<WorkerProfile> _profile;

private:
    DialogRows _rows;
    Ref<Countdown> _countdown;
};

} // namespace zezuvuro
