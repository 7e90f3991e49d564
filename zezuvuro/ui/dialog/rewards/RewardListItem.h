#pragma once

#include "zezuvuro/ui/widget/Motion.h"

namespace corvex {
class TextField;
}

namespace zezuvuro {

using namespace corvex;

class AwardIcon;
struct AwardData;
struct IUnlockData;

/// A card for one reward or unlock. Layout "rewardListItem", whose pivot is its middle.
///
/// Items: "stage" (tinted by the kind of reward), the AwardIcon "icon", and the texts "amountText" and "rewardText".
class RewardListItem : public SpriteBase {
public:
    static Ref<RewardListItem> create(const AwardData& reward);
    /// For what the player may find: its amount is not written as a gain.
    static Ref<RewardListItem> createForFind(const AwardData& find);
    static Ref<RewardListItem> create(const IUnlockData& unlock);
    /// Stands for all rewards that have no card.
    static Ref<RewardListItem> createForMore();

    void init() override;
    void popIn(double delaySeconds);
    /// The middle of the picture, on the stage.
    Point iconPlace() const;

private:
    void setReward(const AwardData& reward);
    void setUnlockData(const IUnlockData& unlock);

    Ref<SpriteBase> _stage;
    Ref<AwardIcon> _icon;
    Ref<TextField> _amountText;
    Ref<TextField> _rewardText;
    Motion _pop;
};

} // namespace zezuvuro
