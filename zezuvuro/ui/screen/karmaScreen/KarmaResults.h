#pragma once

#include "base/Hold.h"
#include "zezuvuro/data/serialization/karma/KarmaRecords.h"
#include "zezuvuro/ui/widget/Motion.h"

namespace zezuvuro {

class KarmaActionRow;

/// Celebrates each finished contest in turn: place and tier, the karma of each deed, and, for those who won any, the
/// rewards and the trophy with the claim button. Fast forward completes a step that is still moving, and otherwise goes
/// on to the next one. Nothing is saved from the first result to the last claim.
///
/// Items: "positionText", "tierText", "resultActions", "duffleBag", "rewards", "bgRays", "trophy", "FFButton",
/// "claimButton". Keys: "actionsArea", which the deeds shrink to fit; "actionSpacing".
class KarmaResults : public SpriteBase {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    /// The karma manager must have a result.
    void show(WeakCallback<> onAllClaimed);
    bool isShowing() const { return _saveBlock != nullptr; }

protected:
    void onDispose() override;

private:
    enum class Step { actions, rewards, trophy };

    void showNextResult();
    void buildActions();
    void playActions();
    void completeActions();
    void playRewards();
    void completeRewards();
    void playTrophy();
    void fastForward();
    void claim();
    void showOnly(std::initializer_list<std::string_view> ids);
    Ref<SpriteBase> item(std::string_view id) const { return requireLayoutItem<SpriteBase>(id); }

    Rectangle _actionsArea;
    double _actionSpacing = 0;

    std::optional<KarmaContestResultInfo> _result;
    Step _step = Step::actions;
    std::vector<Ref<KarmaActionRow>> _rows;
    Ref<SpriteBase> _tally;
    Motion _place;
    Motion _opening; // The first thing that moves in a step: tier, bag or trophy.
    Motion _closing; // The last: tally, rewards or claim button.
    Ref<Hold> _saveBlock;
    WeakCallback<> _onAllClaimed;
};

} // namespace zezuvuro
