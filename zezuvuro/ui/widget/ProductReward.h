#pragma once

#include "corvex/ui/widget/ButtonBase.h"
#include "zezuvuro/ui/widget/Motion.h"

#include <deque>

namespace corvex {
class TextField;
}

namespace zezuvuro {

using namespace corvex;

struct AwardData;
class AwardIcon;
class WaitingReward;

/// The bubble over a map tile whose reward is ready. A tap collects the reward from the tile's record and flies it to
/// the HUD: goods one by one, everything else at once. The bubble answers the finger at once: it winds up and
/// throws its goods, or lets a reward rise that flies as a whole. Layout "productReward", whose origin is the bubble's
/// tip.
///
/// Children: "icon" (an AwardIcon), "quantityText", "glow".
class ProductReward : public ButtonBase {
public:
    /// Dispatched once for each collection: when the reward has landed, or when the bubble is disposed before that.
    /// The data is {"collector": the record that the reward came from}.
    static constexpr const char* COLLECT_COMPLETE = "COLLECT_COMPLETE";

    void init() override;
    void setVisible(bool isVisible) override;
    void setUpState() override;
    void setDownState() override;

    /// `collector` is an IProductRewardCollector. The handler replaces all listeners of COLLECT_COMPLETE.
    void setupCollect(const Ref<Object>& collector, EventListener onCollectComplete);
    /// Shows the award, if its quantity is above 0. Collecting lowers that quantity.
    void setup(const Ref<AwardData>& award);
    const Ref<AwardData>& awardData() const { return _award; }

    /// What a tap does. Offers more room instead if the goods do not fit. Awards that are no currency, experience,
    /// mystery seeds or goods are not collected.
    void collect();
    /// From the tap until the last piece has taken off.
    bool isCollecting() const { return _nextStep != nullptr; }

protected:
    void onDispose() override;

private:
    void windUp();
    void letRise(const Ref<SpriteBase>& reward);
    void showSparkle();
    void showQuantity(int quantity);
    void startMotion();
    void stopMotion();

    void aim();
    void scheduleStep(double seconds);
    void step();
    void flyPiece();
    void flyRest();
    void onCollectComplete();

    Ref<AwardIcon> _icon;
    Ref<TextField> _quantityText;
    Ref<SpriteBase> _glow;
    std::vector<Ref<Animatable>> _motion;
    Motion _throwing, _rising;

    Ref<AwardData> _award;
    Ref<Object> _collector;

    // The collection under way: one waiting reward, or so many pieces of goods.
    Ref<WaitingReward> _waitingReward;
    Ref<AwardData> _collected;
    int _piecesLeft = 0;
    Point _start;
    Ref<Animatable> _nextStep;
    std::deque<Ref<Object>> _unreportedCollectors;
};

} // namespace zezuvuro
